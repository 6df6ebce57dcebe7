import { buyerName } from '@/common/app'
import { readStorage, writeStorage } from '@/platform/storage'

/**
 * The back end credits a purchase to the micro-shop through which its buyer looked at the goods last. What this phone knows
 * of that: each one's `fid`, by goods id.
 */
type Looks = Record<number, number>
const placeOf = (member = buyerName()) => `shop goods ${member ?? ''}`
const looksOf = (place: string): Looks => readStorage<Looks>(place) ?? {}

export function keepLook(goodsId: number, fid: number): void {
  const { [goodsId]: before = 0, ...others } = looksOf(placeOf())
  if (before !== fid) writeStorage(placeOf(), fid ? { ...others, [goodsId]: fid } : others)
}

/** Nothing for who looked at it elsewhere. */
export const lastFid = (goodsId: number): number | undefined => looksOf(placeOf())[goodsId]
export const guestsFid = (goodsId: number): number | undefined => looksOf(placeOf(''))[goodsId]
