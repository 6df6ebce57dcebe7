/*
 * Sends visibilitychange events to a started app, then looks at the requests in `log` and at the
 * mocked `modal`. `startApp` runs once for the tests up to the last, so its listener and the
 * module's state carry over from one to the next. The last test loads the module anew.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { modal } from '@/platform/dialogs'
import { settled } from '@/platform/pages/testPage'
import { startApp } from './start'
import { fakeBackEnd } from './testing'

vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), modal: vi.fn(), showLoading: vi.fn() }))

const comeBack = () => document.dispatchEvent(new Event('visibilitychange'))
const update = { status: '1', url: 'https://shop.test/app.apk', ios_url: 'https://shop.test/ios', content: '更快的搜索' }

let datas: unknown
let log: ReturnType<typeof fakeBackEnd>

beforeAll(async () => {
  // This first reply becomes `offeredAtFirst`. `update` differs from it, so a client without
  // `installUpdate` is offered it later.
  fakeBackEnd(() => ({ code: 200, datas: { status: 0 } }))
  startApp()
  await settled()
})

beforeEach(() => {
  vi.mocked(modal).mockReset()
  // `datas` is read when a request arrives, so a test sets it before `comeBack`; undefined breaks
  // the connection.
  log = fakeBackEnd(() => datas && { code: 200, datas })
})

test('each return to the app offers the update, one dialog at a time', async () => {
  let answer!: (agreed: boolean) => void
  vi.mocked(modal).mockImplementation(() => new Promise((resolve) => (answer = resolve)))
  datas = update
  comeBack()
  comeBack()
  await settled()
  comeBack()
  await settled()
  expect(modal).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ text: '更快的搜索' }))
  answer(false)
  await settled()
  comeBack()
  await settled()
  expect(modal).toHaveBeenCalledTimes(2)
  // An open dialog keeps `checking` true, and the tests that follow would then send no request.
  answer(false)
  await settled()
})

test.each([
  ['no update', { status: '0' }],
  ['an error', { ...update, error: '暂停更新' }],
  ['no reply', undefined],
])('%s shows nothing', async (_, answer) => {
  datas = answer
  comeBack()
  await settled()
  expect(log).toHaveLength(1)
  expect(modal).not.toHaveBeenCalled()
})

test('a wrapped app gets the package of its system, from a web address only', async () => {
  const installUpdate = vi.fn()
  window.arbenaNative = { installUpdate }
  vi.mocked(modal).mockResolvedValue(true)
  datas = update
  comeBack()
  await settled()
  expect(installUpdate).toHaveBeenCalledExactlyOnceWith('https://shop.test/ios')

  datas = { ...update, ios_url: 'javascript:alert(1)' }
  comeBack()
  await settled()
  expect(modal).toHaveBeenCalledTimes(1)
})

test('a browser has what was offered when it loaded the page', async () => {
  delete window.arbenaNative
  datas = update
  // A fresh module has no `offeredAtFirst`: the first reply sets it and so equals it, and no
  // dialog opens.
  vi.resetModules()
  const dialogs = await import('@/platform/dialogs')
  const { startApp: startAnew } = await import('./start')
  startAnew()
  await settled()
  expect(log).toHaveLength(1)
  expect(dialogs.modal).not.toHaveBeenCalled()
})
