import { findOut, memberRequest, unheard, type FormFields } from '@/common/app'
import { fieldsOf, isGiven, textOf } from '@/common/fields'

const quiet = { method: 'GET', indicator: false } as const

/** The bound phone, as the back end shows it; empty when there is none. */
export const boundPhone = ({ visible = true } = {}) =>
  memberRequest('member_account/get_mobile_info', {}, {
    ...quiet,
    visible,
    read: (datas) => (isGiven(fieldsOf(datas).state) ? textOf(fieldsOf(datas).mobile) || '已绑定' : ''),
  })

/** Binds a phone to the member, or takes the bound one away. */
export const changePhone = (change: 'bind' | 'unbind', action: string, fields: FormFields) =>
  findOut(memberRequest(action, fields, unheard), async () => {
    const phone = await boundPhone({ visible: false })
    return phone.ok && Boolean(phone.datas) === (change === 'bind')
  })

export const hasPayPassword = () =>
  memberRequest('member_account/get_paypwd_info', {}, { ...quiet, read: (datas) => isGiven(fieldsOf(datas).state) })

type IdentityState = 'open' | 'waiting' | 'verified'
const identityStates = new Map<string, IdentityState>([
  ['1', 'waiting'],
  ['2', 'verified'],
])

/** How far the check of the member's identity card has come. */
export const identityState = () =>
  memberRequest('member_account/get_idcard_bind', {}, {
    ...quiet,
    read: (datas): IdentityState => identityStates.get(textOf(fieldsOf(datas).yes)) ?? 'open',
  })
