import { actionPath, buyerName, buyerSession, mapReply, memberRequest, quiet, unheard, upload_user, type FormFields, type Manner, type Reply } from '@/common/app'
import { soon } from '@/common/soon'
import { areaFields } from '@/common/area'
import type { Payable } from '@/features/payment/kinds'
import { classFields } from '@/features/store-classes/classes'
import { readJoiningFee, readJoiningOptions, readJoiningState, type JoiningDraft, type JoiningFee } from './records'

export const joiningState = (manner: Manner = {}) =>
  memberRequest('join/store_joinstate', {}, { ...manner, read: readJoiningState })

/** For a role, or for a class of stores that was chosen from an earlier reply. */
export const joiningOptions = (id: string) => memberRequest('join/search_storeinfo', { id }, { read: readJoiningOptions })

/** `licence` is a photo of the business licence: companies send one. */
export function sendApplication(role: string, draft: JoiningDraft, licence?: File) {
  const fields: FormFields = {
    ...(draft.isCompany && { company_name: draft.company, business_licence_number: draft.licence }),
    contacts_name: draft.contacts,
    contacts_phone: draft.phone,
    company_address_detail: draft.address,
    // The seller signs in with it.
    seller_name: draft.phone,
    store_name: draft.store,
    store_jieshao: draft.about,
    sg_id: draft.gradeId,
    joinin_year: draft.yearId,
    service: draft.serviceIds.join(','),
    tag: draft.tagIds.join(','),
    ...areaFields(draft.area),
    sc_id: draft.storeClassId,
    jiaose_type: role,
    join_type: draft.isCompany ? 2 : 1,
    ...classFields(draft.picks),
  }
  const action = 'join/join_save'
  if (!draft.isCompany || !licence) return memberRequest(action, fields, unheard)
  return upload_user({ url: actionPath(action), name: 'file', formData: { key: buyerSession.key(), ...fields }, file: licence, savesForm: true, ...unheard })
}

/** Paid, or open already. */
const paidStates = [11, 40]

/** What joining costs, and whether it is known to have been paid. */
async function joiningFee(manner: Manner = { indicator: true }): Promise<Reply<JoiningFee>> {
  const asked = soon(joiningState(quiet))
  const record = await memberRequest('join_info/search_join_info', {}, { ...manner, read: readJoiningFee })
  const state = await asked
  if (state?.outcome === 'signedOut') return state
  const isPaid = state?.ok && paidStates.includes(state.datas.state ?? 0)
  return mapReply(record, (fee) => ({ ...fee, isPaid: Boolean(isPaid) }))
}

/** A member has one application at a time. */
export const joiningPayment = (): Payable<JoiningFee> => ({
  kind: 'joining',
  number: buyerName() ?? '',
  ask: joiningFee,
  fields: {},
  actions: { alipay: 'join_info/join_alipay', wxpay: 'join_info/join_weixinpay', code: 'join_info/join_mini_wx_pay3' },
  webPage: { action: 'join_info/pay_new' },
  words: { missingWay: '请选择支付方式' },
})
