import type { Controller } from '../frame/controller'
import { goodsOrderList } from '../rows/orderLists'

export default { order_list: goodsOrderList } satisfies Controller
