import { sameTurn } from '../pages'
import { showLoading, toast } from '../dialogs'
import { shrinkPicture } from './shrink'

let giveUp: (() => void) | undefined

function askForFile(): Promise<File | undefined> {
  // Browsers that don't report a cancelled choice leave the former question open.
  giveUp?.()
  return new Promise((resolve) => {
    const field = document.createElement('input')
    field.type = 'file'
    field.accept = 'image/*'
    field.hidden = true
    const end = () => {
      field.remove()
      giveUp = undefined
      resolve(field.files?.[0])
    }
    giveUp = end
    field.onchange = field.oncancel = end
    document.body.append(field)
    field.click()
  })
}

/**
 * A picture from the album or the camera (the phone asks which), scaled down and ready for uploads, repeated ones too.
 * Nothing when the user chose none.
 */
export async function pickPicture(): Promise<File | undefined> {
  const check = sameTurn()
  const chosen = await askForFile()
  if (!chosen) return undefined
  if (!chosen.type.startsWith('image/')) return void toast('请选择图片')
  const done = showLoading('处理图片...')
  try {
    const picture = await keep(await shrinkPicture(chosen))
    check()
    return picture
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
