import { reactive, ref, shallowRef } from 'vue'
import type { Reply } from '@/common/app'

/** A part of a page that has a request of its own, which says nothing by itself. */
export interface Section<Data> {
  /** Undefined until a good reply has come. */
  data?: Data
  state: 'loading' | 'ready' | 'failed'
  load: () => Promise<void>
}

export function useSection<Data>(ask: () => Promise<Reply<Data>>): Section<Data> {
  const data = shallowRef<Data>()
  const state = ref<Section<Data>['state']>('loading')
  async function load() {
    const reply = await ask()
    if (reply.ok) data.value = reply.datas
    state.value = reply.ok ? 'ready' : 'failed'
  }
  return reactive({ data, state, load }) as Section<Data>
}
