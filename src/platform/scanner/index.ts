import { showInFrontLater } from '../dialogs'

/** The text of the code that the user scans, from the camera or a picture; undefined when they go back. */
export const scanCode = (): Promise<string | undefined> =>
  showInFrontLater<string>(() => import('./ScannerView.vue'), { label: '扫一扫' })
