import type { IncomingMessage, ServerResponse } from 'node:http'
import { runnerImport, type Plugin, type ViteDevServer } from 'vite'

type Handler = (request: IncomingMessage, response: ServerResponse, next: () => void) => void
interface Sandbox {
  handle: Handler
}

const entry = '/sandbox/index.ts'

/** Serves the sandbox back end beside the client: in development with its latest code, in a preview as it was at start. */
export const sandboxBackEnd = (): Plugin => ({
  name: 'sandbox-back-end',
  configureServer(server: ViteDevServer) {
    server.middlewares.use((request, response, next) => {
      server
        .ssrLoadModule(entry)
        .then((sandbox) => (sandbox as Sandbox).handle(request, response, next))
        .catch(next)
    })
  },
  async configurePreviewServer(server) {
    const { module } = await runnerImport<Sandbox>(entry, { configFile: false, resolve: server.config.resolve, root: server.config.root })
    server.middlewares.use(module.handle)
  },
})
