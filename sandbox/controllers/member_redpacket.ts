/*
 * Lists a member's red packets by state, shows one, and adds one in exchange for a card code. The
 * state isn't read from a field here but asked of cardState with the packet's end time.
 */
import { list, page, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import { latestFirst } from '../rows/sorting'
import { cardState, redPacketDetail, redPacketRow, takeCardCode } from '../rows/vouchers'

const states = new Map([['unused', 1], ['used', 2], ['expire', 3]])

export default {
  redpacket_list({ world, member, data }) {
    // A missing or unknown rp_state gives undefined rather than one of the three numbers.
    const wanted = states.get(data.rp_state ?? '')
    const own = world.redPackets.filter((packet) => packet.memberId === member.id && cardState(packet, packet.endsAt) === wanted)
    const { rows, more } = page(latestFirst(world, own), data)
    return list({ redpacket_list: rows.map(redPacketRow) }, more)
  },
  redpacket_info({ world, member, data }) {
    const own = world.redPackets.filter((one) => one.memberId === member.id)
    // The search runs over the member's own packets, so someone else's id is refused as not found.
    return { redpacket_info: redPacketDetail(world, rowOf(own, data.rpacket_id, '红包不存在')) }
  },
  rp_pwex({ world, member, data }) {
    const { redPacket } = takeCardCode(world, data, 'redPacket')
    // The new id and owner come after the spread, so they replace those of the packet behind the
    // code, which itself is left unchanged.
    world.redPackets.push({ ...redPacket!, id: nextId(world.redPackets), memberId: member.id })
  },
} satisfies Controller
