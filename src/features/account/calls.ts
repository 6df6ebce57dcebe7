import { learn, memberRequest, quiet, unheard, type FormFields, type Manner } from '@/common/app'
import { deed } from '@/common/deed'
import { fieldsOf, isGiven, textOf } from '@/common/fields'

/** The bound phone, as the back end shows it; empty when there is none. */
export const boundPhone = (manner: Manner = {}) =>
  memberRequest('member_account/get_mobile_info', {}, {
    method: 'GET',
    ...manner,
    read: (datas) => (isGiven(fieldsOf(datas).state) ? textOf(fieldsOf(datas).mobile) || '已绑定' : ''),
  })

/** Binds this phone to the member, or without one takes the bound one away. */
export const changePhone = (phone: string | undefined, action: string, fields: FormFields) =>
  deed({
    send: () => memberRequest(action, fields, unheard),
    isThere: () =>
      learn(boundPhone(quiet), (now) => {
        if (!phone || !now) return !phone === !now
        // It is shown with stars in its middle.
        return /\d$/.test(now) ? now.endsWith(phone.slice(-4)) : undefined
      }),
    changes: 'account',
  })

export const hasPayPassword = (manner: Manner = {}) =>
  memberRequest('member_account/get_paypwd_info', {}, { method: 'GET', ...manner, read: (datas) => isGiven(fieldsOf(datas).state) })

type IdentityState = 'open' | 'waiting' | 'verified'
const identityStates = new Map<string, IdentityState>([
  ['1', 'waiting'],
  ['2', 'verified'],
])

/** How far the check of the member's identity card has come. */
export const identityState = (manner: Manner = {}) =>
  memberRequest('member_account/get_idcard_bind', {}, {
    method: 'GET',
    ...manner,
    read: (datas): IdentityState => identityStates.get(textOf(fieldsOf(datas).yes)) ?? 'open',
  })
