import { memberRequest, unheard } from '@/common/app'
import { fieldsOf, neededFields, numberOf, rowsOf, textOf } from '@/common/fields'

interface Lottery {
  dial: string
  pointer: string
  /** How many sectors the dial has. */
  sectors: number
  winners: { name: string; prize: string }[]
  /** Draws that the member has left; nothing when the back end doesn't say. */
  left?: number
}

/** What a draw has brought. */
export interface Outcome {
  /** The sector, counted from the pointer's rest against the clock; -1 when no draw took place. */
  sector: number
  isPrize: boolean
  text: string
  level: string
}

export const lotteryInfo = (id: string) =>
  memberRequest('lottery_dial/dial_info', { lot_id: id }, {
    read(datas): Lottery {
      const { dial_info, prize_list, dail_qua } = neededFields(datas)
      const dial = neededFields(dial_info)
      return {
        dial: textOf(dial.lot_dial_bg),
        pointer: textOf(dial.lot_dial_pointer),
        sectors: numberOf(dial.prize_size) || 8,
        winners: rowsOf(prize_list).map((row) => ({ name: textOf(row.member_name), prize: textOf(row.prize_info) })),
        left: textOf(dail_qua) ? Math.trunc(numberOf(dail_qua)) : undefined,
      }
    },
  })

export const drawPrize = (id: string) =>
  memberRequest('lottery_dial/dial_prize', { lot_id: id }, {
    ...unheard,
    read(datas): Outcome {
      const { prize_grade, prize_info } = neededFields(datas)
      const sector = parseInt(textOf(prize_grade), 10)
      if (Number.isNaN(sector)) throw new Error('The reply names no sector.')
      const info = fieldsOf(prize_info)
      return { sector, isPrize: numberOf(info.prize_type) !== 0, text: textOf(info.prize_detial), level: textOf(info.rate_name) }
    },
  })
