/*
 * Builds what a client shows of a store: its home page, its review figures and its certificate.
 * Cases, goods, articles and reviews are picked from the world by the store's id, then cut down to
 * the few fields each list needs. Several figures are computed from the id alone, so they stay the
 * same from call to call.
 */
import { now } from '../../data/random'
import { pictureAddress } from '../../frame/addresses'
import type { Kind } from '../../pictures'
import type { CaptionedPhoto, Store } from '../../records'
import type { World } from '../../world'
import { dateText } from '../dates'
import { goodsRow, shownVariant } from '../goods/goods'
import { areaText } from '../regions'
import { goodsOfStore, gradeOf } from '../stores'

/** What a provider's front tells of a store. */

export const casesOf = (world: World, store: Store) => world.cases.filter(({ storeId }) => storeId === store.id)

/**
 * Shares the articles out by parity: a store with an odd id gets those with even ids, and the
 * other way round.
 */
export const newsOf = (world: World, store: Store) => world.articles.filter(({ id }) => (id + store.id) % 2)

/** Of its goods and of its work, the latest first. */
export function reviewsOfStore(world: World, store: Store) {
  // A review of goods names only a variant, so the way to it leads from the store's goods to their
  // variants; the sets keep the lookups quick.
  const goods = new Set(goodsOfStore(world, store).map(({ id }) => id))
  const variants = new Set(world.variants.filter(({ goodsId }) => goods.has(goodsId)).map(({ id }) => id))
  const ofWork = world.storeReviews.filter(({ storeId }) => storeId === store.id)
  // Sorts a fresh array, which leaves the order of the world's own lists alone.
  return [...world.reviews.filter(({ variantId }) => variants.has(variantId)), ...ofWork].sort((a, b) => b.at - a.at)
}

/**
 * Credits of 4.9, 4.8 and 4.4 add up to 14.1 and give "4.7".
 */
const average = ({ credits: { description, service, delivery } }: Store) => ((description + service + delivery) / 3).toFixed(1)

export function reviewSums(world: World, store: Store) {
  // Counts people, not reviews: a member who wrote three counts once. With no reviewer, all the
  // credits are shown as zero instead of the stored ones.
  const reviewers = new Set(reviewsOfStore(world, store).map(({ memberId }) => memberId)).size
  const { description, service, delivery } = reviewers ? store.credits : { description: 0, service: 0, delivery: 0 }
  return {
    credit_average: reviewers ? average(store) : '0.0',
    goods_count: reviewers,
    desccredit: description.toFixed(1),
    servicecredit: service.toFixed(1),
    deliverycredit: delivery.toFixed(1),
  }
}

/**
 * Adding the place gives each entry its own seed: for store 5 the subjects use 5 to 9.
 */
const named = (rows: [name: string, kind: Kind][], seed: number) => rows.map(([name, kind], place) => ({ pic: pictureAddress(kind, seed + place), name }))

const subjects: [string, Kind][] = [['庭院', 'courtyard'], ['公园', 'park'], ['水景', 'lake'], ['屋顶花园', 'roofgarden'], ['道路绿化', 'street']]
const photoRow = ({ url, caption }: CaptionedPhoto) => ({ pic: url, name: caption })

/**
 * The counts cover the full lists, while the lists themselves are cut to the first few. A supplier
 * gets no subjects, and a store without a team gets an empty array in place of the object.
 */
export function frontHome(world: World, store: Store) {
  const cases = casesOf(world, store)
  const goods = goodsOfStore(world, store)
  const isProvider = store.role !== 'supplier'
  return {
    store_info: {
      logo: store.logo,
      store_name: store.name,
      case_num: cases.length,
      goods_num: goods.length,
      koubei_num: reviewsOfStore(world, store).length,
      address: `${areaText(world, store.areaId)} ${store.address}`,
      desc: store.description,
    },
    service_list: world.services.filter(({ id }) => store.serviceIds.includes(id)).map(({ picture, name }) => ({ pic: picture, name })),
    jykm_list: isProvider ? named(subjects, store.id) : [],
    case_list: { case_num: cases.length, case_list: cases.slice(0, 4).map(({ id, title, pictures }) => ({ id, pic: pictures[0], name: title })) },
    qiye_list: store.certificates.map(photoRow),
    td_list: store.team.length ? { tuandui_num: store.team.length, tuandui_list: store.team.map(photoRow) } : [],
    goods_list: goods.slice(0, 6).map((one) => {
      const row = goodsRow(world, shownVariant(world, one))
      return { id: row.goods_id, pic: row.goods_image_url, price: row.goods_price, salenum: row.goods_salenum, title: row.goods_name }
    }),
    article_list: newsOf(world, store).slice(0, 4).map(({ id, title, picture }) => ({ id, title, pic: picture })),
  }
}

/**
 * An average of "4.7" makes a `store_number` of 94. For store 3 the id gives an amount of 80 + 39
 * = 119 and a `tuikuan` of 0.
 */
export const certificate = (world: World, store: Store) => ({
  bgimage: pictureAddress('licence', store.id),
  avatar: store.logo,
  storename: store.name,
  credit_average: average(store),
  store_number: Math.round(Number(average(store)) * 20),
  update_time: dateText(now()),
  store_grade: gradeOf(store),
  total_amount: `${80 + store.id * 13}万元`,
  zhongbaiocount: world.bids.filter(({ storeId, state }) => storeId === store.id && state === 'chosen').length,
  store_baozhengjin: store.id % 4 ? '2' : '1',
  store_renzheng: store.id % 5 ? 1 : 2,
  mobile_bind: '1',
  email_bind: store.id % 2 ? 0 : 1,
  tuikuan: (store.id % 3) / 10,
  jiufen: 0,
})
