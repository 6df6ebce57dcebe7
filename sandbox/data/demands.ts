import { pictureAddress } from '../frame/addresses'
import type { Kind } from '../pictures'
import type { Remark } from './comments'
import { day, now } from './random'

/** What demands are sorted by, in up to three levels. */
export interface TradeClass {
  id: number
  /** 0 for a top class. */
  parentId: number
  name: string
  picture: string
}

/** What a buyer wants done. Once it is published it is the buyer's project. */
export interface Demand {
  id: number
  memberId: number
  /** A class of any level. */
  classId: number
  title: string
  text: string
  /** HTML from the buyer's editor; without it the text counts. */
  html?: string
  contact: string
  phone: string
  areaId: number
  address: string
  /** The platform checks it, stores bid, the buyer chooses, the store delivers, and it has ended. */
  state: 'daishenhe' | 'toubiaozhong' | 'xuanbiaozhong' | 'jiaofuzhong' | 'yijieshu'
  publishedAt: number
  closesAt: number
  attachments: Attachment[]
}

export interface Attachment {
  name: string
  address: string
  isPicture: boolean
}

/** The whole price at once; a deposit of so many percent; or two or three instalments of such shares. */
export interface PaymentTerms {
  kind: 'whole' | 'deposit' | 'instalments'
  shares: number[]
}

export interface Bid {
  id: number
  demandId: number
  storeId: number
  price: number
  terms: PaymentTerms
  /** So long the work takes. */
  days: number
  text: string
  areaId: number
  attachments: Attachment[]
  at: number
  /** open; named: the platform's experts name it the winner; chosen: the buyer has agreed; lost. */
  state: 'open' | 'named' | 'chosen' | 'lost'
}

/** A part of a chosen bid's price, with the work that belongs to it. */
export interface Instalment {
  id: number
  bidId: number
  name: string
  amount: number
  number: string
  payNumber: string
  /** waiting for the one before; to pay; the store works; to accept; to evaluate; done. */
  state: 'waiting' | 'unpaid' | 'working' | 'delivered' | 'accepted' | 'done'
  buyerReview?: ProjectReview
  storeReview?: ProjectReview
}

export interface ProjectReview {
  text: string
  attitude: number
  quality: number
  speed: number
  isAnonymous: boolean
  pictures: string[]
}

interface DemandMessage extends Remark {
  demandId: number
}

const classTable: [id: number, name: string, kind: Kind, below: [name: string, below?: string[]][]][] = [
  [1, '园林设计', 'plan', [['别墅庭院'], ['屋顶花园'], ['公园景观'], ['水景设计'], ['施工图深化']]],
  [2, '绿化施工', 'street', [['庭院施工'], ['铺装工程'], ['木作工程'], ['假山水系'], ['防水工程'], ['土方工程'], ['灌溉安装'], ['照明安装'], ['拆除清运']]],
  [3, '材料采购', 'osmanthus', [['苗木花卉', ['乔木', '灌木', '草坪', '盆景']], ['石材铺装', ['花岗岩', '景观石', '鹅卵石']], ['游乐设施', ['滑梯', '秋千']]]],
  [4, '养护维保', 'mower', [['草坪养护'], ['苗木修剪'], ['病虫害防治'], ['小区绿化']]],
  [5, '风水咨询', 'lantern', [['庭院布局'], ['植物布局']]],
  [6, '景观小品', 'pavilion', [['凉亭廊架'], ['雕塑摆件']]],
]

export const tradeClasses: TradeClass[] = []
for (const [id, name, kind, groups] of classTable) {
  tradeClasses.push({ id, parentId: 0, name, picture: pictureAddress(kind, id) })
  groups.forEach(([group, leaves = []], place) => {
    const groupId = id * 100 + place + 1
    tradeClasses.push({ id: groupId, parentId: id, name: group, picture: '' })
    leaves.forEach((leaf, index) => tradeClasses.push({ id: groupId * 100 + index + 1, parentId: groupId, name: leaf, picture: '' }))
  })
}
const classNamed = (name: string): number => tradeClasses.find((one) => one.name === name)!.id

