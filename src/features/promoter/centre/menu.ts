/*
 * Holds the fixed wording and links of the promoter centre: notices keyed by the state that
 * `readPromoter` finds, a list of plain links, and a section for the shop that is built for one
 * owner. A state without an entry, such as approved or dismissed, gives undefined when looked up
 * in `notices`, so whoever shows them has to allow for that.
 */
import type { Menu } from '@/components/MenuSection.vue'
import { shopPage } from '../shopPages'
import type { Promoter } from './calls'

const toForm = { text: '马上申请', to: '/pages/invite/join' }

/** What is said to who isn't a promoter yet. */
export const notices: Partial<Record<NonNullable<Promoter['state']>, { text: string; link?: typeof toForm }>> = {
  none: { text: '您还不是推广人员，请先申请成为推广员', link: toForm },
  waiting: { text: '申请正在审核中...预计1个工作日内审核完毕' },
  refused: { text: '申请未通过，请认真填写资料重新申请', link: toForm },
}

export const menu = [
  { text: '返利订单', icon: 'orders', to: '/pages/invite/memberOrder' },
  { text: '返利结算', icon: 'completetheorder', to: '/pages/invite/memberOrderBill' },
  { text: '提现记录', icon: 'tixian', to: '/pages/invite/cash' },
  { text: '佣金明细', icon: 'shouru', to: '/pages/invite/commission' },
  { text: '佣金提现', icon: 'tixian', to: '/pages/invite/cashOut' },
]

/**
 * A function because the last cell carries the owner: for "12", `shopPage` adds msid "12" to the
 * query.
 */
export const shopMenu = (owner: string): Menu => ({
  name: '小店管理',
  shape: 'wide',
  cells: [
    { text: '商品库', icon: 'ico_kufangguanli_kucunchaxun-', to: '/pages/invite/selectClass' },
    { text: '小店商品', icon: 'ico_kufangguanli_caigoushenqingdan', to: '/pages/invite/billGoods' },
    { text: '小店订单', icon: 'orders', to: '/pages/invite/billOrder' },
    { text: '小店结算', icon: 'ico_kufangguanli_jizhangguanli', to: '/pages/invite/billList' },
    { text: '进入小店', icon: 'yizhan', to: shopPage('index', owner) },
  ],
})
