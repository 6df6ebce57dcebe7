/*
 * Checks both ways in which `rpx` lengths become multiples of the `--rpx` custom property:
 * stylesheets run through PostCSS, and style attributes through Vue's template compiler and a real
 * render. The second needs the render because bound styles get their value only when they are
 * drawn.
 */
import { compile } from '@vue/compiler-dom'
import postcss from 'postcss'
import { expect, test } from 'vitest'
import * as Vue from 'vue'
import { drawRpx } from '../src/platform/rpx.ts'
import { rpxAttributes, rpxStyles } from './rpx.ts'

test.each([
  ['width: 20rpx', 'width: calc(20 * var(--rpx))'],
  ['margin: 0 -12.5rpx .5rpx', 'margin: 0 calc(-12.5 * var(--rpx)) calc(.5 * var(--rpx))'],
  ['--gap: calc(100% - 30rpx)', '--gap: calc(100% - calc(30 * var(--rpx)))'],
])('a stylesheet with "%s"', async (written, read) => {
  const result = await postcss([rpxStyles()]).process(`a { ${written} }`, { from: undefined })
  expect(result.css).toBe(`a { ${read} }`)
})

test.each([
  ['style="width: 20rpx"', 'calc(20 * var(--rpx))'],
  [`:style="{ width: '20rpx' }"`, 'calc(20 * var(--rpx))'],
  [':style="{ width: `${size}rpx` }"', 'calc(7 * var(--rpx))'],
  [`style="color: red" :style="[{ width: size + 'rpx' }]"`, 'calc(7 * var(--rpx))'],
  [`v-for="n in [3]" :style="{ width: n + 'rpx' }"`, 'calc(3 * var(--rpx))'],
  [':style="\'width:\' + size + \'rpx\'"', 'calc(7 * var(--rpx))'],
])('an element with %s', (attributes, width) => {
  // The compiled code is a function body that reads a global `Vue`, so `Vue` is handed in as a
  // parameter. The context must carry `$rpx`, which the transform writes into bound styles; `size:
  // 7` is where the expected 7 comes from.
  const { code } = compile(`<div><p ${attributes} /></div>`, { nodeTransforms: [rpxAttributes] })
  const render = new Function('Vue', code)(Vue) as (context: object) => Vue.VNode
  const drawn = JSON.stringify(render({ size: 7, $rpx: drawRpx }))
  expect(drawn).toContain(width)
})
