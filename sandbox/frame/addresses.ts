import type { Kind } from '../pictures'

/** The address of a drawn picture; each seed draws it a little differently. */
export const pictureAddress = (kind: Kind, seed: number) => `/mo_bile/picture/${kind}/${seed}.svg`
export const videoAddress = (name: string) => `/mo_bile/video/${name}`
