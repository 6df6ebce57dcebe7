/*
 * Serves promoters: orders and bills they earn from, commission and its payout, and the goods of
 * their own small shop. Lists go through `answerPage`, which cuts the page and builds rows for
 * that page only. Money sits in two purses, 'commission' and 'frozenCommission'; only the first is
 * paid out. Shop entries are looked up through the member's own shop.
 */
import { shopRate } from '../data/promoters'
import type { CashOut, Entry } from '../data/wallet'
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import { share, yuan } from '../rows/amounts'
import { amountOf, cashOutsOf, cashOutStates, fileCashOut } from '../rows/cashOuts'
import { timeText } from '../rows/dates'
import { goodsRow, shownVariant } from '../rows/goods/goods'
import { classesBelow, searchGoods } from '../rows/goods/goodsSearch'
import { balanceOf, entriesOf } from '../rows/ledger'
import { checkPayPassword } from '../rows/orders/payments'
import { billRow, earnedBy, earnedOrderRow, isBilled, promoterOf } from '../rows/promoters'
import { addToShop, goodsOfShop, shopGoodsRow, shopOwner } from '../rows/shops'
import { latestFirst } from '../rows/sorting'

/**
 * `name` is the key under which the rows are sent, and `more` adds fields beside them, such as the
 * purse balances. The paging marks go separately to `list`.
 */
function answerPage<Row>(name: string, rows: Row[], { data }: Call, row: (one: Row) => object, more = {}) {
  const { rows: wanted, more: ends } = page(rows, data)
  return list({ ...more, [name]: wanted.map(row) }, ends)
}

function orders(call: Call, by: 'shop' | 'members') {
  // A missing or zero `buyer_id` is falsy as a number and leaves all orders in; otherwise only
  // that buyer's remain.
  const earned = earnedBy(call.world, call.member, by).filter(({ order }) => !Number(call.data.buyer_id) || order.memberId === Number(call.data.buyer_id))
  // Both lists come from the same filtered orders; bills are the part for which `isBilled` holds.
  return {
    orders: () => answerPage('order_list', earned, call, (one) => earnedOrderRow(call.world, one)),
    bills: () => answerPage('bill_list', earned.filter(isBilled), call, (one) => billRow(call.world, one)),
  }
}

const figures = ({ world, member }: Call) => ({
  freeze_trad: yuan(balanceOf(world, member, 'frozenCommission')),
  available_trad: yuan(balanceOf(world, member, 'commission')),
})

/** What has moved in both purses for the same reason is one change. */
function changesOf({ world, member }: Call) {
  // Grouped by text. If 5 leave the frozen purse and enter the other for the same reason, the
  // result is one row with 5 and -5.
  const changes = new Map<string, { text: string; at: number; commission: number; frozenCommission: number }>()
  const add = ({ text, at, purse, amount }: Entry) => {
    // The time is that of the first entry met with this text; later ones only add their amounts.
    const change = changes.get(text) ?? { text, at, commission: 0, frozenCommission: 0 }
    // The cast holds because the loop below passes entries of these two purses only.
    change[purse as 'commission' | 'frozenCommission'] += amount
    changes.set(text, change)
  }
  for (const purse of ['commission', 'frozenCommission'] as const) entriesOf(world, member, purse).forEach(add)
  // A Map keeps the order of insertion, purse by purse, so sorting by time is needed to mix them,
  // latest first.
  return [...changes.values()].sort((one, other) => other.at - one.at)
}

const cashOutHead = (one: CashOut) => ({
  tradc_sn: one.number,
  tradc_amount: yuan(one.amount),
  tradc_add_time_txt: timeText(one.at),
  tradc_payment_state_txt: cashOutStates[one.state],
})
/**
 * The list's state is '1' for paid and '0' for all other states; the text from `cashOutHead` tells
 * them apart.
 */
const cashOutRow = (one: CashOut) => ({ ...cashOutHead(one), tradc_id: one.id, tradc_payment_state: String(Number(one.state === 'paid')) })
/**
 * The payment time is added only once `paidAt` is set; spreading an undefined value adds no
 * fields.
 */
const cashOutDetail = (one: CashOut) => ({
  ...cashOutHead(one),
  tradc_bank_name: one.bank,
  tradc_bank_no: one.account,
  tradc_bank_user: one.holder,
  ...(one.paidAt && { tradc_payment_time: one.paidAt, tradc_payment_time_text: timeText(one.paidAt) }),
})

const goodsFields = ['goods_id', 'goods_name', 'goods_price', 'goods_image_url']

