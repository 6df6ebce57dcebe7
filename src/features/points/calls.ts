/*
 * Asks the back end for all that the points mall shows and does, and turns the replies into
 * records for the pages. Offers of vouchers and red packets share one path, in which their kind
 * picks the action and the reader's result. Gifts go through a cart instead: they are added,
 * changed or dropped there, `confirmGifts` shows what the exchange comes to, and `exchangeGifts`
 * carries it out. Nothing is kept here between calls, so a page that has changed the cart must
 * take the new numbers from the reply or ask again.
 */
import { guestRequest, mapReply, memberRequest, quiet, quietList, unheard, type ListManner, type Manner, type Reply } from '@/common/app'
import { fieldsOf, listOf, neededFields, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { findRow } from '@/common/allRows'
import { byNumber } from '@/common/status'
import { readAddress } from '@/features/addresses/records'
import { readGift, readGiftDetail, readGiftTaken, readMemberPoints, readOffer, readOffers, type Offer, type OfferKind } from './records'

/** What the points mall shows first; guests see it too. */
export const pointsCentre = () =>
  memberRequest('points', {}, {
    read(datas) {
      // The reply keeps vouchers and red packets in separate fields, so each list is given its
      // kind here; `takeOffer` later chooses its action by it.
      const fields = fieldsOf(datas)
      return {
        member: readMemberPoints(fields.member_info),
        inCart: numberOf(fields.pointcart_count),
        vouchers: textOf(fields.vouchercount),
        redPackets: textOf(fields.redpacketcount),
        voucherOffers: readOffers(fields.voucher, 'voucher'),
        redPacketOffers: readOffers(fields.redpacket, 'rpacket'),
        gifts: rowsOf(fields.pointsprod).map(readGift),
      }
    },
  })

/**
 * Uses the same reader as `pointsCentre`, so a page can replace the member's points there with
 * what this gives.
 */
export const memberPoints = () =>
  memberRequest('points/member_info', {}, { read: (datas) => readMemberPoints(fieldsOf(datas).member_info) })

/**
 * For each kind the action that lists its offers, and the field of the reply that holds the rows.
 */
const lists = { voucher: ['exchange_voucher', 'voucherlist'], rpacket: ['exchange_redpacket', 'rptlist'] } as const

/**
 * For example, kind 'rpacket' with page 2 asks 'points/exchange_redpacket' for its second page and
 * reads the rows from 'rptlist'. Method, page and reader come after `manner` and so can't be
 * overridden by it.
 */
export function offersPage(kind: OfferKind, page: number, manner: ListManner = {}) {
  const [action, rows] = lists[kind]
  return guestRequest(`points/${action}`, {}, { ...manner, method: 'GET', page, read: (datas) => readOffers(fieldsOf(datas)[rows], kind) })
}

/**
 * A single red packet comes under 'template_info' and goes through a reader of offers too, so that
 * it can be handed to `offerNow` and `takeOffer` like one from a list.
 */
export const redPacketOffer = (tid: string) =>
  guestRequest('points/getredpacket', { tid }, { indicator: true, method: 'GET', read: (datas) => readOffer(neededFields(fieldsOf(datas).template_info), 'rpacket') })

/** How points buy it at this moment: null when they don't, nothing while that can't be told. The page of a red packet isn't told a price. */
export const offerNow = ({ kind, id }: Offer): Promise<Offer | null | undefined> =>
  findRow((page) => offersPage(kind, page, quietList), (offer) => offer.id === id)

export const takeOffer = ({ kind, id }: Offer) =>
  memberRequest(`member_points/${kind === 'voucher' ? 'voucherexchange' : 'redpacketexchange'}`, { id }, { ...unheard, read: textOf })

export const giftsPage = (page: number) =>
  guestRequest('points/exchange_pgoods', {}, { method: 'GET', page, read: listOf('pointprod_list', readGift) })

export const giftDetail = (id: string) => memberRequest('points/pgoods_detial', { pgoods_id: id }, { method: 'GET', read: readGiftDetail })

export const giftTakenPage = (id: string, page: number) =>
  guestRequest('points/pgoods_order', { pgoods_id: id }, { method: 'GET', page, read: listOf('order_list', readGiftTaken) })

export const addGift = (id: string) => memberRequest('member_points/prodexchange', { id }, unheard)

export type GiftLine = ReturnType<typeof readGiftLine>

/**
 * Both quantities start from the same field and are equal in a cart just read. They are kept apart
 * so that a choice not yet saved can be told from what the back end holds.
 */
const readGiftLine = (row: Fields) => ({
  id: textOf(row.pcart_id),
  name: textOf(row.pgoods_name),
  picture: textOf(row.pgoods_image),
  /** Of one piece. */
  points: textOf(row.pgoods_points),
  /** Of the whole line. */
  sum: numberOf(row.pgoods_pointone),
  /** What the member sees and has chosen last. */
  quantity: numberOf(row.pgoods_choosenum),
  /** What the back end has. */
  savedQuantity: numberOf(row.pgoods_choosenum),
})

export const giftCart = (manner?: Manner) =>
  memberRequest('member_points/prod_cart', {}, {
    ...manner,
    // The total is the back end's own figure and isn't added up from the lines: after a line has
    // changed it is out of date until the cart is read again.
    read: (datas) => ({ lines: rowsOf(fieldsOf(datas).cart_list).map(readGiftLine), total: numberOf(fieldsOf(datas).pgoods_pointall) }),
  })

export const changeGiftQuantity = (id: string, quantity: number) =>
  memberRequest('member_points/update', { cart_id: id, quantity }, {
    ...unheard,
    // The answer tells the quantity that now holds and the sum of this line, not the total of the
    // cart. The quantity is read back rather than assumed to be the one that was sent.
    read(datas) {
      const answer = neededFields(datas)
      return { quantity: numberOf(answer.quantity), sum: numberOf(answer.amount) }
    },
  })

export const dropGift = async (id: string): Promise<Reply> => byNumber(await memberRequest('member_points/prod_drop', { pc_id: id }, unheard), '删除失败，请稍后重试')

/**
 * Undefined means that the cart couldn't be read, which is not the same as false: callers that
 * test only for truth would take a failed request for a gift that isn't there.
 */
export const isGiftInCart = async (isMeant: (line: GiftLine) => boolean): Promise<boolean | undefined> => {
  const cart = mapReply(await giftCart(quiet), ({ lines }) => lines.some(isMeant))
  return cart.ok ? cart.datas : undefined
}

export type GiftConfirmation = ReturnType<typeof readGiftConfirmation>

function readGiftConfirmation(datas: unknown) {
  const { address_info, pointprod_arr } = fieldsOf(datas)
  const { pointprod_list, pgoods_pointall } = fieldsOf(pointprod_arr)
  // The reader gives a record even when the reply holds no address; a missing id tells that there
  // is none.
  const address = readAddress(fieldsOf(address_info))
  return {
    address: address.id ? address : undefined,
    gifts: rowsOf(pointprod_list).map((row) => ({
      name: textOf(row.pgoods_name),
      picture: textOf(row.pgoods_image),
      points: textOf(row.onepoints),
      quantity: textOf(row.quantity),
    })),
    total: textOf(pgoods_pointall),
  }
}

/** What an exchange of the cart comes to, and where it would go: to the address with this id, or without one to that which the back end prefers. */
export const confirmGifts = (address_id: string, manner: Manner = {}) =>
  memberRequest('member_points/pointcart_step1', { address_id }, { ...manner, method: 'GET', read: readGiftConfirmation })

/**
 * Takes the place of no earlier step: the cart itself isn't sent, only the address options and the
 * member's message.
 */
export const exchangeGifts = (address_options: string, pcart_message: string) =>
  memberRequest('member_points/pointcart_step2', { address_options, pcart_message }, unheard)
