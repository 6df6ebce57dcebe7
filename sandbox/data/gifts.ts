/*
 * Turns a table of names into the gifts of the points shop, built anew at each call with dates
 * counted back from now. A gift's id is its place in the table plus one, and a gift line points to
 * it by that id.
 */
import { pictureAddress } from '../frame/addresses'
import type { Kind } from '../pictures'
import { day, now } from './random'

/** What members get for points. */
export interface Gift {
  id: number
  name: string
  picture: string
  points: number
  /** What it costs elsewhere, in cents. */
  price: number
  stock: number
  /** HTML. */
  body: string
  addedAt: number
  views: number
}

/**
 * New rows belong at the end: one put in between shifts the ids, pictures and stock of those after
 * it.
 */
const names: [name: string, kind: Kind, points: number, price: number][] = [
  ['修枝剪 省力款', 'shears', 80, 3900],
  ['迷你盆景 六寸陶盆', 'bonsai', 150, 6800],
  ['长嘴浇水壶 1.5 升', 'wateringcan', 120, 4900],
  ['营养土 5 升装', 'soil', 60, 1990],
  ['柱形草坪灯 暖光', 'lawnlamp', 260, 12800],
  ['薰衣草盆栽 两加仑', 'lavender', 110, 3500],
  ['手工石灯笼 桌面摆件，赠底座与清洁刷', 'lantern', 680, 29900],
  ['花园铁锹 木柄', 'shovel', 140, 5900],
  ['缓释肥 500 克', 'fertiliser', 70, 2500],
  ['粗陶花盆 三只装', 'pot', 160, 7900],
  ['旋转喷头 铜芯', 'sprinkler', 90, 3200],
  ['园艺软管 20 米', 'hose', 240, 9900],
  ['户外折叠长椅', 'bench', 2600, 129900],
  ['月季裸根苗 三年生', 'rose', 130, 4500],
]

/**
 * Place 5, the lavender with id 6, is sold out; the others have 12 plus 7 for each place, so the
 * last has 103.
 */
export const gifts = (): Gift[] =>
  names.map(([name, kind, points, price], place) => ({
    id: place + 1,
    name,
    picture: pictureAddress(kind, place),
    points,
    price,
    stock: place === 5 ? 0 : 12 + place * 7,
    body: `<p>${name}，园艺爱好者常备的好物。</p><IMG src="${pictureAddress(kind, place + 20)}" width="1200" height="1200"><p>礼品以积分兑换，随机颜色发货，签收后不支持退换。</p>`,
    addedAt: now() - (400 - place) * day,
    views: 120 + place * 37,
  }))

/** A gift that a member wants to exchange points for. */
export interface GiftLine {
  id: number
  memberId: number
  giftId: number
  quantity: number
}
