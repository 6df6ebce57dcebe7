import { markRaw, shallowReactive, watch, type Component } from 'vue'
import { sameTurn, turn } from '../pages/stack'
import { showLoading, toast } from './notes'

export interface Front {
  id: number
  component: Component
  props: object
  label: string
  role: 'dialog' | 'alertdialog'
  end: (result?: unknown) => void
}

/** What lies in front of the pages now, the frontmost last. */
export const fronts = shallowReactive<Front[]>([])

// Another person has signed in: he isn't asked what the one before wanted.
watch(turn, () => [...fronts].forEach(({ end }) => end()), { flush: 'sync' })

let last = 0

/**
 * Draws a component in front of every page until it emits `end`, whose value is the answer.
 * Going back answers with undefined, and so does the end of `until`: then there is nothing left to ask.
 * Where somebody else has signed in meanwhile nobody gets an answer.
 */
export async function showInFront<Result>(
  component: Component,
  { label, role = 'dialog', props = {}, until }: { label: string; role?: Front['role']; props?: object; until?: Promise<unknown> },
): Promise<Result | undefined> {
  const check = sameTurn()
  const answer = await new Promise<Result | undefined>((resolve) => {
    const front: Front = {
      id: ++last,
      component: markRaw(component),
      props,
      label,
      role,
      end(result) {
        const index = fronts.indexOf(front)
        if (index >= 0) fronts.splice(index, 1)
        resolve(result as Result | undefined)
      },
    }
    fronts.push(front)
    void until?.finally(() => front.end()).catch(() => {})
  })
  check()
  return answer
}

/** Loads code that few people need. Tells the user when it takes a while, and when it can't be had. */
export async function loadLater<Module>(load: () => Promise<Module>): Promise<Module | undefined> {
  const done = showLoading('加载中...')
  try {
    return await load()
  } catch {
    toast('加载失败，请检查网络')
    return undefined
  } finally {
    done()
  }
}

let isComing = false

/** As `showInFront`, for what few people open. A second one that is asked for while the first is coming is none. */
export async function showInFrontLater<Result>(
  load: () => Promise<{ default: Component }>,
  options: Parameters<typeof showInFront>[1],
): Promise<Result | undefined> {
  if (isComing) return undefined
  isComing = true
  const check = sameTurn()
  const module = await loadLater(load)
  isComing = false
  check()
  return module && showInFront<Result>(module.default, options)
}
