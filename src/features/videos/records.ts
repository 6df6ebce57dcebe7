/*
 * Reads the answers for the video pages. A feed mixes store videos and news cards, told apart by
 * `kind`; the pages for a single video or piece of news have readers of their own. All share the
 * same reading of goods, and both kinds of store video the same reading of the store, though the
 * fields around them have different names.
 */
import { fieldsOf, isGiven, rowsOf, textOf, type Fields } from '@/common/fields'

export type VideoGoods = ReturnType<typeof readGoods>

export type VideoStore = ReturnType<typeof readStore>

/** A store's video, with goods that the store recommends. */
export interface StoreVideo {
  kind: 'store'
  id: string
  video: string
  store: VideoStore
  goods: VideoGoods[]
}

export interface NewsCard {
  kind: 'news'
  id: string
  title: string
  time: string
  picture: string
  views: string
}

/**
 * `goods_price` steps in only where `price` reads as an empty text.
 */
const readGoods = (row: Fields) => ({
  id: textOf(row.id),
  name: textOf(row.name),
  picture: textOf(row.image_url),
  price: textOf(row.price) || textOf(row.goods_price),
  sold: textOf(row.sale_count),
})

const readStore = (row: Fields) => ({
  id: textOf(row.store_id),
  name: textOf(row.store_name),
  logo: textOf(row.store_logo),
  /** The member who answers the store's chats; empty where nobody does. */
  contactId: isGiven(row.member_id) ? textOf(row.member_id) : '',
  isFavourite: isGiven(row.is_favorate),
})

/**
 * Gives a list so that `flatMap` can drop rows: one with an identity other than "demand" or "news"
 * becomes an empty list and leaves no gap in the feed.
 */
function readCard(row: Fields): (StoreVideo | NewsCard)[] {
  const id = textOf(row.video_id)
  if (row.identity === 'demand') {
    return [{ kind: 'store', id, video: textOf(row.promote_video), store: readStore(row), goods: rowsOf(row.recommend_goods).map(readGoods) }]
  }
  if (row.identity !== 'news') return []
  return [{ kind: 'news', id, title: textOf(row.new_title), time: textOf(row.new_time), picture: textOf(row.new_pic), views: textOf(row.new_count) }]
}

export function readFeed(datas: unknown) {
  const { lists, focus_list } = fieldsOf(datas)
  return { cards: rowsOf(lists).flatMap(readCard), banner: rowsOf(focus_list).map((row) => textOf(row.adv_image_url)) }
}

export function readStoreVideo(datas: unknown): StoreVideo | undefined {
  const { demand_info, recommend_goods_common_list } = fieldsOf(datas)
  // Checked before the fields are read: otherwise a missing video would become a record full of
  // empty texts, and the caller couldn't tell.
  if (!demand_info) return undefined
  const row = fieldsOf(demand_info)
  // The id stays empty here, unlike in the feed: whoever needs it must use the one that the video
  // was requested with.
  return { kind: 'store', id: '', video: textOf(row.video_url), store: readStore(row), goods: rowsOf(recommend_goods_common_list).map(readGoods) }
}

export function readNews(datas: unknown) {
  const { news_info, goods_common_list } = fieldsOf(datas)
  if (!news_info) return undefined
  const news = fieldsOf(news_info)
  return {
    title: textOf(news.news_title),
    time: textOf(news.new_time),
    blocks: rowsOf(news.content).map((block) => ({ type: textOf(block.type), value: textOf(block.value) })),
    goods: rowsOf(goods_common_list).map(readGoods),
  }
}
