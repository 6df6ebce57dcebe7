/*
 * Composes the home page and two topic pages as lists of blocks, each an object whose single key
 * names its layout. Small helpers shape the pictures, links and goods tiles inside the blocks. The
 * lists are built from the world on each call, and the topics reuse the home page's blocks in
 * another order or number.
 */
import { pictureAddress } from '../frame/addresses'
import { rowOf } from '../frame/lookup'
import type { Kind } from '../pictures'
import type { Case, Slide } from '../records'
import type { World } from '../world'
import { goodsRow, shownVariant } from './goods/goods'

type Link = [type: Slide['link']['type'] | '', data: string]

const linked = (image: string, [type, data]: Link) => ({ image, type, data })

/**
 * Gives flat keys to spread into a block: the name "square" yields `square_image`, `square_type`
 * and `square_data`. Names must differ within one block, or the later slot overwrites the earlier.
 */
const slot = (name: string, kind: Kind, seed: number, [type, data]: Link) => ({
  [`${name}_image`]: pictureAddress(kind, seed),
  [`${name}_type`]: type,
  [`${name}_data`]: data,
})

/** Tiles of the goods with these ids. */
function tiles(world: World, ids: number[]) {
  return ids.map((id) => {
    // Takes the id of a goods, but the tile's `goods_id` comes from the row of the variant shown
    // for it, so the two may differ.
    const row = goodsRow(world, shownVariant(world, rowOf(world.goods, id)))
    return { goods_id: row.goods_id, goods_image: row.goods_image_url, goods_name: row.goods_name, goods_promotion_price: row.goods_price }
  })
}

const caseCard = (one: Case) => ({ picture_id: one.id, picture_image: one.pictures[0], picture_title: one.title })

/** What the editors have composed for the home page: every kind of block once. */
export const homeBlocks = (world: World) => [
  { adv_list: { item: world.slides.map(({ picture, link }) => linked(picture, [link.type, link.data])) } },
  {
    home5: {
      title: '庭院灵感',
      stitle: '从一棵树到一座园',
      lcurl: '/m/static/app/index-ico1.png',
      ...slot('square', 'villa', 3, ['keyword', '庭院']),
      ...slot('rectangle1', 'lake', 8, ['keyword', '水景']),
      ...slot('rectangle2', 'lavender', 2, ['keyword', '香草']),
      ...slot('rectangle3', 'gardenlamp', 4, ['goods', '401']),
    },
  },
  { goods1: { title: '限时抢购', item: tiles(world, [4, 11, 12, 13, 16, 3]) } },
  { home1: { title: '', image: pictureAddress('banner', 6, '铺装与石材'), type: 'keyword', data: '铺装&石材' } },
  {
    home2: {
      title: '精选苗木',
      ...slot('square', 'maple', 2, ['keyword', '红枫']),
      ...slot('rectangle1', 'street', 5, ['keyword', '行道树']),
      ...slot('rectangle2', 'park', 7, ['keyword', '草坪']),
    },
  },
  { goods2: { title: '', item: tiles(world, [1, 2, 10, 15, 7]) } },
  {
    home4: {
      title: '石材与木作',
      ...slot('square', 'pergola', 5, ['keyword', '廊架']),
      ...slot('rectangle1', 'courtyard', 6, ['goods', '601']),
      ...slot('rectangle2', 'roofgarden', 3, ['keyword', '防腐木']),
    },
  },
  {
    home3: {
      title: '专题活动',
      item: [
        linked(pictureAddress('banner', 9, '春日花园专题'), ['special', '1']),
        linked(pictureAddress('banner', 12, '幸运大转盘'), ['lottery', '1']),
        linked(pictureAddress('banner', 15, '春季造园红包'), ['redpacket', '1']),
        linked(pictureAddress('banner', 20, '走进花园'), ['url', 'https://example.com/garden?from=home&page=1']),
      ],
    },
  },
  { goods: { title: '大家都在买', item: tiles(world, [6, 14, 5, 9, 3, 2]) } },
  { hot_picture_list: world.cases.map(caseCard) },
]

/** Pages that the editors have composed; the second is a very long one. */
export function topics(world: World) {
  const blocks = homeBlocks(world)
  // Relies on the slides being the first home block; moving them there would change what topic 1
  // rearranges.
  const [slides, ...others] = blocks
  // Topic 1 has the slides in fourth place, after three other blocks. Topic 2 repeats the ten home
  // blocks 15 times, 150 entries in all, and the repeats are the same objects, so changing one
  // changes its copies.
  return new Map([
    ['1', { special_desc: '春日花园专题', list: [...others.slice(0, 3), slides, ...others.slice(3)] }],
    ['2', { special_desc: '全场好物', list: Array.from({ length: 15 }, () => blocks).flat() }],
  ])
}
