import { expect, test } from 'vitest'
import { onTopOf } from './onTopOf'

test('what was typed stays, what others have changed beside it comes in, and a region is never mixed of two', () => {
  const was = { name: '张园', texts: { qq: '1', phone: '2' }, area: '浙江省 杭州市 西湖区', areaId: '330106', cityId: '330100' }
  const typed = { ...was, texts: { qq: '9', phone: '2' }, area: '浙江省 杭州市 余杭区', areaId: '330110' }
  const now = { name: '张小园', texts: { qq: '1', phone: '8' }, area: '上海市 上海市 浦东新区', areaId: '310115', cityId: '310100' }
  expect(onTopOf(now, typed, was)).toEqual({ ...typed, name: '张小园', texts: { qq: '9', phone: '8' } })
})
