import type { Kind } from '../pictures'

/**
 * The address of a drawn picture; each seed draws it a little differently. `look` is its main colour, as "#c66f48",
 * or the words on a sign.
 */
export const pictureAddress = (kind: Kind, seed: number, look = '') =>
  `/mo_bile/picture/${kind}/${seed}${look && `-${encodeURIComponent(look)}`}.svg`
export const videoAddress = (name: string) => `/mo_bile/video/${name}`
