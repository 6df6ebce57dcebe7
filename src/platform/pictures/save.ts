import { showInFrontLater } from '../dialogs'
import { system } from '../device'
import { nativeApp } from '../native'

const isInChat = /MicroMessenger|QQ\//.test(navigator.userAgent)

const dataUrlOf = (picture: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(picture)
  })

function download(picture: Blob, name: string): true {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(picture)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
  return true
}

async function letHoldToSave(address: string): Promise<false> {
  const props = { images: [address], start: 0, note: '长按图片，保存到手机' }
  await showInFrontLater(() => import('./PicturePreview.vue'), { label: '保存图片', props })
  return false
}

/**
 * Saves a picture, given by its address, on the phone and says whether that is done. Where only the user can save it,
 * the picture is shown with a hint, and the answer is false.
 */
export async function savePicture(address: string, name = 'arbena'): Promise<boolean> {
  try {
    const picture = await (await fetch(address)).blob()
    const save = nativeApp().savePicture
    if (save) return await save(await dataUrlOf(picture))
    if (isInChat) return await letHoldToSave(address)
    const file = new File([picture], `${name}.${picture.type.split('/')[1] ?? 'png'}`, { type: picture.type })
    if (system !== 'ios') return download(file, file.name)
    // A download on iOS ends among the files; its share sheet leads to the album.
    if (!navigator.canShare?.({ files: [file] })) return await letHoldToSave(address)
    await navigator.share({ files: [file] })
    return true
  } catch (error) {
    return error instanceof DOMException && error.name === 'AbortError' ? false : letHoldToSave(address)
  }
}
