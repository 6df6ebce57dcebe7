/*
 * Answers the pages on service providers: stores by service, published cases, a demand in detail,
 * and the reviews, cases, news and certificate of one store. Calls about one store find it through
 * `asked`, by `s_id`, and an unknown store is refused there. The lists are narrowed first and cut
 * into pages afterwards, so the paging details describe what was found and not the whole stock.
 */
import { pictureAddress } from '../frame/addresses'
import { list, page, type Call, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { demandDetail, publicDemands } from '../rows/projects/demands'
import { casesOf, certificate, newsOf, reviewsOfStore, reviewSums } from '../rows/projects/providers'
import { dateText } from '../rows/dates'
import { goodsOfStore } from '../rows/stores'

const asked = ({ world, data }: Call) => rowOf(world.stores, data.s_id, '店铺不存在')

export default {
  class_adv: () => ({ adv: { adv_pic: pictureAddress('banner', 9) }, picture_class: [] }),
  index({ world, data: { jiaose_type, store_name = '', ...data } }) {
    // A missing or zero type turns off the choice of one service, but a store must then still
    // offer at least one. The name is matched anywhere in the store's name, and an empty one
    // matches every store.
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
      store_picture_sum: casesOf(world, store).length,
      store_goods_sum: goodsOfStore(world, store).length,
    }))
    return list({ store_list }, more)
  },
  picture_list({ world, data }) {
    // Both a missing class and 0 show every case; 0 is the id under which the menu offers '全部'.
    const wanted = Number(data.class_id)
    const { rows, more } = page(world.cases.filter(({ classId }) => !wanted || classId === wanted), data)
    // A class borrows the first picture of its first case as icon, and has none while it has no
    // case. Id 0 accepts any case and so lands on the very first, where it takes the second
    // picture; with the first it would look the same as that case's own class.
    const classIcon = (id: number) => world.cases.find(({ classId }) => !id || classId === id)?.pictures[id ? 0 : 1]
    return list(
      {
        list: rows.map((one) => ({
          picture_id: one.id,
          title: one.title,
          form_mer: rowOf(world.stores, one.storeId).name,
          image: one.pictures[0],
          content: one.text,
        })),
        menu: [{ id: 0, name: '全部' }, ...world.caseClasses].map(({ id, name }) => ({ class_id: id, menu_title: name, image: classIcon(id) })),
      },
      more,
    )
  },
  // The sum starts from a fixed 12860 and grows with the demands, so 5 demands show 12865. Up to
  // six stores that are not suppliers are recommended, and one without a case shows its banner
  // instead.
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
  // Searches the public demands alone, so a demand that is not public is refused like an unknown
  // one.
  tradesdemandinfo: ({ world, data }) => demandDetail(world, rowOf(publicDemands(world), data.publish_id, '需求不存在')),
  store_comments_goods(call) {
    const { world, data } = call
    const { rows, more } = page(reviewsOfStore(world, asked(call)), data)
    const goodsevallist = rows.map(({ memberId, isAnonymous, score, text, pictures, at }) => {
      const author = isAnonymous ? undefined : world.members.find(({ id }) => id === memberId)
      return { avatar: author?.avatar ?? '', member: author?.name ?? '匿名用户', scores: String(score), message: text, message_image: pictures, time: dateText(at) }
    })
    return list({ store_eva_info: reviewSums(world, asked(call)), goodsevallist }, more)
  },
  show_store_case(call) {
    // Kept before paging because `count` is the number of all the store's cases, not of those on
    // the page.
    const own = casesOf(call.world, asked(call))
    const { rows, more } = page(own, call.data)
    return list({ count: own.length, store_prcture: rows.map(({ id, title, pictures }) => ({ id, title, image: pictures[0] })) }, more)
  },
  show_store_news(call) {
    const { rows, more } = page(newsOf(call.world, asked(call)), call.data)
    return list({ article_list: rows.map(({ id, title, summary, picture, at }) => ({ id, title, abstract_title: summary, image: picture, time: dateText(at) })) }, more)
  },
  show_store_credit: (call) => ({ info: certificate(call.world, asked(call)) }),
} satisfies Controller
