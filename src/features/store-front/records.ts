/*
 * Turns the back end's answers about a store into what its pages show. The front page's answer
 * goes whole through the same reader as the store's details, so both must carry the store under
 * `store_info`; the recommended goods lie beside it. The exported types follow from what the
 * readers return, so a field changed there changes them too.
 */
import { fieldsOf, flagOf, isGiven, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { linkRoute } from '@/common/links'
import { readFollowing, readKnownGoods } from '@/features/favourites/records'
import { route } from '@/platform/pages'
import { readCredits } from './credits'

/** A store as its own pages show it. */
export type StoreRecord = ReturnType<typeof readStoreRecord>

interface Fact {
  label: string
  text: string
}

/**
 * Type "1" goes through `linkRoute`, while type "2" takes the link for a goods id: "55" opens the
 * item page with goodsid 55. An empty link or another type gives no address, but the slide keeps
 * its picture.
 */
function slideUrl({ type, link }: Fields): string | undefined {
  const target = textOf(link)
  if (!target) return undefined
  if (textOf(type) === '1') return linkRoute(target)
  return textOf(type) === '2' ? route('/pages/main/item', { goodsid: target }) : undefined
}

/**
 * Keeps the order of the labels and drops each fact with an empty text: a store with a phone but
 * no working time or third contact gets a single row.
 */
const facts = (store: Fields, labels: [name: string, label: string][]): Fact[] =>
  labels.map(([name, label]) => ({ label, text: textOf(store[name]) })).filter(({ text }) => text)

export function readStoreRecord(datas: unknown) {
  const store = fieldsOf(fieldsOf(datas).store_info)
  return {
    id: numberOf(store.store_id),
    name: textOf(store.store_name),
    avatar: textOf(store.store_avatar),
    banner: textOf(store.mb_title_img),
    category: textOf(store.sc_name),
    isOwnMall: flagOf(store.is_own_mall),
    ...readFollowing(store),
    /** The member who answers the store's chats; empty where nobody does. */
    contactId: isGiven(store.default_im) ? textOf(store.default_im) : '',
    credits: readCredits(store, ['描述相符', '服务态度', '物流服务']),
    slides: rowsOf(store.mb_sliders).map((row) => ({ image: textOf(row.imgUrl), url: slideUrl(row) })),
    /** What the store tells of its company, and how it can be reached. Only what is known. */
    company: facts(store, [['store_company_name', '公司名称'], ['area_info', '所在地'], ['store_time_text', '开店时间'], ['store_zy', '主营商品']]),
    contacts: facts(store, [['store_phone', '联系电话'], ['store_workingtime', '工作时间'], ['store_qq', '联系方式']]),
  }
}

export type StoreFront = ReturnType<typeof readStoreFront>

export const readStoreFront = (datas: unknown) => ({
  store: readStoreRecord(datas),
  recommended: rowsOf(fieldsOf(datas).rec_goods_list).map(readKnownGoods),
})
