/*
 * Checks the order in which readBlocks returns blocks, what it leaves out, and that input of
 * another shape gives an empty list.
 */
import { expect, test } from 'vitest'
import { readBlocks } from './records'

test('blocks keep the order of the list, and within one element that of their kinds', () => {
  const blocks = readBlocks([
    { goods: { title: '', item: [] }, home1: { image: 'a.png', type: 'goods', data: 7 } },
    { countdown: { title: '不认识' } },
    { adv_list: { item: [{ image: 'b.png', type: 'none', data: '' }] } },
    { home4: null },
  ])
  // home1 precedes goods although its element names goods first; the unknown countdown and the
  // null home4 give nothing.
  expect(blocks).toEqual([
    { kind: 'home1', title: '', subtitle: '', icon: '', pictures: [{ image: 'a.png', url: '/pages/main/item?goodsid=7' }] },
    { kind: 'goods', title: '', goods: [] },
    { kind: 'adv_list', slides: [{ image: 'b.png', url: undefined }] },
  ])
})

test.each([undefined, { error: '系统繁忙' }, 'text'])('what is no list gives no blocks', (datas) => {
  expect(readBlocks(datas)).toEqual([])
})
