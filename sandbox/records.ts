// Money is in cents, a time is in Unix seconds, a picture is its address.

export interface Region {
  id: number
  name: string
  /** 0 for a province. */
  parentId: number
}

export interface GoodsClass {
  id: number
  name: string
  /** 0 for a top class. */
  parentId: number
  picture: string
}

/** A big class of the engineering centre. */
export interface ServiceClass {
  id: number
  name: string
  colour: string
  picture: string
}

export interface Service {
  id: number
  classId: number
  name: string
  picture: string
}

export interface Brand {
  id: number
  name: string
  picture: string
}

export type StoreRole = 'supplier' | 'engineering' | 'design' | 'construction' | 'maintenance' | 'geomancy'

export interface Store {
  id: number
  name: string
  role: StoreRole
  description: string
  logo: string
  banner: string
  areaId: number
  address: string
  phone: string
  /** A store of the platform itself. */
  ownMall: boolean
  /** The member who answers the store's chats. */
  contactId: number
  /** The services that it offers. */
  serviceIds: number[]
  /** Scores out of 5, beside the trade's average. */
  credits: { description: number; service: number; delivery: number }
  freight: number
  /** Orders from this amount on are sent free; 0 for never. */
  freeFrom: number
  fullGifts: FullGift[]
  qq: string
  /** AliWangwang. */
  ww: string
  /** For search engines. */
  keywords: string
  searchText: string
  /** What it says it is good at, from `skillTags`. */
  tagIds: number[]
  /** The names of what it chose to deal in, as "苗木花卉,乔木,桂花". */
  productClasses: string[]
  /** The carriers that it works with; all while it has chosen none. */
  carrierIds: number[]
  slides: StoreSlide[]
  certificates: CaptionedPhoto[]
  team: CaptionedPhoto[]
}

/** A place for a picture on the store's front, empty without an address. */
export interface StoreSlide {
  name: string
  url: string
  /** What the store typed. */
  href: string
}

export interface CaptionedPhoto {
  name: string
  url: string
  path: string
  caption: string
}

/** "满即送": an order from `from` on is cheaper, or brings a gift. */
export interface FullGift {
  from: number
  off: number
  giftVariantId?: number
}

/** A branch that serves redeem codes. */
export interface Branch {
  id: number
  storeId: number
  name: string
  address: string
  phone: string
  longitude: number
  latitude: number
}

/** Where goods can be picked up. */
export interface Outlet extends Branch {
  areaId: number
  hours: string
}

/** What a shop page shows under one title; its variants are what is bought. */
export interface Goods {
  id: number
  storeId: number
  classId: number
  brandId: number | undefined
  name: string
  jingle: string
  specifications: Specification[]
  /** HTML. */
  description: string
  video?: string
  /** Service promises, by `Commitment`. */
  commitmentIds: number[]
  popularity: number
  addedAt: number
  /** Where it is when it is not on sale; nobody but its store sees it then. */
  away?: 'stored' | 'locked' | 'waiting' | 'deleted'
  /** What only its store reads, by the API's names. */
  notes?: Record<string, string>
  offer?: Offer
  batches?: Batch[]
  groupBuy?: GroupBuy
  /** Sold as codes that the store redeems. */
  redeem?: { validUntil: number; limit: number }
  /** F-codes that allow to buy it. */
  buyCodes?: string[]
  /** Presale: when it is sent. */
  sentFrom?: number
  gifts?: { variantId: number; quantity: number }[]
  outletIds?: number[]
}

export interface Specification {
  id: number
  name: string
  values: { id: number; name: string }[]
}

/** The API's "goods": its id is the `goods_id` of every action. */
export interface GoodsVariant {
  id: number
  goodsId: number
  /** One value of each specification. */
  valueIds: number[]
  price: number
  marketPrice: number
  stock: number
  sold: number
  pictures: string[]
}

/** A price cut; `percent` of the price remains. */
export interface Offer {
  type: 'xianshi' | 'spike' | 'flash' | 'groupbuy' | 'sole'
  title: string
  percent: number
  endsAt: number
  /** Least and most pieces; 0 for any. */
  atLeast: number
  atMost: number
}

interface Batch {
  from: number
  percent: number
}

/** "拼团": cheaper for so many people together. */
export interface GroupBuy {
  people: number
  percent: number
  endsAt: number
}

/** Goods that the platform puts forward together. Those of a spike or flash sale are cheaper while it runs. */
export interface Campaign {
  id: number
  kind: 'spike' | 'flash' | 'activity'
  title: string
  text: string
  /** So much of the price remains. */
  percent: number
  startsAt: number
  endsAt: number
  goodsIds: number[]
}

