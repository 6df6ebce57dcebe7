import { nextTick } from 'vue'
import { expect, test } from 'vitest'
import { onTestPage } from '@/platform/pages/testPage'
import { writeStorage } from '@/platform/storage'
import { useDraft } from './draft'

function openForm(member: string) {
  writeStorage('key', `key-${member}`)
  writeStorage('username', member)
  const { app, result } = onTestPage(() => useDraft('refund 7', () => ({ text: '', pictures: [] as string[] })))
  result.open()
  return { ...result, close: () => app.unmount() }
}

test('what a guest typed goes along when he signs in, and stays away from the next member', async () => {
  const { result: form } = onTestPage(() => useDraft('demand', () => ({ phone: '' })))
  form.open(undefined)
  form.values.phone = '13800000001'
  await nextTick()
  form.open('li')
  form.open('li')
  expect(form.values.phone).toBe('13800000001')
  await nextTick()
  for (const other of ['wang', undefined]) {
    form.open(other)
    await nextTick()
    expect(form.values.phone).toBe('')
  }
  form.open('li')
  expect(form.values.phone).toBe('13800000001')
})

test('what a member typed is there again until it was sent, and nobody else sees it', async () => {
  const first = openForm('li')
  first.values.text = '叶子发黄'
  first.values.pictures.push('1.jpg')
  await nextTick()
  first.close()

  expect(openForm('wang').values).toEqual({ text: '', pictures: [] })
  const again = openForm('li')
  expect(again.values).toEqual({ text: '叶子发黄', pictures: ['1.jpg'] })

  again.forget()
  again.values.text += '。'
  await nextTick()
  expect(openForm('li').values.text).toBe('')
})

test('what is on its way is no draft; refused it is one again, sent it is gone wherever it stood', async () => {
  const first = openForm('li')
  first.values.text = '叶子发黄'
  let release = first.hold()
  const second = openForm('li')
  expect(second.values.text).toBe('')
  release(false)
  expect(second.values.text).toBe('叶子发黄')

  release = second.hold()
  release(true)
  expect([second.values.text, first.values.text, openForm('li').values.text]).toEqual(['叶子发黄', '', ''])

  // What is typed while another is on its way stays.
  release = second.hold()
  second.values.text = '还有一盆'
  await nextTick()
  release(true)
  expect(openForm('li').values.text).toBe('还有一盆')
  await nextTick()

  // A form that can hold both puts what was refused before it.
  const refuse = second.hold((sent, since) => ({ ...sent, text: `${sent.text} ${since.text}` }))
  second.open()
  second.values.text = '第三盆'
  await nextTick()
  refuse(false)
  expect(second.values.text).toBe('还有一盆 第三盆')
})
