import { foundDone, learn, mapReply, memberRequest, quiet, quietList, unheard, type ListManner, type Manner, type Reply, type Side } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { deed } from '@/common/deed'
import { fieldsOf, isGiven, textOf } from '@/common/fields'
import { isStored } from '@/common/onTopOf'
import { findRow, hasRow } from '@/common/allRows'
import { areaFields } from '@/common/area'
import type { StoredPicture } from '@/components/form/PictureField.vue'
import { notice } from '@/platform/dialogs'
import { readBidGroups, readFinishedWork, readInstalmentInfo, readProjectRecord, readProjectRows, type Bid, type Instalment, type InstalmentNames, type ProjectDraft, type Task } from './records'

/** One action answers all lists of the project area; its `state_type` says which. */
const listAction = 'publish_order/publishorder_list'

export const projectRows = (page: number, state: string, manner: ListManner = {}) =>
  memberRequest(listAction, { state_type: state }, { page, ...manner, read: readProjectRows(state) })

export const receivedBids = (page: number, manner: ListManner = {}) =>
  memberRequest(listAction, { state_type: 2 }, { page, ...manner, read: readBidGroups })

const banners = { buyer: { action: listAction, state_type: 4 }, seller: { action: 'seller_store_tb_center/index', state_type: 5 } }

export function projectBanner({ name, request }: Side) {
  const { action, state_type } = banners[name]
  return request(action, { state_type }, { silent: true, read: (datas) => textOf(fieldsOf(datas).advpic) })
}

const hasTask = (state: string, isLike: (task: Task) => unknown) =>
  hasRow(
    (page) => projectRows(page, state, quietList),
    ({ task }) => task && isLike(task),
  )

/** Whether this is what the buyer does next with an instalment; nothing while that can't be told. */
const isNext = (step: 'accept' | 'review', id: string) =>
  hasTask({ accept: '20', review: '40' }[step], ({ instalments }) => instalments.some(({ names, next }) => names.id === id && next === step))

/** Most refusals mean that the project has moved on since it was drawn. */
function sayWhy({ error }: Reply) {
  recordChanged('projects')
  return notice(error)
}

/** The buyer's steps with a project, as `useDeed` takes them. */
export const acceptance = {
  perTap: true,
  name: ({ names }: Instalment) => `acceptance of instalment ${names.id}`,
  what: '验收',
  send: ({ names }: Instalment) => memberRequest('publish_order/order_confirmoktask', { order_id: names.id }, unheard),
  async isThere(_: unknown, { names }: Instalment) {
    const isWaiting = await isNext('accept', names.id)
    // What has been accepted waits for its review; where it is anywhere else nobody knows why.
    return isWaiting === false ? (await isNext('review', names.id)) || undefined : isWaiting && false
  },
  failed: sayWhy,
  changes: 'projects',
  stays: true,
}

/** The bid, and whether its store has been chosen already for a project of that name; nothing while that can't be told. */
async function lookAtBid({ id, store }: Bid): Promise<{ canBeChosen: boolean; hasWork: boolean } | undefined> {
  const group = await findRow((page) => receivedBids(page, quietList), ({ bids }) => bids.some((bid) => bid.id === id))
  if (!group) return undefined
  const hasWork = await hasTask('10', (one) => one.name === group.name && one.store === store)
  if (hasWork === undefined) return undefined
  return { canBeChosen: group.bids.some((bid) => bid.id === id && bid.canBeChosen), hasWork }
}

export const bidChoice = {
  perTap: true,
  name: ({ id }: Bid) => `choice of bid ${id}`,
  what: '中标',
  send: ({ id }: Bid) => memberRequest('publish_order/myselecttb', { id }, unheard),
  async mark(bid: Bid) {
    const before = await lookAtBid(bid)
    return mapReply(foundDone, () => before?.hasWork ?? true)
  },
  async isThere(hadWork: boolean, bid: Bid) {
    const now = await lookAtBid(bid)
    if (!now) return undefined
    // Another bid may have won: this store then has nothing new to be paid for. What had work before proves nothing by it.
    return now.hasWork ? !hadWork || undefined : now.canBeChosen ? false : undefined
  },
  failed: sayWhy,
  changes: 'projects',
  stays: true,
}

export const loadProject = (id: string) => memberRequest('publish_order/searchfabuinfo', { id }, { ...quiet, read: readProjectRecord })

export const removeAttachment = (id: string, file_name: string) =>
  deed({
    send: () => memberRequest('publish_order/delete_file', { id, file_name }, unheard),
    isThere: () => learn(loadProject(id), ({ attachments }) => attachments.every(({ file }) => file !== file_name)),
  })

export const saveProject = (id: string, type: string, draft: ProjectDraft) =>
  memberRequest(
    'publish_order/updatefabuproject',
    {
      name: draft.name,
      type,
      contacts: draft.contacts,
      phone: draft.phone,
      address: draft.address,
      demand: draft.demand,
      ...areaFields(draft.area),
      end_time_date: draft.endDate,
      end_time_hour: draft.endHour,
      id,
    },
    unheard,
  )

export const isProjectSaved = (id: string, draft: ProjectDraft) =>
  learn(loadProject(id), (now) => isStored(now.draft, draft))

export const instalmentInfo = (names: InstalmentNames, manner?: Manner) =>
  memberRequest('publish_member_orderpayment/publish_orderinfo', { ...names }, { ...manner, read: readInstalmentInfo })

export interface ProjectReview {
  text: string
  attitude: number
  quality: number
  speed: number
  isAnonymous: boolean
  pictures: StoredPicture[]
}

/** Buyer and store evaluate each other in the same way, through controllers of their own. */
export const reviewing = {
  buyer: { work: 'publish_ordercomments/publish_ordercomment', publish: 'publish_ordercomments/publish_addcomment', upload: 'publish_ordercomments/image_upload', remove: 'publish_ordercomments/image_delete' },
  seller: {
    work: 'publish_sellerordercomments/publish_sellerordercomment',
    publish: 'publish_sellerordercomments/publish_addsellercomment',
    upload: 'publish_sellerordercomments/image_upload',
    remove: 'publish_sellerordercomments/image_delete',
  },
}

/** What is to be evaluated. */
export const finishedWork = ({ name, request }: Side, names: InstalmentNames) =>
  request(reviewing[name].work, { ...names }, { read: readFinishedWork })

export const dropReviewPicture = (side: Side, { name, url }: StoredPicture) =>
  side.request(reviewing[side.name].remove, { image_name: name, file_path: url }, quiet)

/** Nobody else reviews it. */
export async function isReviewed({ id }: InstalmentNames): Promise<boolean | undefined> {
  const isWaiting = await isNext('review', id)
  return isWaiting === undefined ? undefined : !isWaiting
}

export function publishReview({ name, request }: Side, names: InstalmentNames, review: ProjectReview) {
  const fields = {
    ...names,
    content: review.text,
    taidu: review.attitude,
    zhiliang: review.quality,
    sudu: review.speed,
    is_anonymous: review.isAnonymous ? 1 : 0,
    ...Object.fromEntries(review.pictures.map((picture, place) => [`pic[${place}]`, picture.name])),
  }
  const read = (datas: unknown) => {
    if (!isGiven(fieldsOf(datas).ok)) throw new Error('The reply does not say that the review is there.')
  }
  return request(reviewing[name].publish, fields, { ...unheard, read })
}
