import { showInFrontLater } from '../dialogs'

export { pickPicture } from './pick'
export { savePicture } from './save'

/** The loaded picture: its `naturalWidth` and `naturalHeight`, and a source for canvas drawing. */
export async function loadPicture(address: string): Promise<HTMLImageElement> {
  const picture = new Image()
  // Without it a canvas that holds the picture could not be exported.
  if (/^(https?:)?\/\//.test(address)) picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  return picture
}

/** Shows pictures on the full screen, to be swiped and zoomed; ends when they are closed. */
export async function previewImages(images: string[], start = 0): Promise<void> {
  if (!images.length) return
  await showInFrontLater(() => import('./PicturePreview.vue'), { label: '图片预览', props: { images, start } })
}
