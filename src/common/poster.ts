import { toCanvas } from 'qrcode'
import { loadPicture } from '@/platform/pictures'

/** One thing on a poster; lengths are in px of the canvas. What it holds decides what is drawn: text, gradient, picture, code or border. */
interface PosterElement {
  left?: number
  top?: number
  /** Distance of the lower edge from the poster's; wins over `top`. */
  bottom?: number
  width?: number
  height?: number

  text?: string
  fontSize?: number
  /** From line to line; the font size when absent. */
  lineHeight?: number
  maxLines?: number
  color?: string
  bold?: boolean
  /** With "center" `left` is the middle, with "right" the right edge. */
  align?: 'left' | 'center' | 'right'

  /** Two colours, from corner to corner. */
  gradient?: [string, string]

  /** Address of a picture; one from another site must allow its use. */
  url?: string

  /** What a QR code says. */
  content?: string
  background?: string

  /** A band around the element's outside. */
  borderWidth?: number
  borderColor?: string
  borderRadius?: number
}

/** Breaks a text wherever its width is used up; what doesn't fit into the last line ends in "...". */
export function wrapText(text: string, width: number, maxLines: number, measure: (line: string) => number): string[] {
  const lines = ['']
  for (const sign of text) {
    const line = lines.at(-1)! + sign
    if (!lines.at(-1) || measure(line) <= width) {
      lines[lines.length - 1] = line
    } else if (lines.length < maxLines) {
      lines.push(sign.trimStart())
    } else {
      let kept = lines.pop()!
      while (kept && measure(`${kept}...`) > width) kept = kept.slice(0, -1)
      return [...lines, `${kept}...`]
    }
  }
  return lines
}

function drawText(context: CanvasRenderingContext2D, element: PosterElement, text: string): void {
  const { left = 0, top = 0, bottom, width = Infinity, fontSize = 28, lineHeight = fontSize, maxLines = Infinity } = element
  context.font = `${element.bold ? 'bold ' : ''}${fontSize}px 'PingFang SC', 'Microsoft YaHei', 'Noto Sans CJK SC', sans-serif`
  context.textAlign = element.align ?? 'left'
  context.fillStyle = element.color ?? '#000'
  const lines = wrapText(text, width, maxLines, (line) => context.measureText(line).width)
  const y = bottom === undefined ? top : context.canvas.height - bottom - lines.length * lineHeight
  lines.forEach((line, place) => context.fillText(line, left, y + fontSize + place * lineHeight))
}

/** Fills the frame and cuts off what stands over. */
function drawPicture(context: CanvasRenderingContext2D, picture: HTMLImageElement, x: number, y: number, width: number, height: number): void {
  const scale = Math.min(picture.naturalWidth / width, picture.naturalHeight / height)
  const [cutWidth, cutHeight] = [width * scale, height * scale]
  const [cutX, cutY] = [(picture.naturalWidth - cutWidth) / 2, (picture.naturalHeight - cutHeight) / 2]
  context.drawImage(picture, cutX, cutY, cutWidth, cutHeight, x, y, width, height)
}

async function drawElement(context: CanvasRenderingContext2D, element: PosterElement): Promise<void> {
  if (element.text) return drawText(context, element, element.text)
  const { left = 0, top = 0, bottom, width = 0, height = 0, borderWidth = 0 } = element
  const y = bottom === undefined ? top : context.canvas.height - bottom - height
  if (element.gradient) {
    const fill = context.createLinearGradient(left, y, left + width, y + height)
    element.gradient.forEach((color, place) => fill.addColorStop(place, color))
    context.fillStyle = fill
    context.fillRect(left, y, width, height)
  }
  if (element.url) {
    drawPicture(context, await loadPicture(element.url), left, y, width, height)
  }
  if (element.content) {
    const code = document.createElement('canvas')
    const color = { dark: element.color ?? '#000000', light: element.background ?? '#ffffff' }
    await toCanvas(code, element.content, { width: width * 2, margin: 1, color })
    context.drawImage(code, left, y, width, height)
  }
  if (borderWidth) {
    const radius = Math.min(element.borderRadius ?? 0, width / 2, height / 2)
    context.fillStyle = element.borderColor ?? '#000'
    context.beginPath()
    context.rect(left - borderWidth, y - borderWidth, width + 2 * borderWidth, height + 2 * borderWidth)
    const [right, end] = [left + width, y + height]
    context.moveTo(left + radius, y)
    context.arcTo(right, y, right, end, radius)
    context.arcTo(right, end, left, end, radius)
    context.arcTo(left, end, left, y, radius)
    context.arcTo(left, y, right, y, radius)
    context.closePath()
    context.fill('evenodd')
  }
}

/** Draws the elements one over the other and gives the poster as a data address. */
export async function drawPoster(size: { width: number; height: number; background: string }, elements: PosterElement[]): Promise<string> {
  const canvas = document.createElement('canvas')
  canvas.width = size.width
  canvas.height = size.height
  const context = canvas.getContext('2d')!
  context.fillStyle = size.background
  context.fillRect(0, 0, size.width, size.height)
  for (const element of elements) await drawElement(context, element)
  return canvas.toDataURL('image/jpeg', 0.92)
}
