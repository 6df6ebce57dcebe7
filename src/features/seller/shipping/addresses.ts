/*
 * Connects the shared address code to the store's own actions for sender addresses. Pages and the
 * complete list go through the same request, and the readers are those of the shared address
 * calls.
 */
import { quiet, quietList, sellerRequest, unheard, type ListManner } from '@/common/app'
import { allRows } from '@/common/allRows'
import { addressCalls, addressFields, readList, readOne } from '@/features/addresses/calls'

/**
 * `manner` is spread before `read`, so a caller can change how the request behaves but not how its
 * reply is read.
 */
const listPage = (page: number, manner: ListManner = {}) =>
  sellerRequest('seller_address/address_list', {}, { method: 'GET', page, ...manner, read: readList })

export const senderPage = (page: number) => listPage(page)

/** From where a store sends. */
export const senderAddresses = addressCalls({
  all: () => allRows((page) => listPage(page, quietList)),
  load: (id) => sellerRequest('seller_address/address_info', { address_id: id }, { ...quiet, read: readOne }),
  // One action takes new ones and known ones.
  save: (draft, id) =>
    sellerRequest('seller_address/address_add', { seller_name: draft.name, telphone: draft.phone, ...addressFields(draft), address_id: id }, unheard),
  remove: (id) => sellerRequest('seller_address/address_del', { address_id: id }, unheard),
})