type Row = [title: string, className: string, areaId: number, state: Demand['state'], bidderIds: number[], price: number, text: string]

const rows: Row[] = [
  ['杭州别墅花园设计180平', '别墅庭院', 330106, 'toubiaozhong', [17, 18], 30000, '南向庭院，想要新中式风格，带小水景和茶亭。'],
  ['屋顶花园防水与铺装施工', '防水工程', 310104, 'toubiaozhong', [20, 21, 15], 86000, '120平方米屋顶，已有设计图，需要做防水和花岗岩铺装。'],
  ['小区绿化年度养护', '小区绿化', 440106, 'xuanbiaozhong', [22, 23, 15], 120000, '绿化面积8000平方米，含修剪、施肥和病虫害防治。'],
  ['采购丛生银杏60棵', '乔木', 320506, 'toubiaozhong', [1, 3, 4], 180000, '胸径12公分以上，树形一致，带土球送到工地。'],
  ['新房庭院风水布局咨询', '庭院布局', 350203, 'jiaofuzhong', [17], 5000, '两百平庭院，想请老师看水池和大树的位置。'],
  ['公园景观提升方案设计', '公园景观', 510107, 'xuanbiaozhong', [19, 16], 260000, '城市口袋公园，占地3000平方米。'],
  ['庭院假山水池制作', '假山水系', 330110, 'yijieshu', [21], 45000, '太湖石假山带循环水系，水池长4米。'],
  ['防腐木露台翻新', '木作工程', 310112, 'toubiaozhong', [20], 18000, '露台35平方米，旧木板拆除后重铺。'],
  ['工业园区草坪养护', '草坪养护', 370102, 'jiaofuzhong', [23], 60000, '草坪12000平方米，每月修剪两次。'],
  ['中式庭院施工图深化', '施工图深化', 320508, 'daishenhe', [], 12000, '已有方案，需要出全套施工图。'],
  ['采购花岗岩板材600平', '花岗岩', 350583, 'toubiaozhong', [6], 70000, '芝麻灰荔枝面，厚度3公分，分两批到货。'],
  ['儿童乐园设备采购安装', '滑梯', 440604, 'toubiaozhong', [14, 9], 98000, '小区儿童活动区，含滑梯、秋千和安全地垫。'],
  ['别墅庭院照明安装', '照明安装', 330106, 'jiaofuzhong', [20, 15], 26000, '庭院灯十二盏，含布线和调试。'],
  ['农庄入口铺装', '铺装工程', 330110, 'toubiaozhong', [], 32000, '入口广场两百平方米，想用老石板。'],
]

/** Buyers may paste anything into the editor. */
const pasted = `<h3>入口现状</h3><p>入口广场<b>两百平方米</b>，想用老石板。</p>
<ul><li>保留东侧两棵桂花</li><li>货车要能掉头</li></ul>
<p><img src="${pictureAddress('courtyard', 4)}" alt="入口现状" onload="document.title='broken in'"></p>
<div style="position:fixed;inset:0;background:red">请加微信</div><script>document.title='broken in'</script>
<table><tr><th>项目</th><th>预算</th></tr><tr><td>铺装</td><td>3万元</td></tr></table>`

export const demands = (): Demand[] =>
  rows.map(([title, className, areaId, state, , , text], place) => ({
    id: place + 1,
    memberId: (place % 2) + 1,
    classId: classNamed(className),
    title,
    text,
    html: title === '农庄入口铺装' ? pasted : undefined,
    contact: place % 2 ? '李梅' : '张园',
    phone: place % 2 ? '13800000002' : '13800000001',
    areaId,
    address: '工地现场',
    state,
    publishedAt: now() - (place + 1) * day,
    closesAt: now() + (state === 'toubiaozhong' ? 14 - place : -1) * day,
    attachments: place
      ? []
      : [
          { name: 'garden.svg', address: pictureAddress('villa', 3), isPicture: true },
          { name: 'plan.pdf', address: '/mo_bile/file/plan.pdf', isPicture: false },
        ],
  }))

