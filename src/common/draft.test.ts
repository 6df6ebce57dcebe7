/*
 * Puts forms through typing, closing, a change of member, sending and a reload, and checks whose
 * text turns up where. Forms of one name and member meet in the tab's storage, from which `open`
 * fills them. A watcher saves what is typed a tick later, so `nextTick` comes before a step that
 * reads it there; `hold` takes the values straight from the form.
 */
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { onTestPage } from '@/platform/pages/testPage'
import { writeStorage } from '@/platform/storage'
import { forgetDrafts, useDraft } from './draft'

function openForm(member: string) {
  writeStorage('key', `key-${member}`)
  writeStorage('username', member)
  const { app, result } = onTestPage(() => useDraft('refund 7', () => ({ text: '', pictures: [] as string[] })))
  result.open()
  return { ...result, close: () => app.unmount() }
}

test('what a guest typed goes along when he signs in, and stays away from the next member', async () => {
  const { result: form } = onTestPage(() => useDraft('demand', () => ({ phone: '' })))
  // An undefined owner makes `open` ask the session instead, so this is the guest's place only
  // while nobody is signed in.
  form.open(undefined)
  form.values.phone = '13800000001'
  await nextTick()
  form.open('li')
  // The first call moved the text from the guest's place to li's; the second must find it there.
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
  // `forget` has cleared the form's place, so the watcher saves nothing more.
  again.values.text += '。'
  await nextTick()
  expect(openForm('li').values.text).toBe('')
})

test('who signs out takes his drafts along, and leaves those of the store', async () => {
  for (const name of ['li', 'a store']) {
    openForm(name).values.text = '叶子发黄'
    await nextTick()
  }
  forgetDrafts('li')
  expect(['li', 'a store'].map((name) => openForm(name).values.text)).toEqual(['', '叶子发黄'])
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
  // `second` sent it and keeps its text; `first` still showed exactly what was sent, so it is
  // emptied.
  expect([second.values.text, first.values.text, openForm('li').values.text]).toEqual(['叶子发黄', '', ''])

  // What is typed while another is on its way stays.
  await nextTick()
  release = second.hold()
  second.values.text = '还有一盆'
  await nextTick()
  release(true)
  expect(openForm('li').values.text).toBe('还有一盆')
})

test('where a form can hold both, what was refused, or was under way when the page was dropped, comes before what was typed since', async () => {
  const openBox = async () => {
    // A fresh module knows of nothing on its way, as after a reload; only the stored copy of the
    // sent text is left.
    vi.resetModules()
    const { useDraft: draftAnew } = await import('./draft')
    const { result } = onTestPage(() =>
      draftAnew('comment', () => ({ text: '' }), () => 'li', (sent, since) => ({ text: [sent.text, since?.text].filter(Boolean).join(' ') })))
    result.open()
    return result
  }
  const box = await openBox()
  const send = async (text: string) => {
    box.values.text = text
    await nextTick()
    const release = box.hold()
    box.open()
    return release
  }
  const refuse = await send('第一条')
  box.values.text = '第二条'
  await nextTick()
  refuse(false)
  // The box still shows what was saved since the sending, so it takes over the joined text.
  expect(box.values.text).toBe('第一条 第二条')

  // Never released: the next `openBox` has to bring it back.
  await send('第三条')
  expect(box.values.text).toBe('')
  box.values.text = '第四条'
  await nextTick()
  expect((await openBox()).values.text).toBe('第三条 第四条')
})
