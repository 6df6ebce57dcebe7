/*
 * Covers the reading and watching side of the app: articles, cases, videos, help texts and the
 * links inside them. Much of it is about state that has to outlast something: a list's position
 * after "back", a typed comment after a sign-in, a lost answer or a reload. For this the tests use
 * `fault` to spoil an answer and `hold` to delay one until the returned function is called, and
 * they stub routes where the content itself matters. `requests` then tells what the server was
 * asked, which the page alone wouldn't show. A fault, hold or stub has to be in place before the
 * step that triggers the request.
 */
import { button, doubleTap, expect, heading, tab, test, type Page } from './road'
import { fault, hold, requests, signIn } from './sandbox'

const comments = (page: Page) => page.locator('.comments').getByRole('article')
const composer = (page: Page, title: string) => page.getByRole('dialog', { name: title })

test('articles by class: by tab, panel and swipe; each list goes on where it was', async ({ page }) => {
  await page.goto('/m/pages/web/tzx')
  // Panes out of view are inert. A locator is looked up anew at each use, so `shown` and `cards`
  // follow whichever pane is in front after a change of class.
  const shown = page.locator('.side-pane:not([inert])')
  const cards = shown.getByRole('link')
  await expect(cards).toHaveCount(10)
  // Bringing the last card into view makes the list fetch its second page, with four more
  // articles.
  await cards.last().scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(14)

  await page.getByRole('tab', { name: '种植养护' }).click()
  await expect(cards).toHaveCount(4)
  await button(page, '全部分类').click()
  await page.getByRole('group', { name: '全部分类' }).getByRole('button', { name: '市场行情' }).click()
  await expect(cards).toHaveCount(1)
  // The tab chosen through the panel must be scrolled into the bar; the ratio leaves room for a
  // sliver cut off at the edge.
  await expect(page.getByRole('tab', { name: '市场行情' })).toBeInViewport({ ratio: 0.98 })
  // "Back" closes the panel first.
  await page.goBack()
  await expect(page.getByRole('group', { name: '全部分类' })).toBeHidden()

  await cards.first().click()
  await expect(heading(page, '花岗岩板材价格小幅回落')).toBeVisible()
  await page.goBack()
  await expect(cards).toHaveCount(1)
  await expect(page.getByRole('tab', { name: '市场行情' })).toHaveAttribute('aria-selected', 'true')
  // Two pages of the first class and one of each of the others. There is no fifth entry, so coming
  // back from the article showed the kept list without asking again.
  expect((await requests(page, 'tzx/article_list')).map(({ fields }) => [fields.class_id, fields.curpage])).toEqual([['0', '1'], ['0', '2'], ['1', '1'], ['6', '1']])
})

