import { loadPicture } from './load'

const longestSide = 1600
const lightEnough = 300_000

/** The size that keeps the shape and lets neither side pass `longest`. */
export function fitInside(width: number, height: number, longest: number): { width: number; height: number } {
  const scale = Math.min(1, longest / Math.max(width, height))
  return { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) }
}

const baseName = (name: string) => name.replace(/\.[^.]*$/, '')

/** A picture light enough for a phone's network. Small ones and those that may move stay as they are. */
export async function shrinkPicture(file: File): Promise<File> {
  if (file.size <= lightEnough || /gif|svg/.test(file.type)) return file
  const address = URL.createObjectURL(file)
  try {
    const picture = await loadPicture(address)
    const { width, height } = fitInside(picture.naturalWidth, picture.naturalHeight, longestSide)
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    const brush = canvas.getContext('2d')!
    // JPEG knows no transparency; what shows through would turn black.
    brush.fillStyle = '#fff'
    brush.fillRect(0, 0, width, height)
    brush.drawImage(picture, 0, 0, width, height)
    const small = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))
    return small && small.size < file.size ? new File([small], `${baseName(file.name)}.jpg`, { type: 'image/jpeg' }) : file
  } catch {
    // A kind of picture that this browser can't read; the back end may.
    return file
  } finally {
    URL.revokeObjectURL(address)
  }
}
