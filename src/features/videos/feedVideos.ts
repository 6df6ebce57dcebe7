import { nextTick, ref, watch, type Ref } from 'vue'
import { onHide, onPageScroll, onShow } from '@/platform/pages'

/** How far from the screen, in px, videos are made ready. All others take no memory. */
const reach = 900

/**
 * Chooses what plays in a feed: while the page is scrolled, the uppermost video that begins in the first 208 px.
 * The feed fills its page from the top; its videos stand in elements with `data-video`, which names them.
 */
export function useFeedVideos(feed: Readonly<Ref<HTMLElement | null>>, cards: () => unknown) {
  const playing = ref('')
  const near = ref<ReadonlySet<string>>(new Set())
  let scrollTop = 0

  function look(): { name: string; top: number }[] {
    if (!feed.value?.clientHeight) return []
    const pageTop = feed.value.getBoundingClientRect().top + scrollTop
    const places = [...feed.value.querySelectorAll<HTMLElement>('[data-video]')].map((element) => ({
      name: element.dataset.video!,
      top: element.getBoundingClientRect().top - pageTop,
    }))
    const found = places.filter(({ top }) => top > -reach && top < innerHeight + reach).map(({ name }) => name)
    if (found.length !== near.value.size || found.some((name) => !near.value.has(name))) near.value = new Set(found)
    return places
  }

  onPageScroll((top) => {
    scrollTop = top
    playing.value = look().find((place) => place.top > 0 && place.top < 208)?.name ?? ''
  })
  onHide(() => void (playing.value = ''))
  onShow(() => void nextTick(look))
  watch(cards, look, { flush: 'post' })

  return { playing, near }
}
