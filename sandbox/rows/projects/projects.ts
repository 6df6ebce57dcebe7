import { instalmentsFor, planOf, type Bid, type Demand, type Instalment, type ProjectReview } from '../../data/demands'
import { now } from '../../data/random'
import { refuse, type Call, type Fields } from '../../frame/controller'
import { nextId, rowOf } from '../../frame/lookup'
import type { SellerStep } from '../../records'
import type { World } from '../../world'
import { latestFirst } from '../sorting'

/** How a project goes on: what the buyer does through the client, and what platform and stores do at the sandbox's desk. */

export const bidsOn = (world: World, demand: Demand): Bid[] => world.bids.filter((bid) => bid.demandId === demand.id)

export const ownProjects = ({ world, member }: Call): Demand[] =>
  latestFirst(world, world.demands.filter(({ memberId }) => memberId === member.id))

export const planText = ({ terms }: Bid): string => planOf(terms).map(({ name }) => name).join('+')

export const instalmentsOf = (world: World, bid: Bid): Instalment[] => world.instalments.filter((one) => one.bidId === bid.id)

/** The demand behind an instalment. */
export const projectOf = (world: World, { bidId }: Instalment): Demand => rowOf(world.demands, rowOf(world.bids, bidId).demandId)

/** An instalment of the member's own projects. */
export function ownInstalment({ world, member, data }: Call, id = data.id): Instalment {
  const own = world.instalments.filter((one) => projectOf(world, one).memberId === member.id)
  return rowOf(own, id, '任务不存在')
}

/** The buyer agrees to the bid that the experts have named: the store has the work, and the first instalment is due. */
export function chooseBid(world: World, bid: Bid): void {
  const demand = rowOf(world.demands, bid.demandId)
  if (bid.state !== 'named' || demand.state !== 'xuanbiaozhong') refuse('该投标当前不能选取')
  for (const other of bidsOn(world, demand)) other.state = other === bid ? 'chosen' : 'lost'
  demand.state = 'jiaofuzhong'
  world.instalments.push(...instalmentsFor(bid, nextId(world.instalments)))
}

export function payInstalment(one: Instalment): void {
  if (one.state === 'unpaid') one.state = 'working'
}

/** The buyer accepts the work; the next instalment is due, or the project has ended. */
export function acceptWork(world: World, one: Instalment): void {
  if (one.state !== 'delivered') refuse('该任务当前不能验收')
  one.state = 'accepted'
  const next = world.instalments.find(({ bidId, state }) => bidId === one.bidId && state === 'waiting')
  if (next) next.state = 'unpaid'
  else projectOf(world, one).state = 'yijieshu'
}

/** The experts name a winner; what the buyer then does with it is up to him. */
export const awards: Record<Bid['state'], string> = { open: '待评标', named: '已中标', chosen: '已选取', lost: '未中标' }

/** The numbers are those of the buyer's lists. */
export const instalmentStates: Record<Instalment['state'], { state: number; text: string }> = {
  waiting: { state: 0, text: '未开始' },
  unpaid: { state: 10, text: '待付款' },
  working: { state: 15, text: '施工中' },
  delivered: { state: 20, text: '待验收' },
  accepted: { state: 40, text: '待评价' },
  done: { state: 50, text: '已完成' },
}

/** What one side says of the other. */
export function reviewIn(data: Fields): ProjectReview {
  if (!data.content) refuse('评论内容不能为空')
  const [attitude = 0, quality = 0, speed = 0] = [data.taidu, data.zhiliang, data.sudu].map(Number)
  const pictures = Object.entries(data).flatMap(([name, value]) => (/^pic\[/.test(name) && value ? [value] : []))
  return { text: data.content, attitude, quality, speed, isAnonymous: data.is_anonymous === '1', pictures }
}

/** What a store offers, and on which terms. */
export type Offer = Pick<Bid, 'price' | 'terms' | 'days' | 'text' | 'areaId' | 'attachments'>

/** A store has one bid on a demand. */
export function checkPlace(world: World, demand: Demand, storeId: number): void {
  if (demand.state !== 'toubiaozhong') refuse('该需求已截止投标')
  if (bidsOn(world, demand).some((bid) => bid.storeId === storeId)) refuse('您已投标')
}
export function placeBid(world: World, demand: Demand, storeId: number, offer: Offer): Bid {
  checkPlace(world, demand, storeId)
  const bid: Bid = { ...offer, id: nextId(world.bids), demandId: demand.id, storeId, at: now(), state: 'open' }
  world.bids.push(bid)
  return bid
}

/** A store's bids on demands in these states; an `id` from the client's bid pages is the demand's. */
export const bidsOfStore = (world: World, storeId: number, ...states: Demand['state'][]): Bid[] =>
  latestFirst(world, world.bids.filter((bid) => bid.storeId === storeId && states.includes(rowOf(world.demands, bid.demandId).state)))

function bidFor(world: World, demand: Demand): void {
  const taken = new Set(bidsOn(world, demand).map(({ storeId }) => storeId))
  const store = world.stores.find(({ id, role }) => role !== 'supplier' && !taken.has(id))
  if (!store) return
  placeBid(world, demand, store.id, {
    price: 2_000_000 + taken.size * 150_000,
    terms: { kind: 'instalments', shares: [30, 70] },
    days: 30,
    text: '',
    areaId: store.areaId,
    attachments: [],
  })
}

/** What platform and stores do next for the projects. */
export function projectSteps(world: World): SellerStep[] {
  const step = (demand: Demand, text: string, take: () => void): SellerStep => ({
    id: `demand-${demand.id}-${text}`,
    about: `需求 ${demand.title}`,
    text,
    take,
  })
  const ofDemands = world.demands.flatMap((demand) => {
    const bids = bidsOn(world, demand)
    if (demand.state === 'daishenhe') return step(demand, '通过审核', () => void (demand.state = 'toubiaozhong'))
    if (demand.state !== 'toubiaozhong') return []
    const name = (bid: Bid) => () => {
      Object.assign(demand, { state: 'xuanbiaozhong', closesAt: now() })
      bid.state = 'named'
    }
    return [
      { ...step(demand, '投标', () => bidFor(world, demand)), page: '/pages/seller/tblist' },
      ...bids.slice(0, 1).map((bid) => step(demand, '截止并评标', name(bid))),
      ...bids.slice(1).map((bid) => step(demand, `评${rowOf(world.stores, bid.storeId).name}中标`, name(bid))),
    ]
  })
  const underway = world.instalments.filter(({ state }) => state === 'working')
  return [...ofDemands, ...underway.map((one) => step(projectOf(world, one), `交付${one.name}`, () => void (one.state = 'delivered')))]
}
