import type { Component } from 'vue'
import { byPath } from './pagePaths'

/** All pages; those of `dev` stay out of a deployed build. */
export const otherPages = byPath({
  ...import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!./pages/dev/**']),
  ...(__SANDBOX__ ? import.meta.glob<{ default: Component }>('./pages/dev/*.vue') : {}),
})
