/*
 * Makes sure of packages and a browser, then runs the checks side by side and the browser tests
 * after them. Each step is a child process whose exit status becomes true or false. The exit code
 * is 0 when all of them succeed.
 */
import { spawn } from 'node:child_process'
import { ensureChromium } from './chromium.mjs'
import { ensurePackages } from './packages.mjs'

ensurePackages()
// Child processes inherit this variable, and `findChromium` prefers it to a search.
process.env.CHROMIUM = ensureChromium()

/** Ends with the step's success. Steps beside others keep their words until they have ended. */
function run([title, program, ...args], alone = false) {
  const started = Date.now()
  if (alone) console.log(`\n— ${title}`)
  const step = spawn('npx', ['--no-install', program, ...args], { stdio: alone ? 'inherit' : ['ignore', 'pipe', 'pipe'] })
  const words = []
  step.stdout?.on('data', (text) => words.push(text))
  step.stderr?.on('data', (text) => words.push(text))
  return new Promise((resolve) => {
    // `close` comes once the output streams have ended too, so `words` is complete. A failed step
    // resolves to false instead of rejecting, so `Promise.all` still waits for the others.
    step.on('close', (status) => {
      if (!alone) console.log(`\n— ${title}\n${Buffer.concat(words).toString().trimEnd()}`)
      console.log(`  ${status === 0 ? '' : 'Failed after '}${((Date.now() - started) / 1000).toFixed(1)} s`)
      resolve(status === 0)
    })
  })
}

const checks = await Promise.all([
  run(['Types', 'vue-tsc', '--noEmit']),
  run(['Lint', 'eslint', '.', '--max-warnings=0']),
  run(['Unit tests', 'vitest', 'run']),
  run(['Build for deployment', 'vite', 'build', '--logLevel=warn']),
  run(['Build for the roads', 'vite', 'build', '--mode=sandbox', '--logLevel=warn']),
])
const passed = checks.every(Boolean) && (await run(['Roads in the browser', 'playwright', 'test'], true))
process.exit(passed ? 0 : 1)
