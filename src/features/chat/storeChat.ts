import { memberRequest, showError } from '@/common/app'
import { fieldsOf, textOf } from '@/common/fields'
import { toast } from '@/platform/dialogs'
import { pushPage, route, topPage } from '@/platform/pages'

/** Opens the conversation with whoever answers for the store: a member, whom only the store's record names. */
export async function openStoreChat(storeId: number): Promise<void> {
  const from = topPage.value
  const reply = await memberRequest('store/store_info', { store_id: storeId }, { indicator: true })
  // Whoever has gone on to another page wants no chat any more.
  if (topPage.value !== from) return
  if (!reply.ok) return showError(reply)
  const contact = textOf(fieldsOf(fieldsOf(reply.datas).store_info).default_im)
  if (Number(contact) > 0) pushPage(route('/pages/my/chatinfo', { tid: contact }))
  else toast('该服务商暂未开通在线沟通')
}
