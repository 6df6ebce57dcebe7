import { execSync, spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/** The shell without a window needs half the processor time. */
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge']
const places = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
]

function runnable(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** The browser that the tests drive: the variable CHROMIUM, else one found on this machine. */
export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  return [...folders.flatMap((folder) => names.map((name) => join(folder, name))), ...places].find(runnable)
}

/** Installs Chromium where the system's package manager may, else says what is missing. */
export function ensureChromium() {
  const found = findChromium()
  if (found) return found
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium …')
    const options = { stdio: 'inherit', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }
    execSync('apt-get update -qq', options)
    const install = (browser) => spawnSync('apt-get', ['install', '-y', '-qq', browser, 'fonts-noto-cjk'], options).status === 0
    void (install('chromium-headless-shell') || install('chromium'))
    const installed = findChromium()
    if (installed) return installed
  }
  console.error('The tests need Chromium or Chrome. Install it (Debian: "sudo apt install chromium"), or name its program in the variable CHROMIUM.')
  process.exit(1)
}
