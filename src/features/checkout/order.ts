import { toCents } from '@/common/money'
import type { Query } from '@/platform/pages'
import type { RedPacket, StoreBlock } from './records'

/** What is to be bought, as the page's query names it. It stays the same while the page is open. */
export function readPurchase({ ifcart, cartId, goodsId = '', buynum = '', jjg = '', pintuan = '0', logId, buyerId }: Query) {
  const isFromCart = Boolean(ifcart && cartId)
  return {
    /** "1" for lines of the cart; empty for one goods. */
    ifcart: isFromCart ? ifcart! : '',
    /** Ids and quantities: "101|2,105|1". */
    cart_id: isFromCart ? cartId! : `${goodsId}|${buynum}`,
    /** Exchange goods that were picked in the cart. */
    jjg,
    /** "1" for a group buy; then the group to join and who began it. */
    pintuan,
    log_id: logId && buyerId ? logId : '0',
    buyer_id: logId && buyerId ? buyerId : '0',
  }
}

/** In cents: what all stores ask for, less the red packet, which gives nothing back. NaN while a store's part isn't known. */
export const totalOf = (stores: readonly StoreBlock[], redPacket?: RedPacket): number =>
  stores.length ? Math.max(0, stores.reduce((sum, { total }) => sum + (total ? toCents(total) : NaN), 0) - (redPacket?.cents ?? 0)) : NaN

export const voucherText = (stores: readonly StoreBlock[]): string =>
  stores.flatMap(({ id, voucher }) => (voucher ? `${voucher.id}|${id}|${voucher.price}` : [])).join(',')

export const redPacketText = (packet: RedPacket | undefined): string => (packet ? `${packet.id}|${packet.cents / 100}` : '')

/** Commas and bars part the messages of the stores, so that typed ones turn into their wide forms. */
export const messagesText = (stores: readonly StoreBlock[], messages: Readonly<Record<number, string>>): string =>
  stores.map(({ id }) => `${id}|${(messages[id] ?? '').replaceAll(',', '，').replaceAll('|', '｜')},`).join('')
