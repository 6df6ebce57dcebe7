import type { Controller } from '../frame/controller'
import { addressActions, sendersBook } from '../rows/addresses'

const { address_edit, address_add, ...actions } = addressActions(sendersBook)

/** One action saves new addresses and known ones. */
export default {
  ...actions,
  address_add: (call) => (call.data.address_id ? address_edit(call) : address_add(call)),
} satisfies Controller
