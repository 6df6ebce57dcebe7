/*
 * Drives a buyer's chat page in a browser, in several tests with a store's page beside it, to
 * check that messages are not lost, doubled or put out of order. A test opens a conversation,
 * disturbs one of two paths, then compares the drawn list with an expected one. Sending and
 * history go over HTTP, where fault and hold alter the replies and requests tells what was sent.
 * News from the other side comes over socket.io, which a WebSocket route can delay, cut or feed.
 * Such a route has to be set before the page opens, because it catches just the sockets created
 * after it.
 */
import { button, expect, heading, openAsMember, openAsSeller, test, type Page } from './road'
import { fault, hold, requests, signIn } from './sandbox'
import { compose } from './typing'

/**
 * The list and the text box bear the same accessible name, so the role tells them apart. An array
 * given to toHaveText must match the number of items as well as their order, which is how a
 * message drawn twice is noticed.
 */
const said = (page: Page) => page.getByRole('list', { name: '消息' }).getByRole('listitem')
const field = (page: Page) => page.getByRole('textbox', { name: '消息' })
/**
 * Replaces whatever the field holds and returns after the tap, without waiting for a reply.
 * Callers wait for the effect themselves, or write several messages while the first still travels.
 */
async function say(page: Page, text: string): Promise<void> {
  await field(page).fill(text)
  await button(page, '发送').click()
}

/** The store of the osmanthus looks at its conversations. */
async function storePhone(newPhone: () => Promise<Page>): Promise<Page> {
  const page = await newPhone()
  await openAsSeller(page, '/m/pages/seller/chatlist')
  return page
}

test('a buyer and a store write to each other about a goods, and each sees every message once', async ({ page, newPhone }) => {
  // Two phones take the time of two.
  test.slow()
  await page.goto('/m/pages/main/item?goodsid=101')
  await signIn(page)
  await page.getByRole('link', { name: '客服' }).click()
  await expect(heading(page, '青禾苗圃')).toBeVisible()
  await expect(page.getByRole('link', { name: /金桂/ })).toBeVisible()
  // What waited for the buyer, the second with a goods that the store shows.
  await expect(said(page)).toHaveText([/绣球.*无尽夏/s, '今天下单，明天就能发货'])

  await field(page).fill('<b>在吗</b>')
  await button(page, '表情').click()
  await button(page, '微笑').click()
  await button(page, '发送').click()
  // The tags must come out as typed characters. The smiley is drawn as an image, which adds
  // nothing to the item's text, so the exact string matches; the store's list below shows the same
  // message with the code :smile: instead.
  await expect(said(page).last()).toHaveText('<b>在吗</b>')
  await expect(said(page).last().getByAltText('微笑')).toBeVisible()
  await expect(field(page)).toHaveValue('')

  const store = await storePhone(newPhone)
  const row = store.getByRole('link', { name: /园艺小张/ })
  await expect(row).toContainText('<b>在吗</b>:smile:')
  await expect(row.getByLabel('未读')).toBeVisible()
  await row.click()
  await expect(said(store)).toHaveText(['<b>在吗</b>'])
  await expect(store.getByRole('link', { name: /金桂/ })).toBeVisible()

  await say(store, '在的')
  await say(store, '要几棵？')
  await expect(said(page)).toHaveText([/绣球/, /今天/, /在吗/, '在的', '要几棵？'])
  await say(page, '两棵')
  await expect(said(store)).toHaveText([/在吗/, '在的', '要几棵？', '两棵'])

  // Six messages are in sight before this tap and eight after it: two older ones go in front, and
  // none of the six is repeated.
  await button(page, '历史').click()
  await expect(said(page)).toHaveText([/几月份/, /春秋/, /绣球/, /今天/, /在吗/, '在的', '要几棵？', '两棵'])
  await expect(said(page).last()).toBeInViewport()

  await button(store, '返回').click()
  await expect(row).toContainText('两棵')
  await expect(row.getByLabel('未读')).toBeHidden()
})

