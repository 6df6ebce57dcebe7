import { useAction } from '@/common/action'
import { memberRequest, requireMember, showMemberError, unheard } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { deed } from '@/common/deed'
import { fieldsOf, textOf } from '@/common/fields'
import { modal } from '@/platform/dialogs'
import { followState } from './calls'

/** Makes a store one of the member's favourites, from pages that can't take it out again. True once it is one. */
export function useStoreFavourite() {
  return useAction(async (storeId: string): Promise<boolean> => {
    if (!(await requireMember({ over: true, text: '请登陆！' }))) return false
    const reply = await deed({
      send: () => memberRequest('member_favorites/store_favorite', { store_id: storeId }, { ...unheard, read: (datas) => textOf(fieldsOf(datas).msg) }),
      isThere: async () => (await followState(Number(storeId)))?.isFollowed,
      changes: 'favourite stores',
    })
    if (reply.outcome === 'refused') {
      // Another phone may have kept it already.
      recordChanged('favourite stores')
      void modal({ text: reply.error, cancel: false })
    } else if (!reply.ok) showMemberError(reply)
    else void modal({ text: reply.datas || '收藏成功', cancel: false })
    return reply.ok
  })
}
