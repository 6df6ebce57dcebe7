/*
 * Serves the shop in which points are exchanged for vouchers, red packets and gifts. The index
 * shows the head of each list, and the exchange actions page through the same lists in full. The
 * actions here only show what is on offer; the one thing they change is the number of views of a
 * gift.
 */
import { list, page, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { timeText } from '../rows/dates'
import { giftLinesOf, giftRow, memberPoints, redPacketOfferRow, redPacketPageRow, redPacketsForPoints, vouchersForPoints } from '../rows/pointsMall'
import { cardSums, voucherOfferRow } from '../rows/vouchers'

export default {
  index({ world, visitor }) {
    // Without a visitor this is falsy and the spread below adds nothing, so the member's fields
    // are absent rather than zero.
    const own = visitor && cardSums(world, visitor)
    return {
      ...(own && {
        member_info: memberPoints(world, visitor),
        pointcart_count: giftLinesOf(world, visitor).length,
        vouchercount: own.voucher,
        redpacketcount: own.redpacket,
      }),
      voucher: vouchersForPoints(world).slice(0, 4).map((one) => voucherOfferRow(world, one)),
      redpacket: redPacketsForPoints(world).slice(0, 3).map(redPacketOfferRow),
      pointsprod: world.gifts.slice(0, 6).map(giftRow),
    }
  },
  member_info: ({ world, member }) => ({ member_info: memberPoints(world, member) }),
  exchange_voucher({ world, data }) {
    const { rows, more } = page(vouchersForPoints(world), data)
    return list({ voucherlist: rows.map((one) => voucherOfferRow(world, one)) }, more)
  },
  exchange_redpacket({ world, data }) {
    const { rows, more } = page(redPacketsForPoints(world), data)
    return list({ rptlist: rows.map(redPacketOfferRow) }, more)
  },
  getredpacket: ({ world, data }) => ({ template_info: redPacketPageRow(rowOf(world.redPacketTemplates, data.tid, '红包不存在')) }),

  exchange_pgoods({ world, data }) {
    const { rows, more } = page(world.gifts, data)
    return list({ pointprod_list: rows.map(giftRow) }, more)
  },
  pgoods_detial({ world, data, visitor }) {
    const gift = rowOf(world.gifts, data.pgoods_id, '礼品不存在')
    // Raised before the answer is built, so the number shown includes this visit. The serial below
    // pads the id to five digits: 42 becomes LP00042.
    gift.views++
    return {
      pgoods_info: {
        ...giftRow(gift),
        pgoods_image_max: gift.picture,
        pgoods_storage: gift.stock,
        pgoods_body: gift.body,
        pgoods_serial: `LP${String(gift.id).padStart(5, '0')}`,
        pgoods_add_time: timeText(gift.addedAt),
        pgoods_view: gift.views,
      },
      pointcart_count: giftLinesOf(world, visitor).length,
    }
  },
  pgoods_order({ world, data }) {
    // Makes one row for each matching gift line, so an order that holds the gift in two lines
    // appears twice. The quantity is that of the line.
    const taken = world.pointOrders.flatMap((order) => order.gifts.filter(({ giftId }) => giftId === Number(data.pgoods_id)).map(({ quantity }) => ({ ...order, quantity })))
    // Sorting must come before paging, or only the rows within a page would be in order. It works
    // on the fresh array from flatMap, so world.pointOrders keeps its own order.
    const { rows, more } = page(taken.sort((one, other) => other.at - one.at), data)
    const orders = rows.map(({ memberId, at, quantity }) => {
      const { name, avatar } = rowOf(world.members, memberId)
      return { member_name: name, member_avatar: avatar, point_addtime: timeText(at), point_goodsnum: quantity }
    })
    return list({ order_list: orders }, more)
  },
} satisfies Controller
