import { reactive, ref, shallowRef } from 'vue'
import { usePage, type Page } from '@/platform/pages'
import { sentToLogin, type Reply } from './app'

/** A part of a page that has a request of its own. On a member's page an ended session leads to the login page. */
export interface Section<Data> {
  /** Undefined until a good reply has come. */
  data?: Data
  state: 'loading' | 'ready' | 'failed'
  /** Why the back end refuses, in its words; asking again won't help. */
  refusal?: string
  load: () => Promise<void>
  /** The same for another member, who must not see what was here. */
  restart: () => Promise<void>
}

/** `page` is for who makes sections later than the page itself. */
export function useSection<Data>(ask: () => Promise<Reply<Data>>, page: Page = usePage()): Section<Data> {
  const data = shallowRef<Data>()
  const refusal = ref<string>()
  const state = ref<Section<Data>['state']>('loading')
  let last = 0
  async function load() {
    const mine = ++last
    const reply = await ask()
    // A later request knows better.
    if (mine !== last) return
    // A reply that tells nothing of what was asked for is none.
    const isGood = reply.ok && reply.datas !== undefined
    if (isGood) data.value = reply.datas
    else sentToLogin(page, reply)
    refusal.value = reply.outcome === 'refused' ? reply.error : undefined
    state.value = isGood ? 'ready' : 'failed'
  }
  function restart() {
    data.value = refusal.value = undefined
    state.value = 'loading'
    return load()
  }
  return reactive({ data, state, refusal, load, restart }) as Section<Data>
}