test('an article is read, agreed with and talked about; what was typed survives the sign-in', async ({ page }) => {
  await page.goto('/m/pages/web/tzxinfo?id=1')
  await expect(comments(page)).toHaveCount(10)
  await page.getByText('点击加载更多').click()
  await expect(comments(page)).toHaveCount(12)
  await expect(page.getByText('没有更多数据了')).toBeVisible()

  // A guest's thumb opens the login page and sends nothing.
  await button(page, '赞').click()
  await expect(heading(page, '账户登陆')).toBeVisible()
  await page.goBack()
  expect(await requests(page, 'tzx/article_up')).toEqual([])

  const question = comments(page).filter({ hasText: '北方还要加一层防寒布' })
  await question.getByRole('button', { name: '回复' }).click()
  const reply = composer(page, '回复：庭院李姐')
  // Four characters, one short of the least that is accepted.
  await reply.getByRole('textbox').fill('四个字啊')
  await button(page, '确定').click()
  await expect(page.getByText('内容不得低于5个字符')).toBeVisible()
  // The refusal has closed the composer, so it is opened again.
  await question.getByRole('button', { name: '回复' }).click()
  // Markup on purpose: further down it must appear word for word as text instead of becoming an
  // image.
  await reply.getByRole('textbox').fill('<img src=x onerror=alert(1)> 哪种布？')
  await button(page, '确定').click()
  await page.getByRole('alertdialog').filter({ hasText: '请登陆！' }).getByRole('button').last().click()
  await expect(heading(page, '账户登陆')).toBeVisible()
  await signIn(page)
  await page.goBack()

  // Nothing is typed this time; what gets sent is the text kept from before the sign-in.
  await question.getByRole('button', { name: '回复' }).click()
  await button(page, '确定').click()
  // Twelve comments were on show, so ten mean that the list has started again at its first page,
  // with the new reply at the top.
  await expect(comments(page)).toHaveCount(10)
  await expect(comments(page).first()).toContainText('<img src=x onerror=alert(1)> 哪种布？')
  await expect(comments(page).first()).toContainText('Re:庭院李姐北方还要加一层防寒布。')
  await button(page, '赞').click()
  await expect(button(page, '赞')).toHaveText('1')

  // Nobody writes it twice because the answer got lost, or takes an older one of his for it.
  const again = async () => {
    await page.getByRole('button', { name: /^发表评论/ }).click()
    await composer(page, '发表评论').getByRole('textbox').fill('这条没有回音')
    await button(page, '确定').click()
  }
  // The comment does arrive here and just the answer is missing, so the page has to find out by
  // itself that it succeeded.
  await fault(page, { action: 'tzx/comment_save', kind: 'unanswered' })
  await again()
  await expect(page.getByText('评论成功')).toBeVisible()
  await expect(comments(page).first()).toContainText('这条没有回音')
  // Twelve comments at the start, then the reply, then this one. A comment sent twice would make
  // it 15.
  await expect(button(page, '发表评论(14)')).toBeVisible()
  await expect(button(page, '赞')).toHaveText('1')
  // What is typed meanwhile stands behind what was refused.
  const refuse = await hold(page, 'tzx/comment_save', 1)
  await fault(page, { action: 'tzx/comment_save', kind: 'refuse', text: '评论太频繁' })
  await again()
  await page.getByRole('button', { name: /^发表评论/ }).click()
  await composer(page, '发表评论').getByRole('textbox').fill('还有一句')
  // Lets the refusal through now that the second text is in the composer.
  refuse()
  await expect(page.getByText('评论太频繁')).toBeVisible()
  await expect(composer(page, '发表评论').getByRole('textbox')).toHaveValue('这条没有回音\n还有一句')
  // Leaves no draft behind, so that the next comment starts from an empty field.
  await composer(page, '发表评论').getByRole('textbox').fill('')
  await page.goBack()
  await fault(page, { action: 'tzx/comment_save', kind: 'lost' })
  // Must come before the comment is sent, so that the waiting times the page sets from then on run
  // on the controllable clock.
  await page.clock.install()
  // The same words as the comment that got through earlier. That older one stands in the list and
  // must not be taken as proof that this one has arrived.
  await again()
  await expect(page.getByText('没有收到回复，正在确认…')).toBeVisible()
  // Moves the page's clock on by 21 seconds without waiting for them; by then the page has to have
  // given up.
  await page.clock.fastForward(21_000)
  await expect(page.getByText('没有提交成功，请检查网络后重试')).toBeVisible()
  await page.getByRole('button', { name: /^发表评论/ }).click()
  await expect(composer(page, '发表评论').getByRole('textbox')).toHaveValue('这条没有回音')
})

test('of a comment that travels while its page is dropped, and the next one, only what has not arrived is offered again', async ({ page }) => {
  await page.goto('/m/pages/web/scan')
  await signIn(page)
  const text = composer(page, '发表评论').getByRole('textbox')
  const write = async (words: string) => {
    await page.getByRole('button', { name: /^发表评论/ }).click()
    // The field has to be empty even while the first comment is still travelling; its text comes
    // back just if it turns out not to have arrived.
    await expect(text).toHaveValue('')
    await text.fill(words)
  }
  // In the first round the comment reaches the server, so just the second text is left. In the
  // second round it doesn't, and both texts come back in the order they were written. Each round
  // has its own article, which keeps their drafts apart.
  for (const [id, hasArrived, left] of [[1, true, '还有第二条'], [2, false, '路上的第一条\n还有第二条']] as const) {
    await page.goto(`/m/pages/web/tzxinfo?id=${id}`)
    const sent = page.waitForRequest(/comment_save/)
    // `route.fetch()` hands the request to the server without passing the answer to the page;
    // without it the request goes nowhere. In both cases the page is left waiting.
    await page.route(/comment_save/, async (route) => void (hasArrived && (await route.fetch())), { times: 1 })
    await write('路上的第一条')
    await button(page, '确定').click()
    await sent
    await write('还有第二条')
    // Seeing the request leave the page doesn't mean that the server has it. A reload before that
    // would turn this round into the other one.
    if (hasArrived) await expect.poll(() => requests(page, 'tzx/comment_save')).toHaveLength(1)
    await page.reload()
    await page.getByRole('button', { name: /^发表评论/ }).click()
    await expect(text).toHaveValue(left)
  }
})