const terms: PaymentTerms[] = [
  { kind: 'whole', shares: [] },
  { kind: 'instalments', shares: [30, 50, 20] },
  { kind: 'instalments', shares: [50, 50] },
]

/** The first bidder of a project that is under way has it; of one that waits for a choice the experts name him. */
export const bids = (): Bid[] =>
  rows
    .flatMap(([, , , state, storeIds, price], place) =>
      storeIds.map((storeId, rank): Omit<Bid, 'id'> => ({
        demandId: place + 1,
        storeId,
        price: price * (96 + rank * 5),
        terms: terms[(place + rank) % terms.length]!,
        days: 30 + rank * 5,
        text: '带班师傅十年以上经验，材料可到店看样。',
        areaId: rows[place]![2],
        // The computer site takes other files than pictures too.
        attachments: rank
          ? []
          : [
              { name: `offer-${place}.svg`, address: pictureAddress('plan', place + 1), isPicture: true },
              { name: `offer-${place}.pdf`, address: '/mo_bile/file/plan.pdf', isPicture: false },
            ],
        at: now() - place * day + rank * 5000 - day / 2,
        state: state === 'toubiaozhong' ? 'open' : state === 'xuanbiaozhong' ? (rank ? 'open' : 'named') : rank ? 'lost' : 'chosen',
      })),
    )
    .map((bid, place) => ({ id: place + 1, ...bid }))

const messageRows: [demandId: number, memberId: number, text: string, answersId?: number][] = [
  [1, 3, '请问院子的标高和室内差多少？'],
  [1, 1, '低45公分，有三级台阶。', 1],
  [1, 6, '水景建议做成自循环的，省水也好打理。'],
  [2, 4, '屋面荷载报告有吗？'],
  [3, 5, '灌溉系统一起维护吗？'],
]

export const demandMessages = (): DemandMessage[] =>
  messageRows.map(([demandId, memberId, text, answersId], place) => ({
    id: place + 1,
    demandId,
    memberId,
    text,
    at: now() - (messageRows.length - place) * 7000,
    upBy: place % 2 ? [] : [7, 8],
    answersId,
  }))

/** What falls due one after the other, in percent. */
export function planOf({ kind, shares }: PaymentTerms): { name: string; percent: number }[] {
  if (kind === 'whole') return [{ name: '全款', percent: 100 }]
  const parts = kind === 'deposit' ? [shares[0]!, 100 - shares[0]!] : shares
  const names = [kind === 'deposit' ? '定金' : '首付款', ...(parts.length > 2 ? ['进度款'] : []), '尾款']
  return parts.flatMap((percent, place) => (percent ? { name: `${names[place]}${percent}%`, percent } : []))
}

/** The instalments of a bid that has been chosen; the first is due. */
export function instalmentsFor(bid: Bid, firstId: number): Instalment[] {
  let left = bid.price
  return planOf(bid.terms).map(({ name, percent }, place, { length }) => {
    const id = firstId + place
    const number = String(id).padStart(8, '0')
    const amount = place < length - 1 ? Math.round((bid.price * percent) / 100) : left
    left -= amount
    return { id, bidId: bid.id, name, amount, number: `6100${number}`, payNumber: `6200${number}`, state: place ? 'waiting' : 'unpaid' }
  })
}

/** How far the projects are that stores work on, by demand. */
const progress = new Map<number, Instalment['state'][]>([
  [5, ['accepted', 'unpaid', 'waiting']],
  [7, ['accepted']],
  [9, ['done', 'delivered']],
])

export function instalments(): Instalment[] {
  const all: Instalment[] = []
  for (const bid of bids().filter(({ state }) => state === 'chosen')) {
    const states = progress.get(bid.demandId) ?? []
    all.push(...instalmentsFor(bid, all.length + 1).map((one, place) => ({ ...one, state: states[place] ?? one.state })))
  }
  return all
}
