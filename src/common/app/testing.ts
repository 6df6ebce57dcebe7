import { vi } from 'vitest'
import { configurePages, openStack } from '@/platform/pages/stack'
import { openOnly } from '@/platform/pages/testPage'
import { actionName } from './actionPath'

interface Sent {
  action: string
  fields: Record<string, string>
}

/** What the back end answers; undefined breaks the connection, a `Response` comes as it is. */
type Answers = (sent: Sent) => unknown

/** A back end for unit tests, behind fetch and XMLHttpRequest. Returns what it was sent. */
export function fakeBackEnd(answers: Answers): Sent[] {
  const log: Sent[] = []

  async function answer(url: string, body?: Iterable<[string, unknown]>): Promise<Response> {
    const query = new URL(url, 'http://shop.test').searchParams
    const sent = { action: actionName(url), fields: Object.fromEntries([...query, ...(body ?? [])]) as Record<string, string> }
    log.push(sent)
    const reply = await answers(sent)
    if (reply === undefined) throw new TypeError('Failed to fetch')
    return reply instanceof Response ? reply : new Response(typeof reply === 'string' ? reply : JSON.stringify(reply))
  }

  vi.stubGlobal('fetch', (url: string, { body }: { body?: URLSearchParams } = {}) => answer(url, body))
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      url = ''
      status = 200
      responseText = ''
      upload: { onprogress?: (event: object) => void } = {}
      onload?: () => void
      onerror?: () => void
      open(_method: string, url: string) {
        this.url = url
      }
      send(body: FormData) {
        this.upload.onprogress?.({ lengthComputable: true, loaded: 1, total: 2 })
        answer(this.url, body as unknown as Iterable<[string, unknown]>).then(
          async (reply) => {
            this.responseText = await reply.text()
            this.onload?.()
          },
          () => this.onerror?.(),
        )
      }
    },
  )
  return log
}

/** Opens a page of which the rest of the test knows nothing, with the login pages at hand. */
export function openSomePage(): void {
  const page = () => Promise.resolve({ default: {} })
  configurePages({
    pages: { 'pages/some': page, 'pages/web/login': page, 'pages/seller/login': page },
    tabs: [],
    privateQuery: {},
  })
  openOnly('/pages/some')
}

export const openPaths = (): string[] => openStack.map(({ path }) => path)