test('the last class tapped decides which cases are shown; a case is commented on, and its store kept', async ({ page }) => {
  await page.goto('/m/pages/web/gallery')
  const cases = page.locator('.paged-list').getByRole('link')
  await expect(cases).toHaveCount(10)
  // Keeps back the answer for the class tapped first, so that it comes in after the one for the
  // second.
  const reply = await hold(page, 'service/picture_list', 1)
  await button(page, '公园绿地').click()
  await button(page, '屋顶花园').click()
  await expect(cases).toHaveCount(2)
  reply()
  // The late answer is in by now or still coming; the case of the second class must be there to be
  // opened.
  await cases.filter({ hasText: '滨江屋顶花园' }).click()
  await expect(heading(page, '滨江屋顶花园')).toBeVisible()

  await signIn(page)
  await button(page, '收藏店铺').click()
  await page.getByRole('alertdialog').filter({ hasText: '收藏成功' }).getByRole('button').click()
  await expect(button(page, '收藏店铺')).toHaveAttribute('aria-pressed', 'true')
  // A second tap doesn't undo the first: the page says that the store is already kept.
  await button(page, '收藏店铺').click()
  await page.getByRole('alertdialog').filter({ hasText: '您已经收藏过该店铺' }).getByRole('button').click()

  await button(page, '发表评论').click()
  await composer(page, '发表评论').getByRole('textbox').fill('花箱用的什么木头？')
  // Two quick taps must make one comment, which the count of 1 in the link and in the list
  // confirms below.
  await doubleTap(composer(page, '发表评论').getByRole('button', { name: '确定' }))
  await expect(page.getByText('评论成功')).toBeVisible()
  await expect(composer(page, '发表评论')).toBeHidden()
  await page.getByRole('link', { name: '全部评论 1' }).click()
  await expect(comments(page)).toHaveCount(1)
  await expect(comments(page)).toContainText('花箱用的什么木头？')
})

test('the feed plays the video in view, and only that one; a guest who keeps a store signs in first', async ({ page }) => {
  await page.goto('/m/pages/index')
  await page.locator('.video-classes').getByRole('button', { name: /石材矿山/ }).click()
  await expect(button(page, '石材矿山')).toHaveAttribute('aria-pressed', 'true')
  await button(page, '苗圃直采').click()

  // Gives the ids of the videos that are running. An entry without a video element yields
  // undefined, which isn't false, and so is left out.
  const playing = () => page.locator('[data-video]').evaluateAll((all) => all.flatMap((one) => (one.querySelector('video')?.paused === false ? [one.getAttribute('data-video')] : [])))
  // Scrolls until the video's top is 100 pixels below that of its scroller. With the video at 700
  // and the scroller at 50 it moves by 550, which puts the video at 150.
  const bringUp = (id: string) => page.locator(`[data-video="${id}"]`).evaluate((video) => {
    const scroller = video.closest('.page-scroll')!
    scroller.scrollTop += video.getBoundingClientRect().top - scroller.getBoundingClientRect().top - 100
  })
  await expect(page.locator('[data-video="1"] video')).toBeVisible()
  expect(await playing()).toEqual([])
  await bringUp('1')
  await expect.poll(playing).toEqual(['1'])
  await bringUp('2')
  await expect.poll(playing).toEqual(['2'])
  await tab(page, '首页').click()
  // The feed must also fall silent when another tab covers it.
  await expect.poll(playing).toEqual([])
  await tab(page, '视频直采').click()

  const keep = page.locator('.card').filter({ has: page.locator('[data-video="2"]') }).getByRole('button', { name: '收藏' })
  await keep.click()
  await page.getByRole('alertdialog').filter({ hasText: '请登陆！' }).getByRole('button').last().click()
  await expect(heading(page, '账户登陆')).toBeVisible()
  await signIn(page)
  await page.goBack()
  // Signing in doesn't carry out the interrupted tap, so it is made again.
  await keep.click()
  await page.getByRole('alertdialog').getByRole('button').click()
  await expect(keep).toHaveAttribute('aria-pressed', 'true')
})