test('what waited for a member is shown once, also when the history is there before the connection', async ({ page }) => {
  let connect = () => {}
  const connected = new Promise<void>((resolve) => (connect = resolve))
  // Until connectToServer is called nothing passes between page and server on this socket, so what
  // is drawn before that has come from the history.
  await page.routeWebSocket(/socket\.io/, async (socket) => {
    await connected
    socket.connectToServer()
  })
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  await expect(heading(page, '青禾苗圃')).toBeVisible()
  await button(page, '历史').click()
  const history = [/几月份/, /春秋/, /绣球/, /今天/]
  await expect(said(page)).toHaveText(history)
  // The last two of the four messages are those that wait for the member, so the socket may bring
  // them a second time. The list must still end at five, with the new message last.
  connect()
  await say(page, '谢谢')
  await expect(said(page)).toHaveText([...history, '谢谢'])
})

test('a lost connection is told, and one tap brings what was missed', async ({ page, newPhone }) => {
  test.slow()
  let cut: (() => Promise<void>) | undefined
  await page.routeWebSocket(/socket\.io/, (socket) => {
    socket.connectToServer()
    // Set anew for each socket the page opens, so it closes the latest. It is undefined before the
    // first one, so the call below comes after the waiting messages have been seen.
    cut = () => socket.close()
  })
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  await expect(said(page)).toHaveCount(2)
  await cut!()
  await expect(page.getByText('连接已断开，收不到新消息')).toBeVisible()

  const store = await storePhone(newPhone)
  await store.getByRole('link', { name: /园艺小张/ }).click()
  await say(store, '有货了')
  await expect(said(store)).toHaveText(['有货了'])

  await button(page, '重新连接').click()
  await expect(said(page)).toHaveText([/绣球/, /今天/, '有货了'])
  await expect(page.getByText('连接已断开，收不到新消息')).toBeHidden()
})

test('who comes back to a conversation hears again, and what went into a dead line arrives', async ({ page, newPhone }) => {
  test.slow()
  let cut = () => Promise.resolve()
  let isDead = false
  await page.routeWebSocket(/socket\.io/, (socket) => {
    const server = socket.connectToServer()
    let isCut = false
    // With a handler on the page's side Playwright no longer forwards what the page sends, so it
    // is passed on by hand. isDead is shared by the page's sockets and isCut belongs to this one,
    // so a line can go silent before it is closed.
    socket.onMessage((text) => void (isDead || isCut || server.send(text)))
    cut = () => ((isCut = true), socket.close())
  })
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101&goodsId=101')
  await expect(said(page)).toHaveCount(2)
  const store = await storePhone(newPhone)
  await store.getByRole('link', { name: /园艺小张/ }).click()
  await expect(heading(store, '园艺小张')).toBeVisible()

  isDead = true
  await say(page, '在吗')
  await expect(said(page).last()).toHaveText('在吗')
  await cut()
  // Cleared before the buyer comes back, since the next socket reads the same flag. The old one
  // stays silent through its own isCut.
  isDead = false
  await expect(page.getByText('连接已断开，收不到新消息')).toBeVisible()
  await expect(said(store)).toHaveCount(0)
  await page.getByRole('link', { name: /金桂/ }).click()
  await expect(page.getByRole('link', { name: '客服' })).toBeVisible()
  await page.goBack()
  await expect(said(store)).toHaveText(['在吗'])
  await say(store, '在的')
  await expect(said(page).last()).toHaveText('在的')
})

