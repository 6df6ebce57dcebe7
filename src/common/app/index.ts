export { previewImages as tapPicView } from '@/platform/pictures/preview'
export { actionPath } from './actionPath'
export { getCartCount, getChatCount } from './counters'
export { showMemberError, showSellerError } from './errors'
export { askPresent, buyerName, requireMember, sentToLogin, useLoginPage, useMemberPage, useOtherBuyer, useSellerPage } from './gate'
export { asFailure, foundDone, foundOther, foundUndone, learn, lostText, mapReply, quiet, quietList, showError, unheard, type GoodReply, type Reply } from './reply'
export { guestRequest, memberRequest, sellerRequest, selleropt, zebopt, zebopt1, type FormFields, type ListManner, type Manner } from './request'
export { buyerSession, checkLogin, checksellerLogin, sameMember, sellerSession, type Session } from './session'
export * from './settings'
export { sides, useSide, type Side, type SideName } from './sides'
export { startApp } from './start'
export { setPid, setVideoID, store } from './store'
export { memberUpload, pictureAddress, sellerUpload, upload_seller, upload_user, type UploadOptions } from './upload'

/** True for an empty record, an empty list, or no value at all. */
export const isEmptyObject = (value: object | null | undefined): boolean => Object.keys(value ?? {}).length === 0
