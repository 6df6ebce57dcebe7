/**
 * Builds little pictures, mostly faces, out of SVG snippets and hands one out by name. The helpers
 * turn path data into markup strings, the constants hold ready parts on a shared 64 by 64 grid,
 * and the map joins those parts once, when the module loads. Parts are simply strung together, so
 * a later one paints over an earlier one. A lookup then just wraps the finished string in an svg
 * element.
 */
const line = (path: string, width = 3) => `<path d="${path}" fill="none" stroke="#5b3a10" stroke-width="${width}" stroke-linecap="round"/>`
const filled = (colour: string, path: string) => `<path fill="${colour}" d="${path}"/>`
const dot = (x: number, y: number, size = 3.2) => `<circle cx="${x}" cy="${y}" r="${size}" fill="#5b3a10"/>`

const yellow = '#ffd34d'
/**
 * The fill is opaque, so a head has to come before its eyes and mouth. With half the stroke it
 * reaches 29 from the centre, from 3 to 61 on the grid.
 */
const head = (colour = yellow) => `<circle cx="32" cy="32" r="28" fill="${colour}" stroke="#e0a21b" stroke-width="2"/>`

const eyes = dot(22, 27) + dot(42, 27)
const wideEyes = dot(22, 26, 5) + dot(42, 26, 5)
const happyEyes = line('M17 28q5-7 10 0M37 28q5-7 10 0')
const shutEyes = line('M17 27h10M37 27h10')
const crossEyes = line('M18 23l8 8m0-8l-8 8M38 23l8 8m0-8l-8 8')
const angryEyes = line('M16 20l11 5M48 20l-11 5') + dot(23, 30) + dot(41, 30)

const smile = line('M20 40q12 11 24 0')
const frown = line('M21 46q11-10 22 0')
/**
 * The white area and its outline use the same path; change both together.
 */
const grin = filled('#fff', 'M18 38h28q-3 14-14 14t-14-14z') + line('M18 38h28q-3 14-14 14t-14-14z', 2)
/**
 * Two half arcs make the oval, because an arc that ends where it starts draws nothing.
 */
const open = filled('#7a3b1d', 'M25 44a7 8 0 1 0 14 0 7 8 0 1 0-14 0z')
const flat = line('M23 44h18')
const tongue = line('M20 39h24') + filled('#ef6f7f', 'M29 39h12v8q-6 8-12 0z')
const blush = filled('#ff9c8a', 'M10 37a5 3 0 1 0 10 0 5 3 0 1 0-10 0zM44 37a5 3 0 1 0 10 0 5 3 0 1 0-10 0z')
/**
 * The given point is the upper tip; the drop hangs 13 below it.
 */
const drop = (x: number, y: number) => filled('#4fb3f0', `M${x} ${y}q7 9 0 13-7-4 0-13z`)
/**
 * Here the given point is the lower tip, and the heart rises from it.
 */
const heart = (x: number, y: number) => filled('#f0375a', `M${x} ${y}q-9-8-5-12t5 2q1-6 5-2t-5 12z`)
/**
 * Bare path data, not markup: 'victory' appends it to the outline of the fingers so that both
 * share one fill.
 */
const hand = 'M14 34q0-7 6-7h24q6 0 6 7v12q0 10-10 10H26q-12 0-12-10z'

const faces = new Map<string, string>([
  ['smile', head() + eyes + smile],
  ['sad', head() + eyes + frown],
  ['biggrin', head() + eyes + grin],
  ['cry', head() + shutEyes + frown + drop(20, 31) + drop(44, 31)],
  ['huffy', head('#ff9d5c') + angryEyes + frown],
  ['shocked', head() + wideEyes + open],
  ['tongue', head() + eyes + tongue],
  ['shy', head() + happyEyes + blush + line('M26 42q6 5 12 0')],
  ['titter', head() + happyEyes + blush + line('M27 44h10')],
  ['sweat', head() + eyes + flat + drop(50, 10)],
  ['mad', head('#f97b5f') + angryEyes + grin],
  ['lol', head() + line('M16 22l11 4M48 22l-11 4') + line('M22 42q14 8 22-4')],
  ['loveliness', head() + wideEyes + blush + smile],
  ['funk', head('#b9d4f2') + wideEyes + line('M20 45l4-4 4 4 4-4 4 4 4-4 4 4')],
  ['curse', head('#ff9d5c') + angryEyes + open],
  ['dizzy', head() + crossEyes + open],
  ['shutup', head() + eyes + line('M20 44h24M24 40v8M32 40v8M40 40v8')],
  ['sleepy', head() + shutEyes + open + `<text x="44" y="18" font-size="18" font-weight="700" fill="#4a7bd0">Z</text>`],
  ['hug', head() + happyEyes + smile + filled(yellow, 'M4 44q12-4 18 8l-6 8Q4 56 4 44zM60 44q-12-4-18 8l6 8q12-4 12-16z') + line('M6 44q12-2 16 8M58 44q-12-2-16 8', 2)],
  ['victory', filled(yellow, `M18 6q5-3 7 2l6 20h4l6-20q3-5 8-2 3 2 2 6l-6 20H20L14 12q0-4 4-6z${hand}`) + line('M20 36h24M26 36v8M36 36v8', 2)],
  ['sun', filled('#ffb020', 'M32 0l6 12 12-6-2 13 14 1-9 12 9 12-14 1 2 13-12-6-6 12-6-12-12 6 2-13-14-1 9-12-9-12 14-1-2-13 12 6z') + `<circle cx="32" cy="32" r="17" fill="${yellow}"/>` + dot(26, 30, 2.4) + dot(38, 30, 2.4) + line('M25 37q7 6 14 0', 2.4)],
  ['moon', filled('#ffd34d', 'M42 4a29 29 0 1 0 18 38A24 24 0 0 1 42 4z') + line('M20 30q4-4 8 0M20 42q6 5 12 1', 2.4)],
  ['kiss', head() + line('M17 28q5-7 10 0') + dot(42, 27) + line('M30 38q7 2 1 5 7 2 0 5') + heart(52, 52)],
  ['handshake', filled('#4a7bd0', 'M0 22l12-6 8 22-12 8zM64 22l-12-6-8 22 12 8z') + filled(yellow, 'M14 20l16-2 18 2 4 18-16 14q-4 3-8 0L12 38z') + line('M30 19l-8 9q4 5 10 0l14 12M36 48l-6-6M41 44l-7-7', 2.4)],
])

/** The pictures that stand for ":smile:" and its like; nothing for a name that is none. */
export function smiley(name: string): string | undefined {
  // Names are matched exactly, without colons. As this is a Map, a word such as 'constructor'
  // finds nothing, where a plain object would return an inherited member.
  const face = faces.get(name)
  return face && `<svg xmlns="http://www.w3.org/2000/svg" width="56" height="56" viewBox="0 0 64 64">${face}</svg>`
}
