import type { Server as HttpServer, IncomingMessage, ServerResponse } from 'node:http'
import type { Socket } from 'socket.io'
import { runnerImport, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'

type Handler = (request: IncomingMessage, response: ServerResponse, next: () => void) => void
interface Sandbox {
  handle: Handler
  joinChat: (socket: Socket) => void
}

const entry = '/sandbox/index.ts'

/** The chat server stands on the port of the client. */
async function serveChat({ httpServer }: ViteDevServer | PreviewServer, sandbox: () => Promise<Sandbox>): Promise<void> {
  if (!httpServer) return
  const { Server } = await import('socket.io')
  // Other sockets on this port belong to vite.
  const server = new Server(httpServer as HttpServer, { serveClient: false, destroyUpgrade: false })
  // Before the client learns that it is connected: what it says first must not be missed.
  server.use((socket, next) => void sandbox().then(({ joinChat }) => joinChat(socket)).then(() => next(), next))
}

/** Serves the sandbox back end beside the client: in development with its latest code, in a preview as it was at start. */
export const sandboxBackEnd = (): Plugin => ({
  name: 'sandbox-back-end',
  async configureServer(server: ViteDevServer) {
    const sandbox = async () => (await server.ssrLoadModule(entry)) as Sandbox
    server.middlewares.use((request, response, next) => {
      sandbox().then(({ handle }) => handle(request, response, next)).catch(next)
    })
    await serveChat(server, sandbox)
  },
  async configurePreviewServer(server) {
    const { module } = await runnerImport<Sandbox>(entry, { configFile: false, resolve: server.config.resolve, root: server.config.root })
    server.middlewares.use(module.handle)
    await serveChat(server, () => Promise.resolve(module))
  },
})
