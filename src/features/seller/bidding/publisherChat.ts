import { showError } from '@/common/app'
import { demandDetail } from '@/features/demands/calls'
import { toast } from '@/platform/dialogs'
import { pushPage, route, topPage } from '@/platform/pages'
import type { BiddingHead } from './records'

/** Opens the conversation with whoever has published a demand; where the row doesn't name him, the demand does. */
export async function openPublisherChat({ id, publisherId }: BiddingHead): Promise<void> {
  let contact = publisherId
  if (!contact) {
    const from = topPage.value
    const reply = await demandDetail(id)
    // Whoever has gone on to another page wants no chat any more.
    if (topPage.value !== from) return
    if (!reply.ok) return showError(reply)
    contact = reply.datas?.publisher.id
  }
  if (Number(contact) > 0) pushPage(route('/pages/seller/chatinfo', { tid: contact! }))
  else toast('暂时无法联系发布者')
}
