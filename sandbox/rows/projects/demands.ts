/*
 * Describes demands and their trade classes for the client. `demandRow` and `stageOf` hold what
 * the views share, and the market row and the detail page spread them and add the bids' count, the
 * days left and the bidding stores. Nothing here changes the world.
 */
import type { Demand, TradeClass } from '../../data/demands'
import { day, now } from '../../data/random'
import { rowOf } from '../../frame/lookup'
import type { World } from '../../world'
import { bidsOn } from './projects'
import { casesOf } from './providers'
import { goodsOfStore, roleNames } from '../stores'

/**
 * Keyed by each state of a demand, so a new state doesn't compile until it has its text here.
 */
const stages: Record<Demand['state'], string> = {
  daishenhe: '待审核',
  toubiaozhong: '投标中',
  xuanbiaozhong: '选标中',
  jiaofuzhong: '交付中',
  yijieshu: '已结束',
}

/** How far a demand has come: the word of its glyph, and what people read. */
export const stageOf = ({ state }: Demand) => ({ status_rate: state, status: stages[state] })

/** What every list of demands says of one. */
export const demandRow = (demand: Demand) => ({ id: demand.id, title: demand.title, context: demand.text, ...stageOf(demand) })

export const classesBelow = (world: World, id: number): TradeClass[] => world.tradeClasses.filter(({ parentId }) => parentId === id)

/** A class with the classes above it, the top one first. */
export function classPath(world: World, id: number): TradeClass[] {
  // Climbs until a class has no parent: for 30 below 12 below 3 the result is 3, 12, 30.
  const own = rowOf(world.tradeClasses, id)
  return own.parentId ? [...classPath(world, own.parentId), own] : [own]
}

/** Those that the platform has let through, the latest first. */
export const publicDemands = (world: World): Demand[] =>
  world.demands.filter((demand) => demand.state !== 'daishenhe').sort((a, b) => b.publishedAt - a.publishedAt)

const bidders = (world: World, demand: Demand) => bidsOn(world, demand).map(({ storeId }) => rowOf(world.stores, storeId))

/**
 * Part of a day counts as a whole one, so 2.1 days left show as 3; a closing time that has passed
 * gives 0, not a negative number.
 */
const interest = (world: World, demand: Demand) => ({
  count: bidsOn(world, demand).length,
  day: Math.max(0, Math.ceil((demand.closesAt - now()) / day)),
})

/** In the demand market. */
export const marketRow = (world: World, demand: Demand) => ({
  ...demandRow(demand),
  ...interest(world, demand),
  servicename: bidders(world, demand).map(({ name }) => ({ name })),
})

/**
 * Without `html` the plain text becomes one paragraph, and its ampersands and angle brackets turn
 * into numeric character references so that they show as text.
 */
export function demandDetail(world: World, demand: Demand) {
  const publisher = rowOf(world.members, demand.memberId)
  return {
    publish_info: {
      publish_name: demand.title,
      member_id: publisher.id,
      member_name: publisher.name,
      member_avatar: publisher.avatar,
      ...stageOf(demand),
      ...interest(world, demand),
      context: demand.html ?? `<p>${demand.text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`)}</p>`,
      messagecount: world.demandMessages.filter(({ demandId }) => demandId === demand.id).length,
    },
    mytblist: bidders(world, demand).map((store) => ({
      store_id: store.id,
      store_avatar: store.logo,
      store_name: store.name,
      store_type: roleNames[store.role],
      picture_num: casesOf(world, store).length,
      goods_count: goodsOfStore(world, store).length,
    })),
  }
}
