import { nativeApp } from './native'

const agent = navigator.userAgent
// An iPad calls itself a Mac, but no Mac has a touch screen.
const isApple = /iPhone|iPad|iPod/.test(agent) || (agent.includes('Macintosh') && navigator.maxTouchPoints > 1)

export const system: 'android' | 'ios' | 'other' = isApple ? 'ios' : /Android/i.test(agent) ? 'android' : 'other'

export const appVersion: string = __APP_VERSION__

/** Both are empty in a browser, which has no push service of ours. */
export const pushClient = (): { clientId: string; token: string } => nativeApp().push ?? { clientId: '', token: '' }

/** Only an app on the full screen may hold its orientation; everybody else refuses. */
export async function lockPortrait(): Promise<void> {
  try {
    await (screen.orientation as ScreenOrientation & { lock: (orientation: string) => Promise<void> }).lock('portrait')
  } catch {
    // The page works either way.
  }
}
