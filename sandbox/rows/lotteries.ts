import type { Lottery } from '../records'

const svg = (width: number, height: number, body: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif" font-weight="700" text-anchor="middle">${body}</svg>`)}`

/** The wheel's axle, and how far its sectors reach. */
const [x, y, radius] = [350, 386, 290]

/** The sectors with their prizes: the first one on top, the others against the clock. */
export function dialPicture({ prizes }: Lottery): string {
  const width = 360 / prizes.length
  const half = (width * Math.PI) / 360
  const [side, top] = [Math.sin(half) * radius, Math.cos(half) * radius]
  const sectors = prizes.map(
    ({ level, text, points }, place) =>
      `<g transform="rotate(${-width * place} ${x} ${y})"><path fill="${points ? ['#fff3d6', '#ffe1e6'][place % 2] : '#ffffff'}" stroke="#f5b342" stroke-width="3" d="M${x} ${y}L${x - side} ${y - top}A${radius} ${radius} 0 0 1 ${x + side} ${y - top}z"/>` +
      `<text x="${x}" y="${y - 232}" font-size="30" fill="#b3261e">${text}</text><text x="${x}" y="${y - 196}" font-size="22" fill="#9d4e21">${level}</text></g>`,
  )
  return svg(700, 700, `<text x="${x}" y="46" font-size="40" fill="#d92e2e">幸运大转盘</text><circle cx="${x}" cy="${y}" r="312" fill="#e5423d"/>${sectors.join('')}`)
}

/** Its button is the axle, its tip shows the prize. */
export const pointerPicture = svg(
  210,
  315,
  '<path fill="#c62828" d="M102 30L138 130H66z"/><circle cx="102" cy="193" r="84" fill="#c62828"/><circle cx="102" cy="193" r="70" fill="#ffca3a"/><text x="102" y="208" font-size="42" fill="#8a1c1c">抽奖</text>',
)
