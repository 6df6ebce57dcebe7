import { guestRequest, mapReply, memberRequest, quiet, unheard, type Manner, type Reply } from '@/common/app'
import { fieldsOf, isGiven, listOf, neededFields, numberOf, textOf } from '@/common/fields'
import { looseEqual } from '@/common/looseEqual'

/** How far a member is on the way to becoming a promoter. */
const states = { 0: 'none', 1: 'waiting', 2: 'approved', 3: 'refused', 4: 'dismissed' } as const

export type Promoter = ReturnType<typeof readPromoter>

function readPromoter(datas: unknown) {
  const row = neededFields(fieldsOf(datas).invite_info)
  const group = fieldsOf(row.group_info)
  const state = Object.entries(states).find(([number]) => looseEqual(row.jfx_state, Number(number)))?.[1]
  return {
    id: textOf(row.id),
    name: textOf(row.user_name),
    avatar: textOf(row.avatar),
    phone: textOf(row.member_mobile),
    hasPhone: isGiven(row.member_mobile_bind),
    state,
    /** He has a card and a menu of his own, whatever the state. */
    isKnown: numberOf(row.jfx_show) > 0,
    /** Commission can't be paid out without the check of his identity. */
    lacksIdentity: looseEqual(row.id_card_bind, 0),
    group: textOf(group.group_name),
    /** A figure that the back end shows on the card; may be empty. */
    invited: numberOf(row.invite_one) > 0 ? textOf(row.invite_one) : '',
    hasShop: numberOf(group.is_shop) > 0 && numberOf(row.jfx_state) > 0,
  }
}

export const promoterInfo = (manner: Manner = {}) => memberRequest('member_invite/index', {}, { ...manner, read: readPromoter })

/** The address of the picture that invites people in a member's name. */
export const promotionCode = (member: string) =>
  guestRequest('index/get_invite_wx_code', { invite_id: member }, {
    read(datas) {
      const picture = textOf(fieldsOf(datas).img)
      if (!picture) throw new Error('There is no picture')
      return picture
    },
  })

/** Field names of the back end. */
export interface Payee {
  bill_type_code: string
  bill_user_name: string
  bill_type_number: string
  bill_bank_name: string
}

export const apply = (payee: Payee) => memberRequest('member_invite/join_step', { ...payee }, unheard)

export const hasApplied = async (): Promise<Reply<boolean>> =>
  mapReply(await promoterInfo(quiet), ({ state }) => state === 'waiting' || state === 'approved')

/** `level` says how far below the promoter they are. */
export const teamPage = (page: number, level: string) =>
  memberRequest('member_invite/new_member', { state: level }, {
    page,
    read: listOf('list', (row) => ({ id: textOf(row.member_id), name: textOf(row.member_name) })),
  })
