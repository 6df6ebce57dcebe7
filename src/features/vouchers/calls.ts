/*
 * Requests for the vouchers and red packets of a member, and for what stores give away. Both kinds
 * of card go through the same readers, told apart by the prefix of their fields. The lists share
 * the type `CardsPage`, so a page can swap one for another.
 */
import { guestRequest, memberRequest, unheard, type ListManner, type Reply } from '@/common/app'
import { fieldsOf, listOf, textOf } from '@/common/fields'
import { readCard, readCardDetail, type Card, type CardDetail } from './cards'
import { readVoucher } from './records'

export type CardsPage = (page: number, state: string, manner?: ListManner) => Promise<Reply<Card[]>>

/**
 * Makes the request for one kind of voucher list. `manner` is spread after `page` and may replace
 * it, but `read` comes last, so the cards are read the same way whatever the caller passes.
 */
const vouchersOf =
  (action: string): CardsPage =>
  (page, state, manner) =>
    memberRequest(`member_voucher/${action}`, { voucher_state: state }, {
      page,
      ...manner,
      read: listOf('voucher_list', (row) => readCard(row, 'voucher')),
    })

export const storeVouchersPage = vouchersOf('voucher_list')
export const outletVouchersPage = vouchersOf('chain_voucher_list')

export const redPacketsPage: CardsPage = (page, state, manner) =>
  memberRequest('member_redpacket/redpacket_list', { rp_state: state }, {
    page,
    ...manner,
    read: listOf('redpacket_list', (row) => readCard(row, 'rpacket')),
  })

/** Undefined when the back end knows no such card. */
const found = (value: unknown, prefix: 'voucher' | 'rpacket'): CardDetail | undefined => {
  // A row without fields counts as not found; without this check it would become a card with empty
  // texts.
  const row = fieldsOf(value)
  return Object.keys(row).length ? readCardDetail(row, prefix) : undefined
}

export const voucherDetail = (id: string) =>
  memberRequest('member_voucher/voucher_info', { voucher_id: id }, { read: (datas) => found(fieldsOf(datas).voucher_info, 'voucher') })

export const redPacketDetail = (id: string) =>
  memberRequest('member_redpacket/redpacket_info', { rpacket_id: id }, { read: (datas) => found(fieldsOf(datas).redpacket_info, 'rpacket') })

/** How many vouchers and red packets the member holds. */
export const cardCounts = () =>
  memberRequest('member_index/my_asset', { fields: 'redpacket,voucher' }, {
    method: 'GET',
    silent: true,
    // The counts stay texts, so convert them before calculating.
    read: (datas) => ({ vouchers: textOf(fieldsOf(datas).voucher), redPackets: textOf(fieldsOf(datas).redpacket) }),
  })

interface Claim {
  pwd_code: string
  captcha: string
  codekey: string
}
/**
 * The caller names the whole action, controller included. No reader is given here, unlike in the
 * requests above.
 */
export const claimByCode = (action: string, claim: Claim) => memberRequest(action, { ...claim }, unheard)

/** What a store gives away. */
export const freeVouchers = (storeId: number) =>
  guestRequest('voucher/voucher_tpl_list', { store_id: storeId, gettype: 'free' }, { silent: true, read: listOf('voucher_list', readVoucher) })
