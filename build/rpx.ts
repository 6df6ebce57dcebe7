import { createCompoundExpression, NodeTypes, type NodeTransform } from '@vue/compiler-dom'
import type { Plugin as PostcssPlugin } from 'postcss'
import { inColumn } from '../src/platform/rpx.ts'

/** The unit in every stylesheet. */
export const rpxStyles = (): PostcssPlugin => ({
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx') && /\drpx\b/.test(declaration.value)) declaration.value = inColumn(declaration.value)
  },
})

/** The unit in style attributes: fixed ones are rewritten here, bound ones pass through `$rpx` when they are drawn. */
export const rpxAttributes: NodeTransform = (node) => {
  if (node.type !== NodeTypes.ELEMENT) return
  for (const prop of node.props) {
    if (prop.type !== NodeTypes.DIRECTIVE || prop.name !== 'bind' || !prop.exp) continue
    if (prop.arg?.type !== NodeTypes.SIMPLE_EXPRESSION || prop.arg.content !== 'style') continue
    if (prop.exp.type === NodeTypes.SIMPLE_EXPRESSION && prop.exp.isStatic) continue
    if (prop.exp.type === NodeTypes.SIMPLE_EXPRESSION && prop.exp.constType > 0) {
      // Vue has already turned a plain style attribute into an object.
      prop.exp.content = inColumn(prop.exp.content)
      continue
    }
    prop.exp = createCompoundExpression(['_ctx.$rpx(', prop.exp, ')'])
  }
}
