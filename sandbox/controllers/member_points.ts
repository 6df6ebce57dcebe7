import { pointsOf } from '../data/wallet'
import { list, page, type Controller } from '../frame/controller'
import { timeText } from '../rows/dates'
import { entriesOf } from '../rows/ledger'

export default {
  pointslog({ world, member, data }) {
    const { rows, more } = page(entriesOf(world, member, 'points'), data)
    const entries = rows.map(({ sort, text, amount, at }) => ({
      stagetext: sort || '其他',
      pl_desc: text,
      pl_points: String(amount),
      addtimetext: timeText(at),
    }))
    return list({ log_list: entries }, more)
  },

  point_order({ world, member, data }) {
    const own = world.pointOrders.filter(({ memberId }) => memberId === member.id).sort((one, other) => other.at - one.at)
    const { rows, more } = page(own, data)
    const orders = rows.map((order) => ({
      point_ordersn: order.number,
      point_orderstatetext: order.state,
      add_time: timeText(order.at),
      point_allpoint: String(pointsOf(order)),
      prodlist: order.gifts.map(({ name, picture, points, quantity }) => ({
        point_goodsimage: picture,
        point_goodsname: name,
        point_goodspoints: String(points),
        point_goodsnum: String(quantity),
      })),
    }))
    return list({ order_list: orders }, more)
  },
} satisfies Controller
