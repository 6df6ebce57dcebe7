import { upload, type FormFields } from '@/platform/http'
import { fieldsOf } from '../fields'
import { exchange } from './exchange'
import { readReply, type Reply } from './reply'
import { buyerSession, sellerSession, type Session } from './session'
import { ApiUrl } from './settings'

/** What the back end tells of a stored file; each action answers some of it. */
export interface UploadInfo {
  file_name: string
  file_url?: string
  file_path?: string
  pic?: string
  name?: string
  thumb_name?: string
}

export interface UploadOptions {
  url: string
  /** Name of the form field that carries the file. */
  name: string
  formData?: FormFields
  file: Blob
  /** True when a whole form is saved along with the file: the reply then names no stored file. */
  savesForm?: boolean
  onProgress?: (percent: number) => void
}

export type UploadHelper = <Data = UploadInfo>(options: UploadOptions) => Promise<Reply<Data>>

/** A picture or file has arrived only when the back end names what it stored. */
function readStored<Data>(reply: Reply<Data>): Reply<Data> {
  const { err, file_name, name } = fieldsOf(reply.datas)
  const isStored = reply.ok && !err && Boolean(file_name || name)
  return isStored || reply.lost ? reply : { ...reply, ok: false, error: '上传失败', lost: false }
}

const uploadHelper =
  (session: Session): UploadHelper =>
  async <Data>({ url, name, formData, file, savesForm, onProgress }: UploadOptions) => {
    let report = onProgress
    const send = (fields?: FormFields) => {
      const sending = upload({ url: ApiUrl + url, name, file, fields, onProgress: report })
      // A repeated upload would run the figures from the start again.
      report = undefined
      return sending
    }
    const reply = readReply<Data>(await exchange({ url, fields: formData, session, send }))
    return savesForm ? reply : readStored(reply)
  }

export const upload_user = uploadHelper(buyerSession)
export const upload_seller = uploadHelper(sellerSession)
