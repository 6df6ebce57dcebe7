/*
 * Checks how `onTopOf` merges three states of a form and what `isSame` counts as equal.
 */
import { expect, test } from 'vitest'
import { isSame, onTopOf } from './onTopOf'

test('what was typed stays, what others have changed beside it comes in, and a region is never mixed of two', () => {
  const was = { name: '张园', texts: { qq: '1', phone: '2' }, area: { id: '330106', cityId: '330100', name: '浙江省 杭州市 西湖区' } }
  // `texts` has no id and is merged key by key: 9 was typed, 8 is new. `area` has an id and is
  // taken whole.
  const typed = { ...was, texts: { qq: '9', phone: '2' }, area: { id: '330110', cityId: '330100', name: '浙江省 杭州市 余杭区' } }
  const now = { name: '张小园', texts: { qq: '1', phone: '8' }, area: { id: '310115', cityId: '310100', name: '上海市 上海市 浦东新区' } }
  expect(onTopOf(now, typed, was)).toEqual({ ...typed, name: '张小园', texts: { qq: '9', phone: '8' } })
})

test('the same in another order is the same, but for pictures, whose addresses say nothing', () => {
  // Each call makes new addresses; only `tags`, which hold no `url`, may change their order.
  const record = (tags: string[], names: string[]) => ({ tags, pictures: names.map((name) => ({ name, url: `/${name}?${Math.random()}` })) })
  const one = record(['1', '2'], ['a', 'b'])
  expect(isSame(one, record(['2', '1'], ['a', 'b']))).toBe(true)
  expect(isSame(one, record(['1', '3'], ['a', 'b']))).toBe(false)
  expect(isSame(one, record(['1', '2'], ['b', 'a']))).toBe(false)
})
