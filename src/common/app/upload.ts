import { upload, type FormFields } from '@/platform/http'
import { fieldsOf, textOf } from '../fields'
import { actionPath } from './actionPath'
import { exchange } from './exchange'
import { asFailure, readDatas, readReply, type Reply } from './reply'
import { buyerSession, sellerSession, type Session } from './session'
import { ApiUrl } from './settings'

/** What the back end tells of a stored file; each action answers some of it, the rest is empty. */
type UploadInfo = ReturnType<typeof readInfo>

export interface UploadOptions {
  url: string
  /** Name of the form field that carries the file. */
  name: string
  formData?: FormFields
  file: Blob
  /** True when a whole form is saved along with the file: the reply then names no stored file. */
  savesForm?: boolean
  onProgress?: (percent: number) => void
  /** False sends without the loading indicator and without a word about a lost connection. */
  visible?: boolean
  silent?: boolean
}

type UploadHelper = (options: UploadOptions) => Promise<Reply<UploadInfo>>

/** A picture or file has arrived only when the back end names what it stored. */
function checkStored(reply: Reply): Reply {
  const { err, file_name, name } = fieldsOf(reply.datas)
  const isStored = reply.ok && !err && Boolean(file_name || name)
  return isStored || reply.lost ? reply : asFailure(reply, reply.ok ? 'refused' : reply.outcome, '上传失败')
}

const readInfo = (datas: unknown) => {
  const { file_name, file_url, file_path, pic, name, thumb_name } = fieldsOf(datas)
  return {
    file_name: textOf(file_name),
    file_url: textOf(file_url),
    file_path: textOf(file_path),
    pic: textOf(pic),
    name: textOf(name),
    thumb_name: textOf(thumb_name),
  }
}

/** What was picked in this run, by the name under which it is stored: not every reply tells an address at which it can be seen. */
const picked = new Map<string, string>()
const mostPicked = 60

function keepPicked(name: string, file: Blob): void {
  picked.set(name, URL.createObjectURL(file))
  const [[oldest, address] = []] = picked
  if (picked.size <= mostPicked || !oldest) return
  picked.delete(oldest)
  URL.revokeObjectURL(address!)
}

/** Where a stored picture can be seen. */
export const pictureAddress = ({ name, url }: { name: string; url: string }): string => picked.get(name) ?? url

const uploadHelper =
  (session: Session): UploadHelper =>
  async ({ url, name, formData, file, savesForm, onProgress, visible = true, silent = !visible }: UploadOptions) => {
    let report = onProgress
    const send = (fields?: FormFields) => {
      const sending = upload({ url: ApiUrl + url, name, file, fields, onProgress: report })
      // A repeated upload would run the figures from the start again.
      report = undefined
      return sending
    }
    const reply = readReply(await exchange({ url, fields: formData, session, send, indicator: visible, silent }))
    const stored = readDatas(savesForm ? reply : checkStored(reply), readInfo)
    if (stored.ok && !savesForm) keepPicked(stored.datas.file_name || stored.datas.name, file)
    return stored
  }

export const upload_user = uploadHelper(buyerSession)
export const upload_seller = uploadHelper(sellerSession)

interface FileOptions extends Pick<UploadOptions, 'savesForm' | 'onProgress' | 'silent'> {
  /** Name of the form field that carries the file. */
  field?: string
  fields?: FormFields
}

const sending =
  (upload: UploadHelper, session: { key: () => string | undefined }) =>
  (action: string, file: Blob, { field = 'file', fields, ...manner }: FileOptions = {}) =>
    upload({ url: actionPath(action), name: field, formData: { key: session.key(), ...fields }, file, ...manner })

/** Uploads as requests are written: `memberUpload('sns_album/file_upload', picture)`. */
export const memberUpload = sending(upload_user, buyerSession)
export const sellerUpload = sending(upload_seller, sellerSession)
