/*
 * Makes and draws codes of four signs. makecodekey comes first, since makecode only draws what is
 * stored under its key.
 */
import { svg, type Controller } from '../frame/controller'

const letters = 'ACDEFHKMNPRTWXY3478'
const any = (below: number) => Math.floor(Math.random() * below)

/** The texts stand on the sandbox's page and in its state; the actions that check them compare without case. */
export default {
  makecodekey({ world }) {
    const codekey = crypto.randomUUID().slice(0, 8)
    world.captchas.set(codekey, Array.from({ length: 4 }, () => letters[any(letters.length)]).join(''))
    return { codekey }
  },
  makecode({ world, data }) {
    // An unknown key draws question marks and stores nothing. The signs stand 22 apart, at 12, 34,
    // 56 and 78.
    const signs = [...(world.captchas.get(data.k ?? '') ?? '????')].map(
      (sign, place) => `<text x="${12 + place * 22}" y="${26 + any(8)}" rotate="${any(40) - 20}">${sign}</text>`,
    )
    return svg(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 104 40" width="104" height="40">
      <rect width="104" height="40" fill="#eef5f1"/><path d="M0 ${any(40)}Q50 ${any(40)} 104 ${any(40)}" stroke="#2cb476" fill="none"/>
      <g font-family="Georgia, serif" font-size="24" font-weight="bold" fill="#12194c">${signs.join('')}</g></svg>`)
  },
} satisfies Controller
