import { mapReply, quiet, sellerRequest, unheard, type Manner, type Reply } from '@/common/app'
import { addressCalls, addressFields, readList, readOne } from '@/features/addresses/calls'
import type { Address } from '@/features/addresses/records'

const listPage = (page: number, manner: Manner = {}) =>
  sellerRequest('seller_address/address_list', {}, { method: 'GET', page, ...manner, read: readList })

export const senderPage = (page: number) => listPage(page)

/** They come in pages only. */
async function all(): Promise<Reply<Address[]>> {
  const found: Address[] = []
  for (let page = 1; ; page++) {
    const reply = await listPage(page, quiet)
    if (!reply.ok) return reply
    found.push(...reply.datas)
    if (!reply.hasmore || !reply.datas.length) return mapReply(reply, () => found)
  }
}

/** From where a store sends. */
export const senderAddresses = addressCalls({
  all,
  load: (id) => sellerRequest('seller_address/address_info', { address_id: id }, { read: readOne }),
  // One action takes new ones and known ones.
  save: (draft, id) =>
    sellerRequest('seller_address/address_add', { seller_name: draft.name, telphone: draft.phone, ...addressFields(draft), address_id: id }, unheard),
  remove: (id) => sellerRequest('seller_address/address_del', { address_id: id }, unheard),
})
