import { buyerName } from '@/common/app'

/** The photo on its way to the cropper, and whose it is. It never stands in an address, and is gone after a reload. */
let picked: { file: File; owner?: string } | undefined

export const keepPicked = (file: File): void => void (picked = { file, owner: buyerName() })

export function takePicked(): File | undefined {
  const photo = picked
  picked = undefined
  return photo?.owner === buyerName() ? photo?.file : undefined
}
