import { ref, type Ref } from 'vue'

/** One at a time: while the action runs, further taps do nothing. It ends however the action ends. */
export function useAction<Inputs extends unknown[], Result>(
  action: (...inputs: Inputs) => Promise<Result>,
): { run: (...inputs: Inputs) => Promise<Result | undefined>; busy: Readonly<Ref<boolean>> } {
  const busy = ref(false)
  async function run(...inputs: Inputs): Promise<Result | undefined> {
    if (busy.value) return undefined
    busy.value = true
    try {
      return await action(...inputs)
    } finally {
      busy.value = false
    }
  }
  return { run, busy }
}
