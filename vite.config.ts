import vue from '@vitejs/plugin-vue'
import { fileURLToPath } from 'node:url'
import { loadEnv } from 'vite'
import { defineConfig } from 'vitest/config'
import { firstChunks } from './build/chunks.ts'
import { firstScreen } from './build/firstScreen.ts'
import { rpxAttributes, rpxStyles } from './build/rpx.ts'
import { sandboxBackEnd } from './build/sandbox.ts'
import about from './package.json' with { type: 'json' }

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig(({ mode, command }) => {
  // The sandbox back end and its stand-ins for a phone's apps serve development and tests; a deployed build holds none.
  const sandbox = command === 'serve' || mode === 'sandbox'
  const sellerPassword = !sandbox && loadEnv(mode, here('.')).VITE_SELLER_PASSWORD
  return {
    base: '/m/',
    plugins: [
      vue({ template: { compilerOptions: { nodeTransforms: [rpxAttributes] } } }),
      sandboxBackEnd(),
      firstScreen(),
    ],
    define: { __SANDBOX__: JSON.stringify(sandbox), __APP_VERSION__: JSON.stringify(about.version), __VUE_OPTIONS_API__: 'false' },
    resolve: { alias: { ...(sellerPassword && { '@/features/seller/sign-in/password': here(sellerPassword) }), '@': here('./src'), '@sandbox': here('./sandbox') } },
    css: { postcss: { plugins: [rpxStyles()] } },
    build: {
      outDir: sandbox ? 'dist-sandbox' : 'dist',
      // README names these too.
      target: ['chrome92', 'safari15.4'],
      assetsInlineLimit: 2048,
      rolldownOptions: { output: { codeSplitting: { groups: firstChunks(here('.').replace(/\/$/, '')) } } },
    },
    // All that pages import is made ready at the start; found later it would reload the page under one's hands.
    optimizeDeps: { entries: ['index.html', 'src/**/*.vue'] },
    server: { host: true, port: 5173 },
    test: { include: ['{src,sandbox,build,scripts}/**/*.test.ts'], environment: 'happy-dom', testTimeout: 30_000 },
  }
})
