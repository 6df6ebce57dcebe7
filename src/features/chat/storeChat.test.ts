/*
 * Checks where opening a chat with a store leads, with a faked back end and a few pages configured
 * by hand. Each test opens one page alone, lets openStoreChat ask for the store's record, and then
 * reads topPage to see what lies on top.
 */
import { expect, test } from 'vitest'
import { fakeBackEnd } from '@/common/app/testing'
import { configurePages, pushPage, topPage } from '@/platform/pages/stack'
import { openOnly } from '@/platform/pages/testPage'
import { openStoreChat } from './storeChat'

test.each([
  ['the contact that the store names', { store_id: 17, default_im: 117 }, 'pages/my/chatinfo', { tid: '117' }],
  ['nobody, for a store without a contact', { store_id: 17, default_im: 0 }, 'pages/list', {}],
])('a chat with a store reaches %s', async (_, store_info, path, query) => {
  const page = () => Promise.resolve({ default: {} })
  configurePages({ pages: { 'pages/list': page, 'pages/my/chatinfo': page }, tabs: [], privateQuery: {} })
  openOnly('/pages/list')
  const sent = fakeBackEnd(() => ({ code: 200, datas: { store_info } }))

  await openStoreChat(17)
  expect(sent[0]).toMatchObject({ action: 'store/store_info', fields: { store_id: '17' } })
  expect(topPage.value).toMatchObject({ path, query })
})

test('a reply that comes late opens nothing over another page', async () => {
  const page = () => Promise.resolve({ default: {} })
  configurePages({ pages: { 'pages/list': page, 'pages/other': page, 'pages/my/chatinfo': page }, tabs: [], privateQuery: {} })
  openOnly('/pages/list')
  fakeBackEnd(() => ({ code: 200, datas: { store_info: { store_id: 17, default_im: 117 } } }))
  // Not awaited: the call notes the page on top before it waits for the reply, so the push below
  // happens in between.
  const chat = openStoreChat(17)
  pushPage('/pages/other')
  await chat
  expect(topPage.value?.path).toBe('pages/other')
})
