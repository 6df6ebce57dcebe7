import { memberRequest, showError } from '@/common/app'
import { fieldsOf, numberOf, textOf } from '@/common/fields'
import { toast } from '@/platform/dialogs'
import { pushPage, route, topPage } from '@/platform/pages'
import { readStorage } from '@/platform/storage'
import { isOnlyStore } from './chatButton'

/** Who is signed in only as this very store finds its customers there, and nobody else. */
export function chatWithStore(contact: string, name: string): void {
  const isOwn = isOnlyStore() && readStorage('store_name') === name
  pushPage(isOwn ? '/pages/seller/chatlist' : route('/pages/my/chatinfo', { tid: contact }))
}

/** Opens the conversation with whoever answers for the store: a member, whom only the store's record names. */
export async function openStoreChat(storeId: number): Promise<void> {
  const from = topPage.value
  const reply = await memberRequest('store/store_info', { store_id: storeId }, { indicator: true })
  // Whoever has gone on to another page wants no chat any more.
  if (topPage.value !== from) return
  if (!reply.ok) return showError(reply)
  const { default_im, store_name } = fieldsOf(fieldsOf(reply.datas).store_info)
  if (numberOf(default_im) > 0) chatWithStore(textOf(default_im), textOf(store_name))
  else toast('该服务商暂未开通在线沟通')
}
