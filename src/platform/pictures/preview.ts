import { showInFrontLater } from '../dialogs'

/** Shows pictures on the full screen, to be swiped and zoomed; ends when they are closed. */
export async function previewImages(images: string[], start = 0): Promise<void> {
  if (!images.length) return
  await showInFrontLater(() => import('./PicturePreview.vue'), { label: '图片预览', props: { images, start } })
}