/** Buyers who take a goods at its "拼团" price together: those whose paid orders name the group. */
export interface Group {
  id: number
  /** Who has begun it. */
  memberId: number
  variantId: number
  people: number
  endsAt: number
  /** All are there: the orders go on. */
  completedAt?: number
}

/** A wheel that members turn. */
export interface Lottery {
  id: number
  /** The sectors, from the top against the clock. `points` 0 is no prize. */
  prizes: { level: string; text: string; points: number }[]
  /** For each member. */
  chances: number
}

export interface Draw {
  id: number
  lotteryId: number
  memberId: number
  /** The sector's place. */
  sector: number
}

export interface Commitment {
  id: number
  name: string
  picture: string
}

export interface Review {
  id: number
  variantId: number
  memberId: number
  score: number
  text: string
  at: number
  pictures: string[]
  answer: string
  /** The line of an order that it is about. */
  lineId?: number
  isAnonymous?: boolean
  again?: { text: string; at: number; pictures: string[]; answer: string }
}

export interface Member {
  id: number
  name: string
  phone: string
  password: string
  avatar: string
  /** What a payment from the balance asks for; empty while none is set. */
  payPassword: string
  /** Who brought them here. */
  inviterId?: number
}

/** What a member has at QQ, WeChat or Weibo. */
export interface BoundAccount {
  provider: string
  id: string
  memberId: number
}

/** An account that runs a store; it has its member's password. */
export interface Seller {
  id: number
  name: string
  memberId: number
  storeId: number
}

/** A member's application for a store. */
export interface Application {
  id: number
  memberId: number
  role: StoreRole
  /** "approved" waits for the fee, or without one for the store to be opened. */
  state: 'waiting' | 'refused' | 'approved' | 'paid' | 'paymentRefused' | 'open'
  /** What was sent. */
  form: Partial<Record<string, string>>
  payNumber: string
  /** For the whole time; 0 where joining is free. */
  fee: number
}

export interface Carrier {
  id: number
  name: string
  /** The first letter of its name in Pinyin. */
  letter: string
}

/** From where a store sends. */
export interface SenderAddress extends Omit<Address, 'memberId'> {
  storeId: number
}

export interface Address {
  id: number
  memberId: number
  name: string
  phone: string
  areaId: number
  address: string
  isDefault: boolean
}

/** What a voucher or red packet may be spent on; everything where neither is said. */
export interface Purpose {
  classIds?: number[]
  goodsIds?: number[]
}

/** A voucher that members can claim or exchange. */
export interface VoucherTemplate extends Purpose {
  id: number
  storeId: number
  value: number
  /** The order amount from which it counts. */
  from: number
  endsAt: number
  /** Its price in points; 0 for a free one. */
  points: number
  total: number
  given: number
  /** Most for one member; 0 for any number. */
  each: number
  /** Comes only with a card code. */
  byCode?: boolean
  /** Counts only for what is picked up at this outlet. */
  outletId?: number
  /** The lowest grade of members who may have it for points. */
  grade?: number
}

/** Red packets that members can claim or exchange. */
export interface RedPacketTemplate extends Omit<VoucherTemplate, 'storeId' | 'byCode' | 'outletId' | keyof Purpose> {
  title: string
}

export interface Voucher {
  id: number
  memberId: number
  templateId: number
  usedAt?: number
}

/** The platform's own voucher, good in every store. */
export interface RedPacket extends Purpose {
  id: number
  memberId: number
  /** The template that it came from. */
  offerId?: number
  value: number
  from: number
  endsAt: number
  usedAt?: number
}

/** "加价购": whoever buys enough of some goods may add others at a lower price. */
export interface ExchangeRule {
  id: number
  storeId: number
  /** What counts towards it. */
  goodsIds: number[]
  /** The lowest first. */
  levels: ExchangeLevel[]
}

export interface ExchangeLevel {
  from: number
  /** From so much on. */
  plus: number
  /** Most goods that may be added; 0 for any number. */
  most: number
  items: { variantId: number; price: number }[]
}

export interface CartLine {
  id: number
  memberId: number
  variantId: number
  quantity: number
}

export interface Favourite {
  memberId: number
  goodsId: number
}

export interface Invoice {
  id: number
  memberId: number
  title: string
  code: string
  content: string
}

export interface OrderLine {
  /** The API's `rec_id`, unlike that of any other order's line. */
  id: number
  variantId: number
  quantity: number
  /** Of one piece. */
  price: number
  /** A refund or return of this line. */
  refund?: 'asked' | 'done'
  /** What the buyer has got back of its price. */
  refunded?: number
  /** What the store has taken off the whole line. */
  off?: number
  /** The goods of a micro-shop through which the buyer came. */
  shopGoodsId?: number
}