/**
 * Bank details come from the promoter's record, never from the request; members without one are
 * refused.
 */
const payeeOf = ({ world, member }: Call) => promoterOf(world, member)?.payee ?? refuse('您还不是推广人员')

const ownShop = ({ world, member }: Call) => shopOwner(world, String(member.id))
/**
 * Looks in the member's shop only, so entries of other shops can't be changed through `jfx_id`.
 */
const ownGoods = (call: Call) =>
  goodsOfShop(call.world, ownShop(call)).find(({ id }) => id === Number(call.data.jfx_id)) ?? refuse('商品不在您的小店中')

export default {
  invite_order: (call) => orders(call, 'members').orders(),
  invite_bill: (call) => orders(call, 'members').bills(),
  jfx_order: (call) => orders(call, 'shop').orders(),
  jfx_bill: (call) => orders(call, 'shop').bills(),

  // The balances are sent beside the page and cover the whole purses, not just the changes shown.
  commission: (call) =>
    answerPage('list', changesOf(call), call, ({ text, at, commission, frozenCommission }) => ({
      lg_desc: text,
      lg_add_time_txt: timeText(at),
      lg_av_amount: yuan(commission),
      lg_freeze_amount: yuan(frozenCommission),
    }), figures(call)),

  cash_apply_amout(call) {
    const { holder, bank, account } = payeeOf(call)
    return { tradc_amount: figures(call).available_trad, tradc_bank_user: holder, tradc_bank_name: bank, tradc_bank_no: account }
  },
  cash_apply(call) {
    const { holder, bank, account } = payeeOf(call)
    // Payee, amount and pay password are dealt with before `fileCashOut`, so a refusal on the way
    // files nothing.
    const amount = amountOf(call.data.cash_amount)
    checkPayPassword(call.member, call.data.pay_pwd)
    fileCashOut(call.world, call.member, { from: 'commission', amount, bank, account, holder })
  },
  // `toReversed` works on a copy, so the stored order stays, and puts what was filed last in front
  // before `latestFirst` sorts.
  jfx_cash: (call) => answerPage('cash_list', latestFirst(call.world, cashOutsOf(call.world, call.member, 'commission').toReversed()), call, cashOutRow, figures(call)),
  // Searches the member's own payouts from commission; any other number is refused.
  cash_info: ({ world, member, data }) => cashOutDetail(cashOutsOf(world, member, 'commission').find(({ id }) => id === Number(data.tradc_id)) ?? refuse('提现单不存在')),

  search(call) {
    const { world, data: { gc_id, b_id, keyword } } = call
    const classes = gc_id ? classesBelow(world, Number(gc_id)) : undefined
    // Goods marked `away` are left out first, so a keyword search can't bring them back.
    const offered = world.goods.filter((goods) => !goods.away && (!classes || classes.has(goods.classId)) && (!b_id || goods.brandId === Number(b_id)))
    return answerPage('goods_list', keyword ? searchGoods(world, offered, keyword) : offered, call, (goods) => {
      const variant = shownVariant(world, goods)
      // The row holds the price as text. It is turned back into hundredths before the share is
      // taken, with rounding because 0.29 * 100 gives 28.999999999999996, not 29.
      const row = goodsRow(world, variant)
      return {
        ...only(row, ...goodsFields),
        goods_commonid: goods.id,
        sale_count: row.goods_salenum,
        jfx_commis_rate: shopRate,
        jfx_commis_amount: yuan(share(Math.round(Number(row.goods_price) * 100), shopRate)),
      }
    })
  },
  jfx_add_goods(call) {
    const owner = ownShop(call)
    const goods = rowOf(call.world.goods, call.data.id, '商品不存在')
    // Goods that are `away` can't enter a shop, matching the search above.
    if (goods.away) refuse('商品已下架')
    addToShop(call.world, owner, goods)
    return 1
  },

  jfx_goods: (call) =>
    answerPage('goods_list', latestFirst(call.world, goodsOfShop(call.world, ownShop(call)).toReversed()), call, (one) =>
      only(shopGoodsRow(call.world, one), ...goodsFields, 'jfx_id', 'member_id', 'jfx_goods_up'),
    ),
  recommentd_goods(call) {
    const goods = ownGoods(call)
    // Each call switches the mark over; the reply is the new state as 1 or 0.
    goods.isRecommended = !goods.isRecommended
    return Number(goods.isRecommended)
  },
  drop_goods(call) {
    // The entry is only marked, not deleted, so leads that hold its id keep their target.
    // `goods_detail` makes no new leads for it.
    ownGoods(call).removed = true
  },
} satisfies Controller