test('a video tab that failed to load gets its classes too when it is loaded again', async ({ page }) => {
  // Both requests fail, the one for the classes and the one for the videos, and a single reload
  // has to bring back both.
  for (const action of ['video_list/cate_list', 'video_list/index']) await fault(page, { action, kind: 'garbage' })
  await page.goto('/m/pages/videoBuy')
  await button(page, '重新加载').click()
  await expect(button(page, '石材矿山')).toBeVisible()
  await expect(page.locator('[data-video="1"]')).toBeVisible()
})

test('without the usual video class the first one opens, and the marked one is always the one on show', async ({ page }) => {
  const classes = [{ id: 3, name: '石材矿山' }, { id: 4, name: '工厂探访' }]
  await page.route(/app=video_list&zeb=cate_list/, (route) => route.fulfill({ json: { code: 200, datas: { cate_list: classes } } }))
  await page.goto('/m/pages/videoBuy')
  // Comparing with a single text needs exactly one match, so two marked classes would fail here as
  // well.
  const chosen = page.getByRole('navigation', { name: '视频分类' }).locator('[aria-pressed=true]')
  await expect(chosen).toHaveText('石材矿山')
  await expect(page.locator('[data-video="6"]')).toBeVisible()
  await button(page, '工厂探访').click()
  await expect(chosen).toHaveText('工厂探访')
  // The page first asks for class 2, which the stubbed list lacks, then for 3 as the first in the
  // list, and for 4 after the tap.
  expect((await requests(page, 'video_list/index')).map(({ fields }) => fields.id)).toEqual(['2', '3', '4'])
})

test('help opens articles and other sites, with their whole address; a missing text leads back', async ({ page }) => {
  await page.goto('/m/pages/main/question')
  await page.getByRole('link', { name: '收到的苗木有损伤怎么办？' }).click()
  await expect(heading(page, '收到的苗木有损伤怎么办？')).toBeVisible()
  await expect(page.getByText('请在签收当天拍下')).toBeVisible()
  await page.goBack()
  // Answers for the other site, so the test needs no network beyond the server under test.
  await page.route('https://example.com/**', (route) => route.fulfill({ body: 'standard' }))
  await page.getByRole('link', { name: /城市绿化养护标准/ }).click()
  // The part after "?" and the one after "#" must both survive being handed from page to page.
  await expect(page.getByRole('link', { name: '在浏览器中打开' })).toHaveAttribute('href', 'https://example.com/standard?part=2&lang=zh#care')
  await page.goBack()

  await page.goto('/m/pages/main/newsinfo?newid=999')
  await expect(page.getByText('文章不存在')).toBeVisible()
  await expect(tab(page, '首页')).toHaveAttribute('aria-current', 'page')
})

// Neither link is an ordinary HTML anchor with an href: one is an area of an image map, the other
// an SVG anchor with its address in xlink:href. Code that looks just for the usual kind would let
// the browser leave the app.
for (const [what, markup] of [
  ['an area of a picture', '<img src="/m/static/nopic.png" width="200" usemap="#map"><map name="map"><area href="https://example.com/x" coords="0,0,200,200"></map>'],
  ['a part of a drawing', '<svg width="200" height="200"><a xlink:href="https://example.com/x"><rect width="200" height="200"/></a></svg>'],
] as const) {
  test(`a link on ${what} leads to the page for other sites, not out of the app`, async ({ page }) => {
    await page.route(/app=document&zeb=agreement/, (route) => route.fulfill({ json: { code: 200, datas: { doc_title: '图', doc_content: markup } } }))
    await page.route('https://example.com/**', (route) => route.fulfill({ body: 'elsewhere' }))
    await page.goto('/m/pages/main/document?code=agreement')
    // The point 50, 50 lies inside both the area and the rectangle, which measure 200 by 200.
    await page.locator('.rich-text :is(img, rect)').click({ position: { x: 50, y: 50 } })
    await expect(page.getByRole('link', { name: '在浏览器中打开' })).toHaveAttribute('href', 'https://example.com/x')
  })
}

test('the about page copies the contacts and leads to the agreement', async ({ page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.goto('/m/pages/main/about')
  await page.getByRole('button', { name: /联系我们/ }).click()
  // The message confirms that copying is done; the clipboard is read after it.
  await expect(page.getByText('邮箱复制成功，快去联系吧')).toBeVisible()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('service@arbena.example')
  await page.getByRole('link', { name: '服务协议' }).click()
  await expect(heading(page, 'Arbena服务协议')).toBeVisible()
})
