import { readFileSync } from 'node:fs'
import { build, type Plugin, type ResolvedConfig, type Rolldown } from 'vite'

/** These come without the list of all others. */
const firstPages = ['pages/index', 'pages/main/item']

type Bundle = Rolldown.OutputBundle

/** The files that a module's chunk needs at once, itself included. */
function filesOf(bundle: Bundle, module: string): Set<string> {
  const files = new Set<string>()
  const add = (name: string) => {
    const chunk = bundle[name]
    if (chunk?.type !== 'chunk' || files.has(name)) return
    files.add(name)
    const { viteMetadata } = chunk as typeof chunk & { viteMetadata?: { importedCss: Set<string> } }
    viteMetadata?.importedCss.forEach((file) => files.add(file))
    chunk.imports.forEach(add)
  }
  const own = Object.values(bundle).find((one) => one.type === 'chunk' && one.facadeModuleId?.endsWith(module))
  if (!own) throw new Error(`No chunk begins with ${module}`)
  add(own.fileName)
  return files
}

/** Puts `src/early.ts` into the HTML, with the names of the files that the first page will need. */
export const firstScreen = (): Plugin => {
  let config: ResolvedConfig
  return {
    name: 'first-screen',
    apply: 'build',
    configResolved(resolved) {
      config = resolved
    },
    transformIndexHtml: {
      order: 'post',
      async handler(html, { bundle }) {
        if (!bundle) return
        const { root, mode, base } = config
        const app = filesOf(bundle, 'index.html')
        const beyondApp = (module: string) => [...filesOf(bundle, module)].filter((file) => !app.has(file))
        const others = beyondApp('src/otherPages.ts')
        // Whatever page it asks something for.
        const pages = [...readFileSync(`${root}/src/early.ts`, 'utf8').matchAll(/^ {2}'(pages\/.+)':/gm)].map(([, path]) => path!)
        const filesFor = (page: string) => [...new Set([...(firstPages.includes(page) ? [] : others), ...beyondApp(`src/${page}.vue`)])]
        const files = { ...Object.fromEntries(pages.map((page) => [page, filesFor(page)])), others }
        const made = await build({
          configFile: false,
          root,
          mode,
          base,
          logLevel: 'warn',
          publicDir: false,
          resolve: { alias: { '@': `${root}/src` } },
          define: { ...config.define, FIRST_FILES: JSON.stringify(files) },
          build: { write: false, target: config.build.target, lib: { entry: `${root}/src/early.ts`, formats: ['iife'], name: 'early' } },
        })
        const [early] = made as Rolldown.RolldownOutput[]
        // In the head the app's styles would hold back the launch picture, which has its own.
        const styles = /\s*<link rel="stylesheet"[^>]*>/g
        return html
          .replace('<!-- early -->', () => `<script>${early!.output[0].code.trim()}</script>`)
          .replace(styles, '')
          .replace('  </body>', () => `  ${(html.match(styles) ?? []).join('').trim()}\n  </body>`)
      },
    },
  }
}
