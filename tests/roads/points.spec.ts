/*
 * Spends a member's points on vouchers, red packets and gifts against the sandbox back end.
 * Vouchers and red packets go from the offer through a question to the exchange, gifts through a
 * cart and a confirmation page with an address. The checks follow the points from 3680 downwards
 * and count the requests that spend them. Lost, late, altered or garbled replies, reloads, other
 * tabs and a second phone come in between, to show that points are spent once and for what was on
 * the screen.
 */
import { button, doubleTap, expect, heading, openAsMember, rowWith, signInByPassword, test, type Page } from './road'
import { fault, hold, requests, signIn } from './sandbox'

const centre = '/m/pages/web/pointmall'
/** A voucher or red packet by its value. */
const offer = (page: Page, name: string) => page.getByRole('article', { name, exact: true }).locator('visible=true')
/**
 * Only taps the button. A sign-in, a refusal or the question may follow, and the caller deals with
 * whichever comes.
 */
const exchange = (page: Page, name: string) => offer(page, name).getByRole('button', { name: '立即兑换' }).tap()
const question = (page: Page) => page.getByRole('alertdialog')
/**
 * Waits for the exact figure, so "3480" can't pass for another number that contains it. It returns
 * the promise of the check, which has to be awaited.
 */
const points = (page: Page, figure: string) => expect(page.getByRole('link', { name: `${figure} 我的积分`, exact: true })).toBeVisible()

test('a guest looks around, signs in and stands where he was; what he gets for points is told everywhere', async ({ page }) => {
  await page.goto(centre)
  await points(page, '0')
  // A guest's tap leads to the sign-in. Afterwards the page has to show the member's points and
  // the same offer still in view.
  await exchange(page, '20元平台通用红包')
  await signInByPassword(page)
  await points(page, '3680')
  await expect(offer(page, '20元平台通用红包')).toBeInViewport()

  // These offers are turned down at the first tap; the check after the loop makes sure that no
  // question was opened for them.
  for (const [name, refusal] of [
    ['5元平台通用红包', '红包已兑换完'],
    ['80元平台通用红包', '您的会员级别不够，暂时不能兑换该红包'],
    ['20元官方店铺', '代金券已兑换完'],
  ] as const) {
    await exchange(page, name)
    await expect(page.getByText(refusal)).toBeVisible()
  }
  await expect(question(page)).toBeHidden()

  await exchange(page, '20元平台通用红包')
  await expect(question(page)).toContainText('您将兑换20元红包券一张，这将花费您200积分')
  // Cancelling costs nothing, and the double tap that follows pays once: 3680 - 200 = 3480.
  await question(page).getByRole('button', { name: '取消' }).tap()
  await exchange(page, '20元平台通用红包')
  await doubleTap(question(page).getByRole('button', { name: '兑换' }))
  await expect(page.getByText('兑换成功')).toBeVisible()
  await points(page, '3480')
  expect(await requests(page, 'member_points/redpacketexchange')).toHaveLength(1)

  await page.getByRole('link', { name: /可用红包$/ }).tap()
  await expect(page.getByText('满200.00可用')).toBeVisible()
  await page.goto('/m/pages/my/points')
  await expect(page.getByText('-200', { exact: true })).toBeVisible()
})

test('a voucher whose reply gets lost is paid once', async ({ page }) => {
  await openAsMember(page, '/m/pages/main/pvoucher')
  // The exchange is carried out but its answer is lost. The page has to find out that it worked
  // instead of sending it again, so 3680 - 100 = 3580 is left.
  await fault(page, { action: 'member_points/voucherexchange', kind: 'unanswered' })
  await exchange(page, '10元官方店铺')
  await question(page).getByRole('button', { name: '兑换' }).tap()
  await expect(page.getByText('兑换成功')).toBeVisible()
  expect(await requests(page, 'member_points/voucherexchange')).toHaveLength(1)
  await page.goto(centre)
  await points(page, '3580')
})

