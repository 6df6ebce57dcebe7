import { route } from '@/platform/pages'
import { outletVouchersPage, redPacketsPage, storeVouchersPage, type CardsPage } from './calls'

/** What tells the pages about vouchers from those about red packets. */
export interface CardFamily {
  look: 'voucher' | 'packet'
  glyph: string
  /** The pages that stand in each other's place. */
  pages: { text: string; glyph: string; to: string }[]
}

export interface CardList {
  family: CardFamily
  /** Filters by state; the first holds what can be used. */
  tabs: { value: string; text: string }[]
  page: CardsPage
  empty: string
  detail?: (id: string) => string
  /** In place of what the cards themselves say of their use. */
  use?: string
}

const voucherFamily: CardFamily = {
  look: 'voucher',
  glyph: 'qiaquan',
  pages: [
    { text: '店铺代金券', glyph: 'qiaquan', to: '/pages/my/voucherlist' },
    { text: '门店代金券', glyph: 'yizhan', to: '/pages/my/voucherchain' },
    { text: '领取代金券', glyph: 'zhangdan-wancheng', to: '/pages/my/voucherpwex' },
  ],
}

const packetPages = (list: string) => [
  { text: list, glyph: 'hongbao', to: '/pages/my/redpacketlist' },
  { text: '领取红包', glyph: 'zijinxunhuan', to: '/pages/my/redpacketpwex' },
]
const packetFamily: CardFamily = { look: 'packet', glyph: 'hongbao', pages: packetPages('我的红包') }

const voucherTabs = [
  { value: '1', text: '可用' },
  { value: '2', text: '已使用' },
  { value: '3', text: '已过期' },
]

export const storeVouchers: CardList = {
  family: voucherFamily,
  tabs: voucherTabs,
  page: storeVouchersPage,
  empty: '未查询到代金券数据',
  detail: (vid) => route('/pages/my/voucherinfo', { vid }),
}

export const outletVouchers: CardList = {
  family: voucherFamily,
  tabs: voucherTabs,
  page: outletVouchersPage,
  empty: '未查询到代金券数据',
  use: '店铺代金券',
}

export const redPackets: CardList = {
  family: packetFamily,
  tabs: [
    { value: 'unused', text: '可用' },
    { value: 'used', text: '已使用' },
    { value: 'expire', text: '已过期' },
  ],
  page: redPacketsPage,
  empty: '未查询到红包数据',
  detail: (rpt_id) => route('/pages/my/redpacketinfo', { rpt_id }),
}

/** Getting a card by the code that is printed on it. */
export interface CardClaim {
  family: CardFamily
  notes: [string, string]
  codeLabel: string
  codeHint: string
  longest?: number
  digits?: boolean
  action: string
  /** Where the new card is then to be seen. */
  list: string
}

export const voucherClaim: CardClaim = {
  family: voucherFamily,
  notes: ['请输入已获得的代金券卡密领取代金券', '领取代金券后可以在购买商品下单时选择符合使用条件的代金券抵扣订单金额'],
  codeLabel: '代金券卡密',
  codeHint: '请输入20位店铺代金券卡密号',
  longest: 20,
  action: 'member_voucher/voucher_pwex',
  list: '/pages/my/voucherlist',
}

export const redPacketClaim: CardClaim = {
  family: { ...packetFamily, pages: packetPages('红包列表') },
  notes: ['请输入已知平台红包卡密号码', '确认生效后可在购物车使用抵扣订单金额'],
  codeLabel: '红包卡密',
  codeHint: '请输入平台红包卡密号',
  digits: true,
  action: 'member_redpacket/rp_pwex',
  list: '/pages/my/redpacketlist',
}
