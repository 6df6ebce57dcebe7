import { pictureAddress } from '../frame/addresses'
import { list, page, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { demandDetail, publicDemands } from '../rows/demands'

export default {
  class_adv: () => ({ adv: { adv_pic: pictureAddress('banner', 9) }, picture_class: [] }),
  index({ world, data: { jiaose_type, store_name = '', ...data } }) {
    const service = Number(jiaose_type)
    const found = world.stores.filter(
      (store) => (service ? store.serviceIds.includes(service) : store.serviceIds.length) && store.name.includes(store_name.trim()),
    )
    const { rows, more } = page(found, data)
    const store_list = rows.map((store) => ({
      store_id: store.id,
      store_name: store.name,
      mer_logo: store.logo,
      store_description: store.description,
      store_picture_sum: world.cases.filter((one) => one.storeId === store.id).length,
      store_goods_sum: world.goods.filter((goods) => goods.storeId === store.id && !goods.removed).length,
    }))
    return list({ store_list }, more)
  },
  send_demand: ({ world }) => ({
    sum: 12860 + world.demands.length,
    tuijian_list: world.stores
      .filter(({ role }) => role !== 'supplier')
      .slice(0, 6)
      .map((store) => ({
        store_id: store.id,
        mer_name: store.name,
        mer_logo: store.logo,
        store_images: world.cases.find(({ storeId }) => storeId === store.id)?.pictures ?? [store.banner],
      })),
  }),
  tradesdemandinfo: ({ world, data }) => demandDetail(world, rowOf(publicDemands(world), data.publish_id, '需求不存在')),
} satisfies Controller