test('of a long conversation the latest messages are drawn, and a tap brings more', async ({ page }) => {
  const row = (id: number) => [id, { f_id: 101, t_msg: `第${id}条` }]
  const waited = Object.fromEntries(Array.from({ length: 300 }, (_, place) => row(1001 + place))) as unknown
  await page.routeWebSocket(/socket\.io/, (socket) => {
    const server = socket.connectToServer()
    socket.onMessage((text) => {
      server.send(text)
      // The page has announced itself, so it gets the 300 messages as if they had waited for it.
      // In the socket.io protocol 4 marks a message and 2 an event, followed by a JSON array of
      // the event's name and payload.
      if (text.includes('update_user')) socket.send(`42${JSON.stringify(['get_msg', waited])}`)
    })
  })
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  await expect(said(page)).toHaveCount(200)
  await expect(said(page).last()).toBeInViewport()
  await button(page, '查看更早的消息').click()
  // The 300 and the two that waited make 302, of which 102 were left undrawn at first. Message
  // 1105 is thus among the topmost drawn before the tap, and must not be pushed out of view by
  // what goes in above it.
  await expect(said(page)).toHaveCount(302)
  await expect(page.getByText('第1105条'), 'what was read stays in sight').toBeInViewport()
  await expect(button(page, '查看更早的消息')).toBeHidden()
})

test('what was typed stays until it is sent, and goes out once', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  await expect(said(page)).toHaveCount(2)
  await fault(page, { action: 'member_chat/send_msg', kind: 'refuse', text: '发送太频繁' })
  await say(page, '还有货吗')
  await expect(page.getByText('发送太频繁')).toBeVisible()
  await expect(field(page)).toHaveValue('还有货吗')
  await page.reload()
  await expect(field(page)).toHaveValue('还有货吗')

  await fault(page, { action: 'member_chat/send_msg', kind: 'lost' })
  await button(page, '发送').click()
  await expect(page.getByText('消息没有发出，请重试')).toBeVisible()
  // Done, but nobody says so.
  await fault(page, { action: 'member_chat/send_msg', kind: 'unanswered' })
  await button(page, '发送').click()
  await expect(field(page)).toHaveValue('')
  await expect(said(page).filter({ hasText: '还有货吗' })).toHaveCount(1)
  await expect(page.getByText('发送中')).toHaveCount(0)
  // One request refused, one lost and one unanswered make three. A fourth would mean that the
  // unanswered message was sent again.
  expect(await requests(page, 'member_chat/send_msg')).toHaveLength(3)
})

test('after a lost reply the first message, and the same words again, go out once each', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  await expect(said(page)).toHaveCount(2)
  const own = said(page).filter({ hasText: '在吗' })
  // The second round sends the very words of the first. A page that looked for its message by the
  // text alone would find the earlier one, so the count has to rise to 2.
  for (const count of [1, 2]) {
    await fault(page, { action: 'member_chat/send_msg', kind: 'unanswered' })
    await say(page, '在吗')
    await expect(own).toHaveCount(count)
    await expect(field(page)).toHaveValue('')
  }
  // A message stands there before it has been sent.
  await expect(page.getByText('发送中')).toHaveCount(0)
  expect(await requests(page, 'member_chat/send_msg')).toHaveLength(2)
})

test('who was cut off finds what he has read and written on another phone meanwhile', async ({ page, newPhone }) => {
  test.slow()
  let cut = () => Promise.resolve()
  await page.routeWebSocket(/socket\.io/, (socket) => {
    socket.connectToServer()
    cut = () => socket.close()
  })
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  await expect(said(page)).toHaveCount(2)
  const other = await newPhone()
  await openAsMember(other, '/m/pages/my/chatinfo?tid=101')
  const store = await storePhone(newPhone)
  await store.getByRole('link', { name: /园艺小张/ }).click()
  await expect(heading(store, '园艺小张')).toBeVisible()

  await cut()
  await expect(page.getByText('连接已断开，收不到新消息')).toBeVisible()
  // Waiting for each message before the next is written fixes their order. The two equal answers
  // at the end come from different senders, so the page that reconnects must keep both.
  await say(store, '到货了')
  await expect(said(other).last()).toHaveText('到货了')
  await say(other, '好的')
  await expect(said(store).last()).toHaveText('好的')
  await say(store, '好的')
  await expect(said(other).last()).toHaveText('好的')

  await button(page, '重新连接').click()
  await expect(said(page)).toHaveText([/绣球/, /今天/, '到货了', '好的', '好的'])
})

