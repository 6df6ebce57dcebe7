import { watch } from 'vue'
import { usePage } from '@/platform/pages'

/** Names the page after what it shows, as soon as that is known. */
export function usePageTitle(title: () => string | undefined): void {
  const page = usePage()
  watch(title, (now) => void (now && (page.window.title = now)))
}
