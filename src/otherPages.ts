import type { Component } from 'vue'
import { byPath } from './pagePaths'
import { letMouseSwipe } from '@/platform/mouse'
import { tidyWhileTyping } from '@/platform/tidy'
import { keepEnterFromSending, keepFaultsFromSending, readWhileTyping, tellWhatIsCut } from '@/platform/typing'

// This file comes after the first screen, and before any page with a form of its own: so does what only typing and dragging need.
letMouseSwipe()
tidyWhileTyping()
readWhileTyping()
keepEnterFromSending()
keepFaultsFromSending()
tellWhatIsCut()

/** All pages; those of `dev` stay out of a deployed build. */
export const otherPages = byPath({
  ...import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!./pages/dev/**']),
  ...(__SANDBOX__ ? import.meta.glob<{ default: Component }>('./pages/dev/*.vue') : {}),
})
