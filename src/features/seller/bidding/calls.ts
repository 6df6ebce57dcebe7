import { learn, quiet, quietList, sellerRequest, unheard, type FormFields, type ListManner } from '@/common/app'
import { deed } from '@/common/deed'
import { findRow, hasRow } from '@/common/allRows'
import { areaFields } from '@/common/area'
import type { StoredPicture } from '@/components/form/PictureField.vue'
import type { InstalmentNames } from '@/features/projects/records'
import { sharesOf } from './plan'
import { readBiddingRows, readBidRecord, readDemandToBidOn, type BidDraft, type BidRecord } from './records'

const centre = 'seller_store_tb_center'

/** `state` says what of: open demands (1), own bids (2), work under way (3), buyers to evaluate (4). */
export const biddingRows = (page: number, state: string, manner: ListManner = {}) =>
  sellerRequest(`${centre}/index`, { state_type: state }, { page, ...manner, read: readBiddingRows(state) })

/** The list keeps what has been reviewed: what isn't in it tells nothing. */
export async function isBuyerReviewed({ id }: InstalmentNames): Promise<boolean | undefined> {
  const isMeant = ({ names }: { names: InstalmentNames }) => names.id === id
  const row = await findRow((page) => biddingRows(page, '4', quietList), ({ won }) => won?.instalments.some(isMeant))
  return row ? !row.won!.instalments.find(isMeant)!.isToReview : undefined
}

export const demandToBidOn = (id: string) => sellerRequest(`${centre}/search_publish`, { id }, { read: readDemandToBidOn })

/** The store's bid on a demand. */
export const ownBid = (id: string) => sellerRequest(`${centre}/search_mytb`, { id }, { ...quiet, read: readBidRecord })

const bidFields = (id: string, draft: BidDraft): FormFields => ({
  day: draft.days,
  bao_price: draft.price,
  pay_type: draft.payType,
  payselect: draft.payType === '3' ? draft.instalments : undefined,
  ...Object.fromEntries(sharesOf(draft).map(({ share, field }) => [field, draft.shares[share]])),
  desc: draft.text,
  ...areaFields(draft.area),
  id,
})

export function placeBid(id: string, draft: BidDraft, pictures: StoredPicture[]) {
  const files = pictures.flatMap(({ name, url }, place) => [[`file[${place}][file_name]`, name], [`file[${place}][file_path]`, url]])
  return sellerRequest(`${centre}/mytb_save`, { ...bidFields(id, draft), ...Object.fromEntries(files) }, unheard)
}

/** A store has one bid on a demand, and both go by the same id. */
export const isBidThere = (id: string) => hasRow((page) => biddingRows(page, '2', quietList), (row) => row.id === id)

export const changeBid = (id: string, draft: BidDraft, { status }: BidRecord) => sellerRequest(`${centre}/mytb_edit`, { status, ...bidFields(id, draft) }, unheard)

/** Whether the bid is what was sent; the back end may write a number otherwise. */
export const isChanged = (id: string, draft: BidDraft) =>
  learn(ownBid(id), (bid) => {
    const now = bidFields(id, bid.draft)
    return Object.entries(bidFields(id, draft)).every(([name, value]) => now[name] === value || Number(now[name]) === Number(value))
  })

/** Where the pictures of a bid go: with a bid that is there already they are stored and deleted at once. */
export const bidPictures = {
  new: { upload: `${centre}/fileupload`, remove: (_: string, { name }: StoredPicture) => sellerRequest(`${centre}/deletefile`, { file_name: name }, quiet) },
  placed: {
    upload: `${centre}/editupload_file`,
    remove: (id: string, { name }: StoredPicture) =>
      deed({
        send: () => sellerRequest(`${centre}/file_delete`, { file_name: name, id }, quiet),
        isThere: () => learn(ownBid(id), ({ pictures }) => pictures.every((picture) => picture.name !== name)),
      }),
  },
}
