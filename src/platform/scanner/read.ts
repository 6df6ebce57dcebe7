import { fitInside } from '../pictures/shrink'

/** Not every browser has it, and TypeScript does not know it yet. */
interface BarcodeDetector {
  detect(source: CanvasImageSource): Promise<{ rawValue: string }[]>
}
declare global {
  interface Window {
    BarcodeDetector?: new () => BarcodeDetector
  }
}

type Reader = (canvas: HTMLCanvasElement) => Promise<string | undefined>

async function ownReader(): Promise<Reader> {
  const { default: jsqr } = await import('jsqr')
  return async (canvas) => {
    const { data, width, height } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
    return jsqr(data, width, height)?.data || undefined
  }
}

/** The phone's own reader where it works, else ours. */
async function findReader(): Promise<Reader> {
  try {
    const detector = new window.BarcodeDetector!()
    await detector.detect(document.createElement('canvas'))
    return async (canvas) => (await detector.detect(canvas))[0]?.rawValue || undefined
  } catch {
    return ownReader()
  }
}

let reader: Promise<Reader> | undefined
const canvas = document.createElement('canvas')

/** The text of the code in a picture or in the present frame of a video. */
export async function readCode(source: ImageBitmap | HTMLVideoElement): Promise<string | undefined> {
  const [fullWidth, fullHeight] =
    source instanceof HTMLVideoElement ? [source.videoWidth, source.videoHeight] : [source.width, source.height]
  if (!fullWidth) return undefined
  reader ??= findReader()
  reader.catch(() => (reader = undefined))
  const read = await reader
  const { width, height } = fitInside(fullWidth, fullHeight, 1000)
  Object.assign(canvas, { width, height })
  canvas.getContext('2d', { willReadFrequently: true })!.drawImage(source, 0, 0, width, height)
  return read(canvas)
}
