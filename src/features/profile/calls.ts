import { memberRequest, memberUpload, type FormFields } from '@/common/app'
import { readProfile } from './records'

export const loadProfile = () => memberRequest('member_account/member_setting', {}, { method: 'GET', read: readProfile })

export const saveProfile = (fields: FormFields) => memberRequest('member_account/member_setting_sub', fields, { indicator: true })

/** Keeps a picture for a later request, which names it by its `file_name`. */
export const uploadPicture = (file: File, onProgress?: (percent: number) => void) =>
  memberUpload('member_account/ajax_upload_image', file, { field: 'data', onProgress })

/** The picture travels inside the form, as a data address. */
export const saveAvatar = (img: string) => memberRequest('member_account/ajax_member_image', { img }, { indicator: true })
