import { spawnSync } from 'node:child_process'
import { ensurePackages } from './packages.mjs'

// The static site for deployment, in dist/. The variables that configure it stand in .env.example.
ensurePackages()
process.exit(spawnSync('npx', ['--no-install', 'vite', 'build'], { stdio: 'inherit' }).status ?? 1)