test('a voucher and a red packet are had though nothing else answers', async ({ page }) => {
  await openAsMember(page, centre)
  for (const [name, kind, lists] of [
    ['10元官方店铺', 'refuse', ['points/exchange_voucher', 'member_voucher/voucher_list']],
    ['20元平台通用红包', 'slow', ['points/exchange_redpacket', 'member_redpacket/redpacket_list']],
  ] as const) {
    // The lists around the exchange fail, refused in one round and a minute late in the other.
    // Nine times is enough to catch repeated attempts too, so the exchange has to manage without
    // them.
    for (const action of lists) await fault(page, { action, kind, milliseconds: 60_000, times: 9 })
    await exchange(page, name)
    await question(page).getByRole('button', { name: '兑换' }).tap()
    await expect(page.getByText('兑换成功')).toBeVisible()
    // The notice must be gone before the next round, or that round would take the old one for its
    // own.
    await expect(page.getByText('兑换成功')).toBeHidden()
  }
  // 3680 - 100 for the voucher - 200 for the red packet.
  await points(page, '3380')
})

test('a voucher is had for no other points than those that were shown', async ({ page }) => {
  await openAsMember(page, '/m/pages/main/pvoucher')
  await exchange(page, '10元官方店铺')
  await expect(question(page)).toContainText('这将花费您100积分')
  // Set up only after the question has shown 100 points, so the price changes between the question
  // and the answer.
  await page.route('**/*zeb=exchange_voucher*', async (route) => {
    const response = await route.fetch()
    // Changes just the reply, not the back end's price. There is one group in the pattern, so
    // "$1300" means that group followed by 300; the \b leaves a price such as 1000 alone.
    await route.fulfill({ response, body: (await response.text()).replace(/("voucher_t_points":"?)100\b/g, '$1300') })
  })
  await question(page).getByRole('button', { name: '兑换' }).tap()
  await expect(page.getByText('兑换条件已变化，请核对后再兑换')).toBeVisible()
  await expect(offer(page, '10元官方店铺')).toContainText('300')
  // The first "yes" was for 100 points and sent nothing. The second follows a question asked after
  // 300 was on display, so it goes through, and the count is 1.
  await exchange(page, '10元官方店铺')
  await question(page).getByRole('button', { name: '兑换' }).tap()
  await expect(page.getByText('兑换成功')).toBeVisible()
  expect(await requests(page, 'member_points/voucherexchange')).toHaveLength(1)
})

test('what was had on one page or tab can be had again on another', async ({ page, context }) => {
  await openAsMember(page, centre)
  const other = await context.newPage()
  await other.goto(centre)
  // Doesn't wait for the outcome, because the second tab gets another question before its exchange
  // goes out.
  const take = async (where = page) => {
    await exchange(where, '10元官方店铺')
    await question(where).getByRole('button', { name: '兑换' }).tap()
  }
  await page.getByRole('link', { name: '更多>>' }).first().tap()
  await take()
  await expect(page.getByText('兑换成功')).toBeVisible()
  // The page that was left has to show the new points when the buyer returns to it, 3680 - 100 =
  // 3580.
  await page.goBack()
  await points(page, '3580')
  await take()
  await points(page, '3480')

  await take(other)
  // The voucher has already been had in the other tab, so this one asks before it submits again.
  // The result, 3380, then shows in both tabs without a reload.
  await button(other, '再次提交').tap()
  await points(other, '3380')
  await points(page, '3380')
})

test('gifts go through the exchange cart to another address, once', async ({ page }) => {
  await page.goto(centre)
  await page.getByRole('link', { name: '更多>>' }).last().tap()
  await page.getByRole('link', { name: /^迷你盆景/ }).locator('visible=true').tap()
  await button(page, '加入兑换车').tap()
  await button(page, '登入').tap()
  await signInByPassword(page)
  // The tap made as a guest only led to the sign-in, so the gift has to be added again.
  await button(page, '加入兑换车').tap()
  await page.getByRole('link', { name: '兑换车，1种礼品' }).tap()

  const line = page.getByRole('listitem', { name: /^迷你盆景/ })
  // More than the stock is refused and the field returns to the last good number, 1.
  await line.getByRole('textbox', { name: '数量' }).fill('99')
  await line.getByRole('textbox', { name: '数量' }).press('Enter')
  await expect(page.getByText('礼品库存不足')).toBeVisible()
  await expect(line.getByRole('textbox', { name: '数量' })).toHaveValue('1')
  // Makes it two, at 150 points each: the 300 on the confirmation page.
  await line.getByRole('button', { name: '增加' }).tap()
  await button(page, '确认兑换').tap()

  await expect(heading(page, '确认兑换信息')).toBeVisible()
  await page.getByRole('button', { name: /西溪花园/ }).tap()
  await page.getByRole('radio', { name: /世纪大道/ }).tap()
  await page.getByPlaceholder('备注留言').fill('放门口')
  await expect(page.getByText('所需总积分：300积分').locator('visible=true')).toBeVisible()
  // A lost answer and a double tap together: still just one request may go out, with the address
  // and the message chosen above.
  await fault(page, { action: 'member_points/pointcart_step2', kind: 'unanswered' })
  await doubleTap(button(page, '确认兑换').locator('visible=true'))

  await expect(await rowWith(page.getByRole('article'), '500000000013')).toContainText('合计（积分）300')
  const sent = await requests(page, 'member_points/pointcart_step2')
  expect(sent.map(({ fields }) => [fields.address_options, fields.pcart_message])).toEqual([['2', '放门口']])
  // Going back must lead to the emptied cart and not to a confirmation that could be sent again.
  await page.goBack()
  await expect(page.getByText('暂无商品加入对换车')).toBeVisible()
})

test('gifts that are being exchanged while the page is loaded again are paid once', async ({ page }) => {
  await openAsMember(page, '/m/pages/web/pgoodsinfo?id=2')
  await button(page, '加入兑换车').tap()
  await expect(page.getByRole('link', { name: '兑换车，1种礼品' })).toBeVisible()
  await page.goto('/m/pages/web/pcartstep')
  await fault(page, { action: 'member_points/pointcart_step2', kind: 'slow', milliseconds: 2000 })
  await button(page, '确认兑换').tap()
  // Waits until the request has reached the back end. A reload before that could cut it off
  // unsent, and the test would prove nothing.
  await expect.poll(async () => (await requests(page, 'member_points/pointcart_step2')).length).toBe(1)
  await page.reload()
  await expect(heading(page, '兑换记录')).toBeVisible()
  await page.goto(centre)
  // 3680 - 150: the reload during the exchange has not paid a second time.
  await points(page, '3530')
})

test('the confirmation tells what the cart costs now, whichever tab has changed it', async ({ page, context }) => {
  await openAsMember(page, '/m/pages/web/pgoodsinfo?id=2')
  await button(page, '加入兑换车').tap()
  await page.getByRole('link', { name: '兑换车，1种礼品' }).tap()
  await button(page, '确认兑换').tap()
  await expect(heading(page, '确认兑换信息')).toBeVisible()
  const total = page.getByText('所需总积分：').locator('visible=true')
  await expect(total).toContainText('150')
  const other = await context.newPage()
  await other.goto('/m/pages/web/pgoodsinfo?id=1')
  await button(other, '加入兑换车').tap()
  // The other tab's gift costs 80, so the open confirmation goes from 150 to 230 without being
  // touched.
  await expect(total).toContainText('230')
  await page.goBack()
  await expect(page.getByRole('listitem')).toHaveCount(2)
  await other.goto('/m/pages/web/pgoodscart')
  await other.getByRole('button', { name: '删除' }).first().tap()
  await expect(page.getByRole('listitem')).toHaveCount(1)
})

test('gifts go where and for what was seen last, however late the replies and whatever another phone adds', async ({ page, newPhone }) => {
  await openAsMember(page, '/m/pages/web/pgoodsinfo?id=2')
  await button(page, '加入兑换车').tap()
  await expect(page.getByRole('link', { name: '兑换车，1种礼品' })).toBeVisible()
  // An unreadable reply must end in an offer to load again, not in a broken page.
  await fault(page, { action: 'member_points/pointcart_step1', kind: 'garbage' })
  await page.goto('/m/pages/web/pcartstep')
  await button(page, '重新加载').tap()

  const place = page.getByRole('button', { name: '收货人：' })
  const choose = async (address: string) => {
    await place.tap()
    await page.getByRole('radio', { name: address }).tap()
  }
  await expect(place).toBeVisible()
  // Keeps back the reply for the first address until the second has been chosen, so the older
  // answer arrives last. It must not replace the newer choice, not even after a reload.
  const reply = await hold(page, 'member_points/pointcart_step1', 1)
  // The waiting begins before the reply is released, since an event that has already passed would
  // be missed.
  const lateReply = page.waitForEvent('requestfinished', (request) => request.url().includes('address_id=4'))
  await choose('拉萨市')
  await choose('世纪大道')
  reply()
  await lateReply
  await page.reload()
  await expect(place).toContainText('世纪大道')

  const other = await newPhone()
  await openAsMember(other, '/m/pages/web/pgoodsinfo?id=1')
  await button(other, '加入兑换车').tap()
  await expect(other.getByRole('link', { name: '兑换车，2种礼品' })).toBeVisible()
  const total = page.getByText('所需总积分：')
  // Another phone shares no browser storage with this page, so the total is still the old 150 and
  // only the tap below reveals the change.
  await expect(total).toContainText('150')
  await button(page, '确认兑换').tap()
  await expect(page.getByText('兑换信息已变化，请核对后再兑换')).toBeVisible()
  await expect(total).toContainText('230')
  expect(await requests(page, 'member_points/pointcart_step2')).toEqual([])
  // The first tap only brought the total up to 230 and sent nothing. This one confirms what is now
  // in sight.
  await button(page, '确认兑换').tap()
  await expect(heading(page, '兑换记录')).toBeVisible()
  expect((await requests(page, 'member_points/pointcart_step2')).map(({ fields }) => fields.address_options)).toEqual(['2'])
})

test('who has no address is led to the form, and the new one is taken', async ({ page }) => {
  await openAsMember(page, '/m/pages/web/pgoodsinfo?id=1', '13900000003')
  await button(page, '加入兑换车').tap()
  await page.getByRole('link', { name: '兑换车，1种礼品' }).tap()
  await button(page, '确认兑换').tap()
  await expect(question(page)).toContainText('请先添加收货地址~')
  // Declining leaves the buyer in the cart; only the second time does he go on to the form.
  await question(page).getByRole('button', { name: '取消' }).tap()
  await expect(heading(page, '兑换车')).toBeVisible()
  await button(page, '确认兑换').tap()
  await question(page).getByRole('button', { name: '确定' }).tap()
  await page.getByLabel('收货人：').fill('王小树')
  await page.getByLabel('手机号：').fill('13900000009')
  await page.getByRole('button', { name: '选择地区：' }).tap()
  await button(page, '确定').tap()
  await page.getByLabel('详细地址：').fill('花园路8号')
  await button(page, '提交').tap()
  await expect(page.getByRole('button', { name: '收货人：王小树' })).toContainText('花园路8号')

  await button(page, '确认兑换').locator('visible=true').tap()
  // A refusal for lack of points leaves the confirmation usable and the gift in the cart, where it
  // can still be deleted.
  await expect(page.getByText('积分不足')).toBeVisible()
  await expect(button(page, '确认兑换').locator('visible=true')).toBeVisible()
  await page.goBack()
  await page.getByRole('listitem').getByRole('button', { name: '删除' }).tap()
  await expect(page.getByText('暂无商品加入对换车')).toBeVisible()
})

test('a red packet is claimed from its own page, and a wrong link says so', async ({ page }) => {
  await page.goto('/m/pages/web/redpacket?rptid=1')
  await signIn(page)
  await button(page, '免费领取').tap()
  await expect(question(page)).toContainText('您将领取15元红包券一张')
  // A free red packet must not mention a cost, while the next one, which takes 200 points, must
  // name it.
  await expect(question(page)).not.toContainText('花费')
  await question(page).getByRole('button', { name: '领取' }).tap()
  await expect(page.getByText('领取成功')).toBeVisible()

  await page.goto('/m/pages/web/redpacket?rptid=2')
  await button(page, '积分兑换').tap()
  await expect(question(page)).toContainText('这将花费您200积分')
  await page.goto('/m/pages/web/redpacket?rptid=99')
  // The message has to appear just once, and there is no button to load again, as that wouldn't
  // make the red packet exist.
  await expect(page.getByText('红包不存在')).toHaveCount(1)
  await expect(button(page, '重新加载')).toBeHidden()
})
