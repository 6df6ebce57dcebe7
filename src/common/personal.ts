import { ref, shallowRef } from 'vue'
import { useSide, type Reply } from './app'
import { useLatest } from './latest'

/** For a home that guests see too: who is signed in, and what the back end tells of him. `load` belongs into each show. */
export function usePersonal<Data>(ask: () => Promise<Reply<Data>>) {
  const side = useSide()
  const latest = useLatest()
  /** Nothing for a guest. */
  const name = ref(side.session.user())
  const data = shallowRef<Data>()

  async function load(): Promise<void> {
    const now = side.session.user()
    if (now !== name.value) data.value = undefined
    name.value = now
    if (now === undefined) return
    const reply = await latest(ask())
    // Somebody else may be signed in by now, or nobody.
    if (!reply || side.session.user() !== now) return
    if (!reply.ok) side.showError(reply)
    else if (reply.datas) data.value = reply.datas
  }
  return { name, data, load }
}