test('what the history brought while there was no connection is shown once when that comes', async ({ page, newPhone }) => {
  test.slow()
  let cut = () => Promise.resolve()
  let isOff = false
  // socket.io can talk over plain HTTP requests as well as over a WebSocket, so both have a route.
  // While isOff is true this one aborts, and the other replaces what the server says with text
  // that is no chat packet.
  await page.route(/socket\.io/, (request) => (isOff ? request.abort() : request.continue()))
  await page.routeWebSocket(/socket\.io/, (socket) => {
    const server = socket.connectToServer()
    if (isOff) server.onMessage(() => socket.send('no chat here'))
    cut = () => socket.close()
  })
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  await expect(said(page)).toHaveCount(2)
  await cut()
  await expect(page.getByText('连接已断开，收不到新消息')).toBeVisible()
  const store = await storePhone(newPhone)
  await store.getByRole('link', { name: /园艺小张/ }).click()
  await say(store, '到货了')
  await expect(said(store)).toHaveText(['到货了'])

  isOff = true
  // This tap brings the missed message through the history alone, as the notice of the lost
  // connection stays. The tap after it restores the connection, and the message must not be drawn
  // again.
  await button(page, '重新连接').click()
  await expect(said(page)).toHaveText([/绣球/, /今天/, '到货了'])
  await expect(page.getByText('连接已断开，收不到新消息')).toBeVisible()
  isOff = false
  await button(page, '重新连接').click()
  await expect(page.getByText('连接已断开，收不到新消息')).toBeHidden()
  await say(store, '快来')
  await expect(said(page)).toHaveText([/绣球/, /今天/, '到货了', '快来'])
})

test('what the keyboard is still composing is sent whole, and what is typed meanwhile is the next message', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  await expect(said(page)).toHaveCount(2)
  await fault(page, { action: 'member_chat/send_msg', kind: 'slow' })
  await field(page).fill('还有')
  await compose(field(page), '金桂吗')
  await button(page, '发送').click()
  await expect(field(page)).toHaveValue('')
  // Typed after the first message was sent with a slow reply. It equals the beginning of that
  // message, yet the reply must leave it in the field, where it becomes the next one.
  await compose(field(page), '还有')
  await expect(said(page).last()).toHaveText('还有金桂吗')
  await expect(field(page)).toHaveValue('还有')
  await button(page, '发送').click()
  await expect(said(page)).toHaveText([/绣球/, /今天/, '还有金桂吗', '还有'])
  await expect(field(page)).toHaveValue('')
})

test('messages written fast stand there at once, and go out in their order', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  await expect(said(page)).toHaveCount(2)
  const release = await hold(page, 'member_chat/send_msg')
  const words = ['在吗', '在吗', '要两棵金桂']
  for (const text of words) await say(page, text)
  // The three are drawn while the first request is held, the two equal ones separately. Their
  // order is later read from the requests too, since the screen could look right although they
  // left in another order.
  await expect(said(page).filter({ hasText: '发送中' })).toHaveCount(3)
  release()
  await expect(said(page)).toHaveText([/绣球/, /今天/, ...words])
  expect((await requests(page, 'member_chat/send_msg')).map(({ fields }) => fields.t_msg)).toEqual(words)
})

test('a refusal brings back what was written after it too; a history that is refused or silent holds no message up', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  await expect(said(page)).toHaveCount(2)
  await fault(page, { action: 'member_chat/get_chat_log', kind: 'refuse', text: '暂无记录', times: 2 })
  // Holds the first message until the second has been written behind it. The refusal must then
  // return both to the field, joined by a space, and the second must not go out by itself.
  const release = await hold(page, 'member_chat/send_msg', 1)
  await fault(page, { action: 'member_chat/send_msg', kind: 'refuse', text: '发送太频繁' })
  await say(page, '在吗')
  await say(page, '要两棵')
  release()
  await expect(field(page)).toHaveValue('在吗 要两棵')
  await button(page, '发送').click()
  await expect(said(page)).toHaveText([/绣球/, /今天/, '在吗 要两棵'])

  await page.reload()
  // Nothing releases this, so the history stays unanswered to the end. The three requests counted
  // below are the refused message, the joined one and this last one.
  await hold(page, 'member_chat/get_chat_log')
  await say(page, '谢谢')
  await expect(said(page).last()).toHaveText('谢谢')
  expect(await requests(page, 'member_chat/send_msg')).toHaveLength(3)
})

