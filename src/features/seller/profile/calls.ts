/*
 * Loads and saves the store's profile and removes its captioned pictures. Saving and removing each
 * have a counterpart that loads the profile again and compares, so that the outcome can be learnt
 * from what is stored and not only from the reply.
 */
import { learn, quiet, sellerRequest, sellerUpload, unheard, type FormFields, type Reply } from '@/common/app'
import { deed } from '@/common/deed'
import { fieldsOf } from '@/common/fields'
import { isStored } from '@/common/onTopOf'
import { byNumber } from '@/common/status'
import { readProfile, type ProfileDraft } from './records'

export const loadProfile = () => sellerRequest('seller_store/storeinfo', {}, { method: 'GET', ...quiet, read: readProfile })

/** A new logo is sent along with the form. */
export async function saveProfile(fields: FormFields, logo?: File): Promise<Reply> {
  const action = 'seller_store/store_edit'
  // Without a new logo the form goes out as a plain request.
  if (!logo) return sellerRequest(action, fields, unheard)
  const reply = await sellerUpload(action, logo, { field: 'store_avatar', fields, savesForm: true, silent: true })
  // The upload's answer lies in `body`, so its `datas` are lifted out before `byNumber` judges the
  // reply.
  return byNumber({ ...reply, datas: fieldsOf(reply.body).datas }, '保存失败，请稍后重试')
}

export const isProfileSaved = (draft: ProfileDraft) => learn(loadProfile(), (now) => isStored(now.draft, draft))

/** The two lists of pictures with captions. */
export const photoLists = {
  certificates: { upload: 'seller_store/gczizhi_upload', remove: 'seller_store/zizhi_delete' },
  team: { upload: 'seller_store/tuandui_upload', remove: 'seller_store/tuandui_delete' },
}
type PhotoList = keyof typeof photoLists

export const removePhoto = (list: PhotoList, name: string) =>
  deed({
    send: () => sellerRequest(photoLists[list].remove, { image_name: name }, unheard),
    // The removal counts as done once no picture of that name is left in the list.
    isThere: () => learn(loadProfile(), ({ draft }) => !draft[list].some((photo) => photo.name === name)),
  })
