import type { Controller } from '../frame/controller'
import { orderRecord } from '../rows/orderDetails'
import { storeOrder } from '../rows/orders'
import { storeFlags } from '../rows/orderStates'

export default {
  order_info(call) {
    const order = storeOrder(call)
    return { ...orderRecord(call.world, order), ...storeFlags(call.world, order) }
  },
} satisfies Controller
