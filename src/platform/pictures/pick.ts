import { showLoading, toast } from '../dialogs'
import { shrinkPicture } from './shrink'

interface PickOptions {
  count?: number
  /** Kinds of files, as a file field's `accept` names them. */
  accept?: string
}

let giveUp: (() => void) | undefined

function askForFiles({ count = 1, accept = '' }: PickOptions, camera = false): Promise<File[]> {
  // Browsers that don't report a cancelled choice leave the former question open.
  giveUp?.()
  return new Promise((resolve) => {
    const field = document.createElement('input')
    field.type = 'file'
    field.accept = accept
    field.multiple = count > 1
    field.hidden = true
    if (camera) field.capture = 'environment'
    const end = () => {
      field.remove()
      giveUp = undefined
      resolve([...(field.files ?? [])])
    }
    giveUp = end
    field.onchange = field.oncancel = end
    document.body.append(field)
    field.click()
  })
}

function limited(files: File[], count: number, unit: string): File[] {
  if (files.length > count) toast(`最多选择${count}${unit}`)
  return files.slice(0, count)
}

/** Any files. Empty when the user chose none. */
export const pickFiles = async (options: PickOptions = {}): Promise<File[]> =>
  limited(await askForFiles(options), options.count ?? 1, '个文件')

/**
 * Pictures from the album or the camera (the phone asks which), scaled down and ready for uploads, repeated ones too.
 * Empty when the user chose none.
 */
export async function pickPictures({
  count = 1,
  accept = 'image/*',
  camera = false,
}: PickOptions & {
  /** Goes straight to the camera. */
  camera?: boolean
} = {}): Promise<File[]> {
  const chosen = await askForFiles({ count, accept }, camera)
  const pictures = chosen.filter((file) => file.type.startsWith('image/'))
  if (pictures.length < chosen.length) toast('请选择图片')
  const done = showLoading('处理图片...')
  try {
    const ready: File[] = []
    // One after the other: a phone has no room for nine large pictures at once.
    for (const picture of limited(pictures, count, '张图片')) ready.push(await keep(await shrinkPicture(picture)))
    return ready
  } finally {
    done()
  }
}

/** A copy that stays readable when the phone tidies its album. */
async function keep(file: File): Promise<File> {
  try {
    return new File([await file.arrayBuffer()], file.name, { type: file.type })
  } catch {
    return file
  }
}
