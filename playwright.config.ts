import { defineConfig } from '@playwright/test'
import { availableParallelism } from 'node:os'
import { findChromium } from './scripts/chromium.mjs'

const port = Number(process.env.ROADS_PORT) || 4190

export default defineConfig({
  testDir: 'tests/roads',
  fullyParallel: true,
  workers: Math.max(2, Math.floor(availableParallelism() * 0.75)),
  forbidOnly: Boolean(process.env.CI),
  reporter: [['list']],
  timeout: 45_000,
  expect: { timeout: 8_000 },
  use: {
    baseURL: `http://localhost:${port}`,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    // What only moves takes no time. `doubleTap` brings the motion back.
    contextOptions: { reducedMotion: 'reduce' },
    // The page at every step, its requests and its console. A film as well would cost half as much again as the test.
    trace: { mode: 'retain-on-failure', screenshots: false },
    launchOptions: {
      executablePath: findChromium(),
      args: ['--disable-quic', '--disable-background-networking', '--disable-component-update', '--disable-sync'],
    },
  },
  webServer: {
    command: `npx --no-install vite preview --mode sandbox --outDir dist-sandbox --port ${port} --strictPort`,
    url: `http://localhost:${port}/m/`,
    reuseExistingServer: false,
  },
})
