/*
 * Draws a person's head and shoulders from fixed paths, with skin, hair and glasses left to
 * chance. Clothes and an optional helmet come from the caller. The waistcoat is a separate piece
 * in the same coordinates, so it must be put after the person and moved together with it.
 */
import { darker, lighter, line, oval, shape, type Sketch } from './sketch.ts'

const skins = ['#f6cfae', '#eebd97', '#f9d9bd'] as const
const hairs = ['#2a2327', '#3d2c28', '#54443c', '#8f8f92'] as const

/** Head and shoulders, 200 wide, with the chin at 0, 0; a man's or a woman's where the look says so. */
export function person(sketch: Sketch, dress: string, helmet?: string): string {
  const skin = skins[Math.floor(sketch.random() * 3)] ?? skins[0]
  const hair = hairs[Math.floor(sketch.random() * 4)] ?? hairs[0]
  // Drawn even if the look settles the matter, so the number of random calls stays the same and
  // the choice of glasses keeps its place in the sequence.
  const chance = sketch.random()
  // Any look other than 'woman' gives short hair.
  const long = sketch.look ? sketch.look === 'woman' : chance < 0.45
  const glasses = sketch.random() < 0.3
  const back = long ? shape(darker(hair, 0.15), 'M-50-60Q-54-118 0-118T50-60Q48 0 58 34H-58Q-48 0-50-60z') : ''
  const fringe = long
    ? shape(hair, 'M-46-44Q-56-112 0-114T46-44Q42-72 14-88-16-64-46-44z')
    : shape(hair, 'M-45-50Q-56-112 2-113 56-112 45-50 42-68 32-80 4-70-28-82-42-70-45-50z')
  const hat = helmet
    ? shape(helmet, 'M-50-70Q-50-126 0-128T50-70z') +
      shape(darker(helmet, 0.15), 'M-60-74Q0-90 60-74 64-64 54-64 0-76-54-64-64-64-60-74z') +
      shape(lighter(helmet, 0.4), 'M-8-128H8V-84H-8z')
    : ''
  // Painted from back to front: long hair goes behind the shoulders, the fringe over the face and
  // the helmet over the fringe. Glasses are left out under a helmet.
  return (
    back +
    shape(dress, 'M-104 130Q-108 40-52 24L-18 12H18L52 24Q108 40 104 130z') +
    shape(darker(skin, 0.14), 'M-17-14H17V18Q0 38-17 18z') +
    shape(lighter(dress, 0.5), 'M-18 11L0 34-24 44-32 18zM18 11L0 34 24 44 32 18z') +
    oval(skin, -43, -44, 8, 11) +
    oval(skin, 43, -44, 8, 11) +
    shape(skin, 'M-42-62Q-42-104 0-104T42-62Q44 4 0 6-44 4-42-62z') +
    fringe +
    hat +
    oval('#39302f', -16, -46, 3.6, 4.6) +
    oval('#39302f', 16, -46, 3.6, 4.6) +
    line(darker(hair, 0.1), 3, 'M-23-58q7-5 14-1M9-59q7-4 14 1') +
    line(darker(skin, 0.28), 2.4, 'M0-42q4 10-2 12') +
    shape('#c7594e', 'M-13-20Q0-15 13-20 8-7 0-7T-13-20z') +
    oval('#ef8f7a', -27, -29, 7, 4.5, 'opacity=".45"') +
    oval('#ef8f7a', 27, -29, 7, 4.5, 'opacity=".45"') +
    (glasses && !helmet
      ? line('#39424a', 2.6, 'M-28-46a12 12 0 1 0 24 0 12 12 0 1 0-24 0M4-46a12 12 0 1 0 24 0 12 12 0 1 0-24 0M-4-47h8')
      : '')
  )
}

/** A worker's reflective waistcoat over the shoulders of `person`. */
export const waistcoat = (colour: string): string =>
  shape(colour, 'M-60 27L-34 18-12 130H-78zM60 27L34 18 12 130H78z') +
  shape('#f4f2d6', 'M-69 84h47l2 13h-50zM69 84H22l-2 13h50z')