test('a conversation that lies on itself sends what was typed once, and shows it on both', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101&goodsId=101')
  await expect(said(page)).toHaveCount(2)
  await field(page).fill('两棵金桂')
  await page.getByRole('link', { name: /金桂/ }).click()
  // The conversation now lies in the page's history twice, with the goods in between. Both share
  // one draft: sent from the upper one, it must not remain in the lower one as if it were still to
  // be sent.
  await page.getByRole('link', { name: '客服' }).click()
  await expect(field(page)).toHaveValue('两棵金桂')
  await button(page, '发送').click()
  await expect(said(page).last()).toHaveText('两棵金桂')
  await button(page, '返回').click()
  await button(page, '返回').click()
  await expect(said(page)).toHaveText([/绣球/, /今天/, '两棵金桂'])
  await expect(field(page)).toHaveValue('')
})

test('a message whose sender leaves at once still reaches the open screen of the store, and once', async ({ page, newPhone }) => {
  test.slow()
  await openAsMember(page, '/m/pages/my/chatlist')
  const row = page.getByRole('link', { name: /青禾苗圃/ })
  await row.click()
  await expect(said(page)).toHaveCount(2)
  const store = await storePhone(newPhone)
  await store.getByRole('link', { name: /园艺小张/ }).click()
  await expect(heading(store, '园艺小张')).toBeVisible()

  // The slow reply leaves time to go back before it arrives, so the sending has to finish without
  // the screen that began it.
  await fault(page, { action: 'member_chat/send_msg', kind: 'slow' })
  await say(page, '明天来取')
  await button(page, '返回').click()
  await expect(said(store)).toHaveText(['明天来取'])
  await row.click()
  await expect(said(page)).toHaveText(['明天来取'])
  await expect(field(page)).toHaveValue('')
  expect(await requests(page, 'member_chat/send_msg')).toHaveLength(1)
})

test('the dot of unread messages stands on the mine tab at once, and goes when they are read', async ({ page }) => {
  await openAsMember(page, '/m/pages/member')
  const unread = page.locator('.title-bar-dot')
  await expect(unread).toBeVisible()
  for (const store of [/青禾苗圃/, /绣球苗/]) {
    await button(page, '消息').click()
    await page.getByRole('link', { name: store }).click()
    await expect(said(page).first()).toBeVisible()
    await button(page, '返回').click()
    await expect(page.getByRole('link', { name: store }).getByLabel('未读')).toBeHidden()
    await button(page, '返回').click()
  }
  await expect(unread).toBeHidden()
})

test('a long press deletes a conversation, a tap opens it', async ({ page }) => {
  await page.goto('/m/pages/my/chatlist')
  await expect(heading(page, '账户登陆')).toBeVisible()
  await signIn(page)
  await button(page, '返回').click()
  const rows = page.getByRole('list', { name: '对话' }).getByRole('listitem')
  await expect(rows).toHaveCount(3)
  await expect(page.getByText('造价预算咨询')).toBeVisible()
  await rows.last().hover()
  // The mouse button stays down until the delete button appears, because a short click would open
  // the conversation. Letting go must not count as a tap either, or the next line would find
  // nothing to delete.
  await page.mouse.down()
  await expect(button(page, '删除')).toBeVisible()
  await page.mouse.up()
  await button(page, '删除').click()
  await expect(rows).toHaveCount(2)
  await rows.filter({ hasText: '青禾苗圃' }).click()
  await expect(heading(page, '青禾苗圃')).toBeVisible()
})
