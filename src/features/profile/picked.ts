/** The photo on its way to the cropper. It never stands in an address, and is gone after a reload. */
let picked: File | undefined

export const keepPicked = (file: File): void => void (picked = file)

export function takePicked(): File | undefined {
  const file = picked
  picked = undefined
  return file
}
