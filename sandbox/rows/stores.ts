/*
 * Turns a store and the tables around it into the fields that goods pages, store pages and
 * promotion boxes show. Much of it starts from `goodsOfStore`, which leaves out goods that are
 * away, so classes, subjects and promotions change as soon as goods are taken away or come back.
 * `storeRecord` builds on `storeInfo` and adds what depends on the world and on the visitor.
 * Nothing here changes the world; the rows are worked out anew at each call.
 */
import { rowOf } from '../frame/lookup'
import type { FullGift, Member, Store, StoreRole, StoreSlide } from '../records'
import type { World } from '../world'
import { yuan } from './amounts'
import { goodsRow } from './goods/goods'
import { areaText } from './regions'

/**
 * The marks against which `credit` measures a store.
 */
const average = { description: 4.7, service: 4.7, delivery: 4.6 }

function credit(score: number, trade: number) {
  // Rounding comes first, so that class, text and percentage agree. A score of 4.9 against 4.7
  // gives 4: "high" and "4%". A score of 4.71 rounds to 0 and counts as equal, with dashes for the
  // figure. The sign is dropped from the text because the class carries it.
  const difference = Math.round(((score - trade) / trade) * 100)
  const [percent_class, percent_text] = difference > 0 ? ['high', '高于'] : difference < 0 ? ['low', '低于'] : ['equal', '持平']
  return { credit: score.toFixed(1), percent: difference ? `${Math.abs(difference)}%` : '----', percent_class, percent_text }
}

/** The store as a goods page shows it. */
export const storeInfo = (store: Store) => ({
  store_id: store.id,
  store_name: store.name,
  is_own_mall: Number(store.ownMall),
  default_im: store.contactId,
  store_credit: {
    store_desccredit: credit(store.credits.description, average.description),
    store_servicecredit: credit(store.credits.service, average.service),
    store_deliverycredit: credit(store.credits.delivery, average.delivery),
  },
})

/** "满即送" as cart and checkout say it. */
export const fullGiftRow = (world: World, { from, off, giftVariantId }: FullGift) => ({
  desc: `单笔订单满${yuan(from)}元立减${yuan(off)}元`,
  url: giftVariantId ? rowOf(world.variants, giftVariantId).pictures[0] : '',
})

export const goodsOfStore = (world: World, store: Store) => world.goods.filter((goods) => goods.storeId === store.id && !goods.away)

/** How many members follow the store. */
export const followersOf = (world: World, store: Store): number =>
  100 + store.id * 37 + world.favouriteStores.filter((one) => one.storeId === store.id).length

/**
 * The order of the keys matters: `storeClasses` numbers the roles by their place here, from 1 for
 * supplier to 6 for geomancy.
 */
export const roleNames: Record<StoreRole, string> = {
  supplier: '材料供应',
  engineering: '园林工程',
  design: '景观设计',
  construction: '施工队伍',
  maintenance: '园林养护',
  geomancy: '风水服务',
}

/**
 * The figure runs from 1 to 5 and follows from the id alone: id 7 gives 1 + 2 = 3.
 */
export const gradeOf = ({ id, role }: Store): string => `${roleNames[role]}${1 + (id % 5)}级`

/** The number by which members apply for each role. */
const joinRoles: Record<StoreRole, number> = { supplier: 10, engineering: 13, design: 14, construction: 15, maintenance: 16, geomancy: 17 }

export const storeClasses = (Object.keys(roleNames) as StoreRole[]).map((role, place) => ({ role, joinRole: joinRoles[role], sc_id: place + 1, sc_name: roleNames[role] }))

/** The goods classes in which the store sells: the top ones, each followed by those below it. */
export function classesOfStore(world: World, store: Store) {
  const parentOf = (id: number) => rowOf(world.goodsClasses, id).parentId
  const lowest = [...new Set(goodsOfStore(world, store).map(({ classId }) => classId))]
  // Climbs until a class has no parent. The parents must not form a ring, or this would never end.
  const topOf = (id: number): number => (parentOf(id) ? topOf(parentOf(id)) : id)
  // If goods lie in classes 5 and 6, both below 1, the result is 1, 5, 6. Classes between the top
  // and those with goods are left out. A top class that has goods of its own is kept from
  // appearing twice by `id !== top`.
  return [...new Set(lowest.map(topOf))].flatMap((top) => [top, ...lowest.filter((id) => id !== top && topOf(id) === top)]).map((id) => rowOf(world.goodsClasses, id))
}

/** The top classes that the store has chosen for itself, else those of its goods. */
const subjectsOf = (world: World, store: Store): string[] =>
  store.productClasses.length
    ? [...new Set(store.productClasses.map((path) => path.split(',')[0]!))]
    : classesOfStore(world, store).flatMap(({ parentId, name }) => (parentId ? [] : name))

/** A link to a goods leads there by its id, any other as it was typed. */
function sliderRow({ url, href }: StoreSlide) {
  // Matches only when `goodsid` is the first parameter. The id stays a string of digits.
  const goodsId = /\/pages\/main\/item\?goodsid=(\d+)/.exec(href)?.[1]
  return { type: goodsId ? 2 : 1, link: goodsId ?? href, imgUrl: url }
}

/** The store as its own pages show it. */
export function storeRecord(world: World, store: Store, visitor?: Member) {
  // Without a visitor no favourite matches, and the store counts as not followed. Slides that have
  // no picture address are dropped.
  return {
    ...storeInfo(store),
    store_avatar: store.logo,
    mb_title_img: store.banner,
    sc_name: roleNames[store.role],
    store_collect: followersOf(world, store),
    is_favorate: world.favouriteStores.some((one) => one.memberId === visitor?.id && one.storeId === store.id) ? 'yes' : null,
    mb_sliders: store.slides.flatMap((slide) => (slide.url ? sliderRow(slide) : [])),
    store_company_name: store.ownMall ? '' : `${store.name}有限公司`,
    area_info: `${areaText(world, store.areaId)} ${store.address}`,
    store_time_text: `20${String(12 + (store.id % 9))}-03-18`,
    store_zy: subjectsOf(world, store).join('、'),
    store_phone: store.phone,
    store_workingtime: '周一至周六 8:30-18:00',
    store_qq: store.qq,
  }
}

/** "满即送" and "限时折扣", as far as the store has them now. */
export function promotionsOf(world: World, store: Store) {
  // The first goods with such an offer speaks for the whole store: title and least quantity are
  // taken from it.
  const cut = goodsOfStore(world, store).find(({ offer }) => offer?.type === 'xianshi')?.offer
  const times = { start_time_text: '2026-01-01', end_time_text: '2027-12-31' }
  // Spreading 0 or undefined adds no key, so a promotion that the store lacks is absent rather
  // than empty.
  const promotions = {
    ...(store.fullGifts.length && {
      mansong: {
        mansong_name: '满即送',
        ...times,
        rules: store.fullGifts.map(({ from, off, giftVariantId }) => ({
          price: yuan(from),
          discount: off ? yuan(off) : '',
          goods_id: giftVariantId ?? 0,
          goods_image_url: giftVariantId ? goodsRow(world, rowOf(world.variants, giftVariantId)).goods_image_url : '',
        })),
        remark: '同一订单只享受最高一档优惠',
      },
    }),
    ...(cut && { xianshi: { xianshi_name: cut.title, ...times, lower_limit: cut.atLeast || 1, xianshi_explain: '' } }),
  }
  // With no promotion the answer is an empty array, not an empty object, so callers meet two
  // shapes.
  return Object.keys(promotions).length ? promotions : []
}
