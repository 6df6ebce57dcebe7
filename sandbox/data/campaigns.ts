/*
 * Holds the sales, themed lists, group buys and lottery that the sandbox starts with. Times are
 * written as distances from now, so the same campaigns are running or still to come whenever the
 * data is built. `startCampaigns` writes offers and group buys onto the goods it is given and
 * returns the campaign rows, so the goods must exist before it is called.
 */
import type { Campaign, Draw, Goods, Group, Lottery } from '../records'
import { day, hour, now } from './random'

type Row = [title: string, text: string, percent: number, goodsIds: number[]]

/**
 * A negative start means the sale has already begun: the first began an hour ago and ends in two.
 * Positive starts are sales still to come.
 */
const spikes: [startsIn: number, endsIn: number, ...Row][] = [
  [-hour, 2 * hour, '整点秒杀', '园艺工具专场', 50, [11, 425, 429, 434, 438]],
  [-hour, 5 * hour, '石材清仓', '景石与铺装', 65, [261, 265, 276, 282, 287, 289, 291, 294, 298, 262, 267, 273]],
  [-day, 2 * day, '灌溉日', '喷头水管一次配齐', 70, [363, 370, 381]],
  [day, 2 * day, '户外座椅专场', '明天开抢', 60, [329, 333, 335, 337]],
  [2 * day, 3 * day, '盆景之夜', '老桩限量', 75, [251, 255]],
]

const flashes: typeof spikes = [
  [-2 * hour, 6 * day, '阳台花器', '轻便又耐冻', 70, [397, 404, 405]],
  [-3 * hour, 5 * day, '花境新苗', '本周到圃', 80, [207, 210, 214, 219]],
  [-3 * day, day, '公园家具', '防腐木，送安装', 60, [12, 330, 336, 338]],
  [-4 * day, 2 * day, '夜色庭院', '草坪灯与石灯', 65, [350, 351, 352, 354, 356]],
  [-3 * day, 1.5 * day, '竹与草', '成片更划算', 75, [191, 192, 194, 195, 197, 227, 228, 229, 230, 243, 246]],
  [2 * day, 6 * day, '儿童乐园', '滑梯与秋千', 80, [446, 447, 452]],
]

/**
 * These rows have no times of their own; `startCampaigns` supplies them. The short entries are
 * expanded from a name and its goods, so 桂花 becomes the title 桂花优选.
 */
const activities: [...Row][] = [
  ['春季种植清单', '土、肥、工具和当季花苗一次备齐，新手照着买就不会漏。', 100, [13, 2, 14, 411, 413]],
  ['一面会开花的墙', '月季、花箱与水管，三样就够。', 100, [15, 9, 16]],
  ['小院点亮计划', '从门口到水边，每个角落一盏合适的灯；户外防水，都能自己装，也可以预约师傅上门。', 100, [4, 349, 355, 343]],
  ...Object.entries({ 桂花: [1, 103, 107], 竹林: [191, 193, 197], 铺路: [267, 269, 271], 水景: [388, 390, 235], 凉亭: [313, 315, 317], 草坪: [243, 245, 247], 盆景: [251, 253, 255], 花境: [205, 221, 227] })
    .map(([name, goodsIds]): Row => [`${name}优选`, `设计师推荐的${name}好物。`, 100, goodsIds]),
]

/** Goods of a "拼团", for so many people. */
const groupBuys: [people: number, percent: number, endsIn: number, goodsIds: number[]][] = [
  [2, 85, 4, [101, 110, 118, 139, 167, 172, 183, 202, 215, 222, 247, 249]],
  [3, 78, 6, [272, 274, 303, 324, 390, 395, 401, 407]],
  [5, 70, 9, [412, 420, 424, 449]],
]

/** Puts the goods of all campaigns at their prices, and gives the campaigns. */
export function startCampaigns(all: Goods[]): Campaign[] {
  // Read once, so that all ends and starts are measured from the same moment.
  const today = now()
  // Goods come back in the order of `all`, not of `ids`, and an id that matches no goods is passed
  // over silently.
  const goodsOf = (ids: number[]) => all.filter(({ id }) => ids.includes(id))
  for (const [people, percent, days, ids] of groupBuys)
    for (const goods of goodsOf(ids)) goods.groupBuy = { people, percent, endsAt: today + days * day }

  // Spikes come before flashes, and this order decides which offer a goods keeps if it stands in
  // both.
  const sales = [...spikes.map((row) => ['spike', ...row] as const), ...flashes.map((row) => ['flash', ...row] as const)]
  const lists = activities.map((row) => ['activity', 0, 30 * day, ...row] as const)
  // Ids follow the joined order: spikes get 1 to 5, flashes 6 to 11, activities start at 12. A new
  // sale row therefore moves the ids of those after it.
  return [...sales, ...lists].map(([kind, startsIn, endsIn, title, text, percent, goodsIds], place) => {
    const endsAt = today + endsIn
    // Only sales that have begun touch the goods; later ones are listed without an offer. `??=`
    // keeps an offer already there, so the earlier row wins instead of being overwritten.
    if (kind !== 'activity' && startsIn < 0) for (const goods of goodsOf(goodsIds)) goods.offer ??= { type: kind, title, percent, endsAt, atLeast: 0, atMost: 0 }
    return { id: place + 1, kind, title, text, percent, startsAt: today + startsIn, endsAt, goodsIds }
  })
}

/** The first buyer has begun one, and somebody has joined him. */
export const groups = (): Group[] => [{ id: 1, memberId: 1, variantId: 301, people: 3, endsAt: now() + 20 * hour }]

export const lotteries: Lottery[] = [
  {
    id: 1,
    chances: 5,
    prizes: [
      { level: '一等奖', text: '500积分', points: 500 },
      { level: '', text: '谢谢参与', points: 0 },
      { level: '三等奖', text: '50积分', points: 50 },
      { level: '四等奖', text: '20积分', points: 20 },
      { level: '二等奖', text: '200积分', points: 200 },
      { level: '', text: '再接再厉', points: 0 },
      { level: '三等奖', text: '60积分', points: 60 },
      { level: '四等奖', text: '10积分', points: 10 },
    ],
  },
]

/** What others have won. */
export const draws = (): Draw[] => [3, 2, 7, 4, 6, 3, 7, 2].map((sector, place) => ({ id: place + 1, lotteryId: 1, memberId: place + 5, sector }))
