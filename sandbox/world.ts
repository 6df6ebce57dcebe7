/*
 * Builds the in-memory data of the sandbox and keeps one set of it for each name that a browser
 * sends in its cookie. `worldOf` looks the name up, calls `createWorld` when there is none yet and
 * drops an old world when there are too many. Actions change the tables of the world they are
 * given, so what one browser does stays out of the worlds of others. Nothing is written to disk: a
 * restart begins with the initial data.
 */
import { favouriteStores, glances, profiles, type Proof } from './data/accounts'
import { draws, groups, lotteries, startCampaigns } from './data/campaigns'
import { cardCodes, redPackets, redPacketTemplates, voucherTemplates, vouchers } from './data/cards'
import { chats } from './data/chats'
import { carriers } from './data/carriers'
import { comments } from './data/comments'
import { articleClasses, articles, caseClasses, cases, hotWords, slides, videoClasses, videos } from './data/content'
import { bids, demandMessages, demands, instalments, tradeClasses } from './data/demands'
import { brands, commitments, createGoods, goodsClasses } from './data/goods'
import { exchangeRules } from './data/exchange'
import { gifts, type GiftLine } from './data/gifts'
import { helpArticles } from './data/help'
import { orders, reviews } from './data/orders'
import { addresses, boundAccounts, invoices, members, senderAddresses, sellers } from './data/people'
import { earningsOf, promoters, shopGoods } from './data/promoters'
import { refunds } from './data/refunds'
import { regions } from './data/regions'
import { serviceClasses, services } from './data/services'
import { storeReviews } from './data/storeReviews'
import { branches, outlets, stores as createStores } from './data/stores'
import { videoNews } from './data/videoNews'
import { wallet } from './data/wallet'
import type { Application, CartLine, Earning, Fault, Favourite, Goods, Order, Payment, Session } from './records'

interface SmsCode {
  phone: string
  code: string
  /** What the code was asked for: "login", "register" … */
  purpose: string
}

export interface StoredFile {
  type: string
  bytes: Uint8Array<ArrayBuffer>
}

interface LoggedRequest {
  action: string
  fields: Record<string, string>
}

/** Everything the back end remembers. What no action changes is shared by all worlds. */
export type World = ReturnType<typeof createWorld>

export function createWorld() {
  // The order of these steps follows from what each needs: stores need the goods, members the
  // stores, orders the variants, goods and members, and earnings the orders, members and shops.
  const { goods, variants } = createGoods()
  const campaigns = startCampaigns(goods)
  const stores = createStores(goods as Goods[])
  const allMembers = members(stores)
  const allOrders = orders(variants, goods, allMembers)
  const shops = shopGoods()
  // Only received orders earn anything. Each earning is paired with its order, since one order can
  // bring several, and the pairs go to `wallet` below.
  const earned = allOrders.filter(({ state }) => state === 'received').flatMap((order) => earningsOf(order, allMembers, shops).map((one): [Order, Earning] => [order, one]))
  // Tables named without a call are the very arrays of their modules, the same in each world. An
  // action that begins to change one must first get a copy per world, or its changes show up
  // everywhere.
  return {
    regions,
    goodsClasses,
    brands,
    commitments,
    serviceClasses,
    services,
    slides,
    hotWords,
    videoClasses,
    videos,

    stores,
    branches: branches(),
    outlets: outlets(),
    goods: goods as Goods[],
    variants,
    campaigns,
    groups: groups(),
    lotteries,
    draws: draws(),
    reviews: reviews(goods, variants),
    storeReviews: storeReviews(stores),
    members: allMembers,
    boundAccounts: boundAccounts(),
    sellers: sellers(stores),
    applications: [] as Application[],
    addresses: addresses(),
    senderAddresses: senderAddresses(stores),
    carriers,
    voucherTemplates: voucherTemplates(),
    vouchers: vouchers(),
    redPackets: redPackets(),
    redPacketTemplates: redPacketTemplates(),
    cardCodes: cardCodes(),
    invoices: invoices(),
    exchangeRules,
    orders: allOrders,
    refunds: refunds(allOrders, variants),
    ...wallet(earned),
    promoters: promoters(),
    shopGoods: shops,
    followedShops: [] as { memberId: number; ownerId: number }[],
    /** Through which micro-shop a member last looked at a goods; none for 0. */
    leads: [] as { memberId: number; goodsId: number; shopGoodsId?: number }[],
    cart: [] as CartLine[],
    gifts: gifts(),
    giftCart: [] as GiftLine[],
    favourites: [{ memberId: 1, goodsId: 1 }] as Favourite[],
    favouriteStores: favouriteStores(),
    glances: glances(),
    profiles: profiles(),
    proofs: [] as Proof[],
    tradeClasses,
    demands: demands(),
    bids: bids(),
    instalments: instalments(),
    demandMessages: demandMessages(),
    caseClasses,
    cases: cases(),
    articleClasses,
    helpArticles,
    articles: articles(),
    chats: chats(stores),
    comments: comments(),
    videoNews: videoNews(),

    sessions: new Map<string, Session>(),
    smsCodes: [] as SmsCode[],
    /** Captcha texts by their key. */
    captchas: new Map<string, string>(),
    files: new Map<string, StoredFile>(),
    /** Deleted ones too: a file's name serves once. */
    filesReceived: 0,
    /** What the payment companies reported: the way and the parameters with which the client paid. */
    payments: [] as Payment[],
    faults: [] as Fault[],
    requests: [] as LoggedRequest[],
  }
}

/**
 * The empty name stands for the shared world. A world made by calling `createWorld` directly, as
 * tests do, is not entered here, so `isShared` is false for it.
 */
const worlds = new Map<string, World>()
/**
 * The shared world counts towards this number.
 */
const most = 50

/** The world of `npm start`, which people try by hand. All others are those of roads. */
export const isShared = (world: World): boolean => world === worlds.get('')

/** The world that a browser asks for by its cookie; without one everybody shares the same. */
export function worldOf(cookies: string | undefined): World {
  // The name must stand at the start or after a semicolon, so a cookie whose name merely ends in
  // `sandbox-world` does not match. No cookie and an empty value both lead to the shared world.
  const name = /(?:^|;\s*)sandbox-world=([^;]*)/.exec(cookies ?? '')?.[1] ?? ''
  let world = worlds.get(name)
  if (!world) {
    world = createWorld()
    worlds.set(name, world)
    // A Map keeps the order of insertion, so this finds the world created first, not the one
    // unused for longest. The shared world and the one just made are passed over.
    const oldest = [...worlds.keys()].find((other) => other !== '' && other !== name)
    // The 51st world pushes out one, which leaves 50. If the browser of the dropped world comes
    // back, it gets a new one with the initial data.
    if (worlds.size > most && oldest !== undefined) worlds.delete(oldest)
  }
  return world
}