/** A member who earns by bringing others, or has asked for it. */
export interface Promoter {
  memberId: number
  state: 'waiting' | 'approved' | 'refused' | 'dismissed'
  /** Where the commission goes. */
  payee: { type: 'bank' | 'alipay'; holder: string; account: string; bank: string }
  group: string
  /** The group may keep micro-shops. */
  hasShop: boolean
}

/** A goods in a member's micro-shop. Links to it carry its id as `fid`, requests as `jfx_id`. */
export interface ShopGoods {
  id: number
  memberId: number
  goodsId: number
  isRecommended: boolean
  addedAt: number
  /** Taken out of the shop; orders still name it. */
  removed?: boolean
}

/** What a promoter gets for a line of an order. */
export interface Earning {
  orderId: number
  lineId: number
  promoterId: number
  /** How far below him the buyer is; 0 for what his shop has sold. */
  level: number
  /** In percent of what was paid. */
  rate: number
  amount: number
}

export interface RedeemCode {
  code: string
  usedAt?: number
  refund?: 'asked' | 'done'
}

/** How a state follows another stands in `rows/orders/orders.ts`. */
export interface Order {
  id: number
  number: string
  /** Orders that were placed together are paid together. */
  payNumber: string
  memberId: number
  storeId: number
  /** "received" is the end of redeem codes too: all are used. */
  state: 'new' | 'paid' | 'sent' | 'received' | 'cancelled'
  placedAt: number
  paidAt?: number
  sentAt?: number
  finishedAt?: number
  lines: OrderLine[]
  gifts: { variantId: number; quantity: number }[]
  /** In words: "满500.00减30.00". */
  discounts: string[]
  freight: number
  /** What the buyer pays, freight included. */
  total: number
  receiver: { name: string; phone: string; address: string }
  message: string
  /** "online", "offline" (paid at the door) or "chain" (picked up and paid at an outlet). */
  payWay: string
  /** The day for which the buyer wishes delivery. */
  deliverOn?: string
  invoiceId?: number
  /** Used for it; a red packet can serve several orders of one payment. */
  voucherId?: number
  redPacketId?: number
  shipping?: { company: string; number: string }
  /** `waits` until the group is complete; nothing is sent before. One that `hasFailed` gives the money back. */
  groupBuy?: { logId: number; buyerId: number; waits?: boolean; hasFailed?: boolean }
  /** Once an order of redeem codes is paid. */
  codes: RedeemCode[]
  /** How often the codes were sent again. */
  resends: number
  /** The buyer has taken it out of his lists. */
  removed?: boolean
}

/** A finished project that a store shows. */
export interface Case {
  id: number
  /** Under this number members comment on it. */
  subjectId: number
  classId: number
  storeId: number
  title: string
  text: string
  /** The cover first. */
  pictures: string[]
  /** Of the pictures, in their order. */
  captions?: string[]
  tagIds?: number[]
  views: number
  at: number
}

export interface Article {
  id: number
  classId: number
  title: string
  summary: string
  /** HTML. */
  body: string
  picture: string
  author: string
  views: number
  /** Members who gave it a thumb. */
  upBy: number[]
  at: number
}

export interface VideoClass {
  id: number
  name: string
  title: string
  picture: string
}

export interface Video {
  id: number
  classId: number
  storeId: number
  variantId: number
  title: string
  address: string
}

/** An advert; `link` is where a tap leads: its type and value. */
export interface Slide {
  picture: string
  link: { type: 'keyword' | 'special' | 'goods' | 'lottery' | 'redpacket' | 'url'; data: string }
}

export interface Session {
  kind: 'buyer' | 'seller'
  /** The member or the seller account. */
  owner: number
  key: string
  refreshToken: string
  expired: boolean
}

/** What a payment company reports: the way, and the parameters with which the client paid. */
export interface Payment {
  way: 'alipay' | 'wxpay'
  parameters: unknown
}

/** Something that waits for a store or the platform, which the tester's desk lets it do. */
export interface SellerStep {
  id: string
  about: string
  /** On the button. */
  text: string
  /** Where a store does the same by itself. */
  page?: string
  take: () => void
}

/** What can go wrong with the next requests of an action. */
export interface Fault {
  /** "member_cart/cart_list", a default action as "member_index/index", or "*" for all. */
  action: string
  /**
   * slow: the reply waits; lost: no reply, nothing done; unanswered: done, but no reply; refuse: an error text;
   * expire: the key expires; end: the session ends; garbage: a body that is no envelope.
   */
  kind: 'slow' | 'lost' | 'unanswered' | 'refuse' | 'expire' | 'end' | 'garbage'
  /** How many requests it meets; 1 when left out. */
  times?: number
  /** For slow: 1000 when left out. */
  milliseconds?: number
  /** For refuse. */
  text?: string
}
