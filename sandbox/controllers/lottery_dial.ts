/*
 * Runs the prize wheel: one call shows the wheel with its winners, the other draws. The number of
 * stored draws per member and lottery is the shared state; it gives both the chances left and the
 * next sector. Points won are booked in the ledger.
 */
import { refuse, type Call, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import { book } from '../rows/ledger'
import { dialPicture, pointerPicture } from '../rows/lotteries'
import { latestFirst } from '../rows/sorting'
import type { Lottery, Member } from '../records'

const lotteryOf = ({ world, data }: Call): Lottery => rowOf(world.lotteries, data.lot_id, '抽奖活动不存在')
/**
 * Without a member the id compared is undefined, so no draw matches.
 */
const drawsOf = ({ world }: Call, lottery: Lottery, member: Member | undefined) =>
  world.draws.filter((one) => one.lotteryId === lottery.id && one.memberId === member?.id)

export default {
  dial_info(call) {
    const { world, visitor } = call
    const lottery = lotteryOf(call)
    // The winners' list leaves out sectors without points. `dail_qua` is chances minus draws: 3
    // chances and 1 draw give '2'; guests see '0'.
    return {
      dial_info: { lot_dial_bg: dialPicture(lottery), lot_dial_pointer: pointerPicture, prize_size: lottery.prizes.length },
      prize_list: latestFirst(world, world.draws)
        .filter(({ lotteryId, sector }) => lotteryId === lottery.id && lottery.prizes[sector]!.points)
        .map(({ memberId, sector }) => ({ member_name: rowOf(world.members, memberId).name, prize_info: lottery.prizes[sector]!.text })),
      dail_qua: visitor ? String(lottery.chances - drawsOf(call, lottery, visitor).length) : '0',
    }
  },
  /** Everybody gets the same prizes, in the same order. */
  dial_prize(call) {
    const { world, member } = call
    const lottery = lotteryOf(call)
    // Has to be counted before the new draw is pushed, since limit and sector both depend on it.
    const earlier = drawsOf(call, lottery, member).length
    // Used-up chances are a normal reply with grade -1, not a refusal.
    if (earlier >= lottery.chances) return { prize_grade: -1, prize_info: { prize_type: 0, prize_detial: '您的抽奖机会已用完', rate_name: '' } }
    // With 8 prizes the first three draws land on sectors 2, 5 and 0 (8 % 8). Without prizes the
    // remainder is NaN, no prize is found, and the refusal comes before a chance is used.
    const sector = (earlier * 3 + 2) % lottery.prizes.length
    const { level, text, points } = lottery.prizes[sector] ?? refuse('抽奖活动已结束')
    world.draws.push({ id: nextId(world.draws), lotteryId: lottery.id, memberId: member.id, sector })
    book(world, member, 'points', points, `转盘抽奖，${level}`, { sort: '抽奖' })
    // `prize_grade` is the sector's index counted from 0; `prize_type` is 1 if there were points,
    // otherwise 0.
    return { prize_grade: sector, prize_info: { prize_type: Number(points > 0), prize_detial: text, rate_name: level } }
  },
} satisfies Controller
