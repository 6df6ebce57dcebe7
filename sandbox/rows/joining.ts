/*
 * Follows an application from waiting to the open store. joiningSteps offers the platform's
 * decisions for the present state; taking one changes the application, and the next call then
 * offers the steps of the new state. With a fee the path is waiting, approved, paid, open, where
 * payJoining makes the move to paid; without one the store can open straight from approved.
 * joiningState and applicationRecord only read.
 */
import { storeGrades } from '../data/joining'
import { store } from '../data/stores'
import { nextId, rowOf } from '../frame/lookup'
import type { Application, Member, SellerStep } from '../records'
import type { World } from '../world'
import { yuan } from './amounts'
import { roleNames, storeClasses } from './stores'

/** The numbers by which the client knows them. */
const states: Record<Application['state'], number> = { waiting: 10, paid: 11, approved: 20, refused: 30, paymentRefused: 31, open: 40 }

export const applicationOf = (world: World, member: Member) => world.applications.find(({ memberId }) => memberId === member.id)

export function joiningState(world: World, member: Member) {
  const application = applicationOf(world, member)
  const isSeller = world.sellers.some(({ memberId }) => memberId === member.id)
  const isKnown = world.profiles.some(({ memberId, trueName }) => memberId === member.id && trueName)
  // The application comes first, then an existing seller, who counts as open with 40. Somebody
  // with neither gets 1 if a profile holds his true name, and 0 otherwise.
  return {
    state: application ? states[application.state] : isSeller ? states.open : Number(isKnown),
    is_shoufei: application?.fee ? 2 : 1,
  }
}

/** The application as the page of its fee shows it. */
export function applicationRecord({ form, fee, role }: Application) {
  return {
    is_state: Number(form.join_type === '2'),
    company_name: form.company_name ?? '',
    area_info: form.area_info,
    address_detail: form.company_address_detail,
    contacts: form.contacts_name,
    phone: form.contacts_phone,
    licence_number: form.business_licence_number ?? '',
    seller_user: form.seller_name,
    store_name: form.store_name,
    store_grade: rowOf(storeGrades, form.sg_id).name,
    join_time: `${form.joinin_year}年`,
    store_class: storeClasses.find(({ sc_id }) => sc_id === Number(form.sc_id))?.sc_name ?? roleNames[role],
    price: `${yuan(fee)}元`,
  }
}

export function payJoining(application: Application): void {
  // In another state the call does nothing, so a second payment changes nothing and a waiting
  // application can't skip approval.
  if (application.state === 'approved') application.state = 'paid'
}

function openStore(world: World, application: Application): void {
  const { form, role, memberId } = application
  const id = nextId(world.stores)
  // The fields of `store` come first so that those of the form override them. `service` and `tag`
  // must be filled in: "3,7" becomes [3, 7], while a missing one throws before the store is
  // pushed.
  world.stores.push({
    ...store(id, form.store_name!, role, memberId),
    description: form.store_jieshao ?? '',
    areaId: Number(form.area_id),
    address: form.company_address_detail ?? '',
    phone: form.contacts_phone!,
    serviceIds: form.service!.split(',').map(Number),
    tagIds: form.tag!.split(',').map(Number),
    productClasses: (form.store_class_name ?? '').split('|').filter(Boolean),
  })
  world.sellers.push({ id: nextId(world.sellers), name: form.seller_name!, memberId, storeId: id })
  application.state = 'open'
}

/** What the platform decides about applications, for the tester's desk. */
export const joiningSteps = (world: World): SellerStep[] =>
  world.applications.flatMap((one) => {
    // The text is part of the id, so two steps of one application must not share a text.
    const step = (text: string, take: () => void): SellerStep => ({ id: `joining-${one.id}-${text}`, about: `入驻 ${one.form.store_name}`, text, take })
    const become = (text: string, state: Application['state']) => step(text, () => void (one.state = state))
    const open = step('开通店铺', () => openStore(world, one))
    switch (one.state) {
      case 'waiting':
        return [become('通过审核', 'approved'), become('不通过', 'refused')]
      case 'approved':
        // With a fee there is nothing to decide until payJoining has set the state to paid.
        return one.fee ? [] : [open]
      case 'paid':
        return [open, become('付款有误', 'paymentRefused')]
      case 'paymentRefused':
        return [become('可重新付款', 'approved')]
      case 'refused':
        // Without the application, joiningState answers as for a member who has none, and he can
        // start anew.
        return [step('可重新申请', () => void world.applications.splice(world.applications.indexOf(one), 1))]
      default:
        return []
    }
  })
