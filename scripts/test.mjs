import { spawnSync } from 'node:child_process'
import { ensureChromium } from './chromium.mjs'
import { ensurePackages } from './packages.mjs'

ensurePackages()
process.env.CHROMIUM = ensureChromium()

const steps = [
  ['Types', 'vue-tsc', '--noEmit'],
  ['Lint', 'eslint', '.', '--max-warnings=0'],
  ['Unit tests', 'vitest', 'run'],
  ['Build for deployment', 'vite', 'build', '--logLevel=warn'],
  ['Build for the roads', 'vite', 'build', '--mode=sandbox', '--logLevel=warn'],
  ['Roads in the browser', 'playwright', 'test'],
]

for (const [title, program, ...args] of steps) {
  console.log(`\n— ${title}`)
  const started = Date.now()
  const { status } = spawnSync('npx', ['--no-install', program, ...args], { stdio: 'inherit' })
  if (status !== 0) {
    console.error(`\n${title}: failed`)
    process.exit(status ?? 1)
  }
  console.log(`  ${((Date.now() - started) / 1000).toFixed(1)} s`)
}
