import type { Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { storeInfo } from '../rows/stores'

export default {
  store_info: ({ world, data }) => ({ store_info: storeInfo(rowOf(world.stores, data.store_id, '店铺不存在')), rec_goods_list: [] }),
} satisfies Controller
