import type { Controller } from '../frame/controller'
import { redeemOrderList } from '../rows/orderLists'

export default { order_list: redeemOrderList } satisfies Controller
