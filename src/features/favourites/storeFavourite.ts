import { useAction } from '@/common/action'
import { memberRequest, requireMember, showMemberError } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { fieldsOf, textOf } from '@/common/fields'
import { modal } from '@/platform/dialogs'

/** Makes a store one of the member's favourites, from pages that can't take it out again. True once it is one. */
export function useStoreFavourite() {
  return useAction(async (storeId: string): Promise<boolean> => {
    if (!(await requireMember({ over: true, text: '请登陆！' }))) return false
    const reply = await memberRequest('member_favorites/store_favorite', { store_id: storeId }, { indicator: true, read: (datas) => textOf(fieldsOf(datas).msg) })
    if (reply.outcome === 'refused') void modal({ text: reply.error, cancel: false })
    else if (!reply.ok) showMemberError(reply)
    else {
      recordChanged('favourite stores')
      void modal({ text: reply.datas || '收藏成功', cancel: false })
    }
    return reply.ok
  })
}
