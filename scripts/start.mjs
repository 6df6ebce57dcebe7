import { ensurePackages } from './packages.mjs'

// Brings up the client together with the sandbox back end. `--host` opens it to phones on the same network.
ensurePackages()
const { createServer } = await import('vite')
const server = await createServer({ server: { host: process.argv.includes('--host'), port: Number(process.env.PORT) || 5173 } })
await server.listen()
const { logins } = await server.ssrLoadModule('/sandbox/index.ts')

const [address] = server.resolvedUrls.local
console.log(`\n  Arbena       ${address}`)
for (const other of server.resolvedUrls.network) console.log(`  On a phone   ${other}`)
console.log(`  Sandbox      ${new URL('/mo_bile/sandbox/', address)}   (SMS codes, captchas, faults)\n`)
for (const { who, name, password } of logins ?? []) console.log(`  ${who}: ${name} / ${password}`)
console.log('\n  Ctrl+C ends it.\n')
