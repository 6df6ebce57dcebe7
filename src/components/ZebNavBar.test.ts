/*
 * Mounts the bar in a detached element with each set of props and expects the room for the status
 * bar to follow `fixed` unless the status bar prop is given; the strings 'true' and 'false' must
 * count like booleans.
 */
import { expect, test } from 'vitest'
import { createApp, h } from 'vue'
import { drawRpx } from '@/platform/rpx'
import ZebNavBar from './ZebNavBar.vue'

function draw(props: Record<string, unknown>) {
  const root = document.createElement('div')
  const app = createApp({ render: () => h(ZebNavBar, props) })
  app.config.globalProperties.$rpx = drawRpx
  app.mount(root)
  return root
}

test.each([
  [{}, false],
  [{ fixed: true }, true],
  [{ fixed: 'true' }, true],
  [{ fixed: 'true', statusBar: 'false' }, false],
  [{ fixed: 'false' }, false],
  [{ 'status-bar': 'true' }, true],
])('with %j there is room for the status bar: %s', (props, hasRoom) => {
  expect(Boolean(draw(props).querySelector('.nav-bar-status'))).toBe(hasRoom)
})
