/*
 * Takes a member through refunds and returns, from the form to the money. The member's steps go
 * through the pages, the seller's through `sellerDoes`, and the outcome is compared with the
 * sandbox's ledger and recorded requests. Faults are set right before the submit that is to meet
 * them, and the same form is then sent again, to show that nothing typed was lost. Amounts are in
 * yuan on the page and in hundredths in the ledger.
 */
import { button, chooseFile, expect, heading, openAsMember, rowWith, test, type Page } from './road'
import { fault, requests, sandboxState, sellerDoes, signIn } from './sandbox'

/** As heavy as phones make them, and all black. */
function photo(width = 1800, height = 240): Buffer {
  // 1800 × 240 × 3 + 54 is 1,296,054 bytes, far above the 300,000 up to which `shrinkPicture`
  // leaves a file alone. `alloc` fills with zeros, hence the black. BMP rows must be multiples of
  // four bytes: 1800 × 3 = 5400 is one, but another width may need padding.
  const picture = Buffer.alloc(54 + width * height * 3)
  picture.write('BM')
  picture.writeUInt32LE(picture.length, 2)
  // Where the pixels begin: after 14 bytes of file header and the 40 of the header that follows
  // it.
  picture.writeUInt32LE(54, 10)
  picture.writeUInt32LE(40, 14)
  picture.writeInt32LE(width, 18)
  picture.writeInt32LE(height, 22)
  picture.writeUInt16LE(1, 26)
  picture.writeUInt16LE(24, 28)
  return picture
}

async function addPicture(page: Page, slot: number): Promise<void> {
  await chooseFile(button(page, `添加图片${slot}`), { name: `${slot}.bmp`, mimeType: 'image/bmp', buffer: photo() })
  // Waits until the slot is filled, so that a submit can't overtake the picture.
  await expect(button(page, `删除图片${slot}`)).toBeVisible()
}

const open = async (page: Page, path: string) => {
  await openAsMember(page, `/m/pages/my/${path}`)
}
const reason = (page: Page) => page.getByLabel('退款说明')
const submit = (page: Page) => button(page, '提交')
/**
 * What member 1 has in the deposit purse, summed from the ledger. Tests compare it before and
 * after a payment, so they don't depend on the amount at the start.
 */
const balance = async (page: Page) =>
  (await sandboxState(page)).ledger.filter(({ memberId, purse }) => memberId === 1 && purse === 'deposit').reduce((sum, { amount }) => sum + amount, 0)

test('from the list of orders over an evaluation to a return, which is followed to its end', async ({ page }) => {
  // Triples the time limit for this long road.
  test.slow()
  await open(page, 'orderlist?state=state_noeval')
  const order = page.getByRole('article', { name: '订单 800000000011' })
  await order.getByRole('link', { name: '评价订单' }).click()
  await page.getByRole('textbox').first().fill('有一盆不太好')
  await submit(page).click()
  await expect(heading(page, '订单列表')).toBeVisible()
  await expect(order).toHaveCount(0)

  // Once evaluated, the order has left the list it was found in, so it is looked up among all
  // orders.
  await page.getByRole('tab', { name: '全部' }).click()
  await order.getByRole('link', { name: '月季家庭套装' }).click()
  await page.getByRole('link', { name: '退货' }).first().click()
  // Three decimals are one too many: the form says so and puts the focus into the field.
  await page.getByLabel('退款金额').fill('88.001')
  await submit(page).click()
  await expect(page.getByText('退款金额：请输入金额，最多两位小数')).toBeVisible()
  await expect(page.getByLabel('退款金额')).toBeFocused()
  await page.getByLabel('退款金额').fill('88')
  // More than can be returned; with 1 the form goes on.
  await page.getByLabel('退货数量').fill('3')
  await submit(page).click()
  await expect(page.getByText('退款数量不能为空，或不能超过可退数量')).toBeVisible()
  await page.getByLabel('退货数量').fill('1')
  await button(page, '退款原因 商品与描述不符').click()
  await button(page, '质量问题').click()
  await reason(page).fill('叶子发黄')
  await addPicture(page, 1)
  // Slot 2 stays empty, and the gap must do no harm: two pictures are expected in the details
  // below.
  await addPicture(page, 3)

  await fault(page, { action: 'member_refund/refund_post', kind: 'refuse', text: '系统繁忙' })
  await submit(page).click()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await fault(page, { action: 'member_refund/refund_post', kind: 'lost' })
  // Installed before the submit, so that the timers which the page then starts follow the test's
  // clock and the wait takes no real time.
  await page.clock.install()
  await submit(page).click()
  await expect(button(page, '正在确认…')).toBeDisabled()
  // Only after a while does a missing record say that nothing has arrived.
  await page.clock.fastForward(21_000)
  await expect(page.getByText('没有提交成功，请检查网络后重试')).toBeVisible()
  // After a refusal and a loss the same form goes out as it stands, this time with a double tap.
  await submit(page).dblclick()

  await expect(page.getByRole('tab', { name: '退货列表' })).toHaveAttribute('aria-selected', 'true')
  const card = await rowWith(page.getByRole('article'), '￥88.00')
  await expect(card).toContainText('待审核')
  // The newest refund in the sandbox is the one just sent; its number names the seller's steps.
  const { id } = (await sandboxState(page)).refunds.at(-1)!
  // In this order, and without `pay`: that follows below, right after the balance has been read.
  for (const step of ['agree', 'ship', 'arrive']) await sellerDoes(page, `refund-${id}-${step}`)
  await card.getByRole('link', { name: '退款详情' }).click()
  for (const text of ['质量问题', '88.00', '叶子发黄', '商家已收货']) await expect(page.getByText(text, { exact: true })).toBeVisible()
  await expect(page.getByRole('img', { name: '退款凭证' })).toHaveCount(2)

  await page.goBack()
  // The card said 待审核 when it was left, so going back has to show the new state and not the old
  // list.
  await expect(card).toContainText('商家已收货')
  await page.goBack()
  await expect(page.getByText('退款/退货中...')).toBeVisible()

  const before = await balance(page)
  await sellerDoes(page, `refund-${id}-pay`)
  await page.reload()
  // Waits for the loaded order first, since `toBeHidden` would also hold on a page that is still
  // empty.
  await expect(page.getByText('订单状态')).toBeVisible()
  await expect(page.getByText('退款/退货中...')).toBeHidden()
  // ￥88.00 is 8800 in the ledger.
  expect(await balance(page)).toBe(before + 8800)
})

test('what was typed outlives an ended session and a reload', async ({ page }) => {
  await open(page, 'refund?oid=3&gid=3')
  await page.getByLabel('退款金额').fill('100')
  await reason(page).fill('花苞掉了一半')
  await addPicture(page, 2)
  await fault(page, { action: 'member_refund/refund_post', kind: 'end' })
  await submit(page).click()
  await expect(heading(page, '账户登陆')).toBeVisible()

  await signIn(page)
  // Opens the page anew, so the words must come from what was stored and not from memory.
  await page.goto('/m/pages/my/refund?oid=3&gid=3')
  await expect(reason(page)).toHaveValue('花苞掉了一半')
  await submit(page).click()
  await expect(heading(page, '退款退货')).toBeVisible()
  // The first request is the one that met the ended session; the second carries the restored form.
  const [, sent] = await requests(page, 'member_refund/refund_post')
  expect(sent!.fields).toMatchObject({ refund_amount: '100', refund_type: '1', reason_id: '1', 'refund_pic[0]': '', 'refund_pic[2]': '' })
  // Slots count from 1 and fields from 0, so slot 2 is `refund_pic[1]`. A `.bmp` was chosen, but
  // the name that is sent ends in `.jpg`; the empty slots go along as empty texts.
  expect(sent!.fields['refund_pic[1]']).toMatch(/\.jpg$/)
})

test('a whole order is refunded: once, though nobody knows at first, and the money arrives', async ({ page }) => {
  await open(page, 'refundall?oid=2')
  const before = await balance(page)
  // Without an explanation nothing goes out, which the count of one request below confirms.
  await submit(page).click()
  await expect(page.getByText('请填写退款说明')).toBeVisible()
  await reason(page).fill('地方不够，不要了')

  // Done, but the reply is lost: the request itself is looked for.
  await fault(page, { action: 'member_refund/refund_all_post', kind: 'unanswered' })
  await submit(page).click()

  const card = await rowWith(page.getByRole('article'), '￥580.00')
  // The page has found the refund without sending it a second time.
  expect(await requests(page, 'member_refund/refund_all_post')).toHaveLength(1)

  const { id } = (await sandboxState(page)).refunds.at(-1)!
  await sellerDoes(page, `refund-${id}-agree`)
  await card.getByRole('link', { name: '退款详情' }).click()
  await expect(page.getByText('凭证上传')).toBeVisible()
  // Paid while the details are open, so the page still shows the state from before.
  await sellerDoes(page, `refund-${id}-pay`)
  expect(await balance(page)).toBe(before + 58000)
  // As when somebody comes back to the app: the page has to fetch the news without a reload.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(page.getByText('预存款返还金额')).toBeVisible()
})

test('refunds and returns come page by page, and a return that a store misses is delayed', async ({ page }) => {
  await open(page, 'tuihuan')
  const cards = page.getByRole('article')
  await expect(cards).toHaveCount(10)
  // Ten of the twelve come first; reaching the last card loads the other two.
  await cards.last().scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(12)

  await page.getByRole('tab', { name: '退货列表' }).click()
  await expect(heading(page, '退货列表')).toBeVisible()
  // The chosen tab must outlast a reload.
  await page.reload()
  await expect(page.getByRole('tab', { name: '退货列表', selected: true })).toBeVisible()
  const delay = button(page, '延迟')
  await delay.click()
  // Cancelled first: the single request counted at the end shows that this sent nothing.
  await page.getByRole('alertdialog').getByRole('button', { name: '取消' }).click()
  await delay.click()
  await expect(page.getByRole('alertdialog')).toContainText('发货20天后')
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(delay).toHaveCount(0)
  expect(await requests(page, 'member_return/delay_post')).toHaveLength(1)
})

test('who sends something back finds the order, and the store with it', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/tuihuan?id=return')
  const request = page.getByRole('article').filter({ has: page.getByRole('link', { name: '退货发货' }) }).first()
  // Read before the page is left, to recognise the same goods in the order.
  const goods = (await request.locator('.goods-name').innerText()).trim()
  await request.getByRole('link', { name: '退货发货' }).tap()
  const toOrder = page.getByRole('link', { name: '去订单联系商家' })
  await expect(toOrder).toHaveAttribute('href', /orderinfo\?orderId=\d+/)
  await toOrder.tap()
  await expect(heading(page, '订单详情')).toBeVisible()
  // Hidden matches are left out, as the check fails when its locator finds more than one element.
  await expect(page.getByText(goods).filter({ visible: true })).toBeVisible()
})

test('redeem codes are given back after a refusal', async ({ page }) => {
  await open(page, 'vrorderinfo?orderId=7')
  await page.getByRole('link', { name: '订单退款' }).click()
  await reason(page).fill('去不了了')
  await fault(page, { action: 'member_refund/vr_refund', kind: 'refuse', text: '系统繁忙' })
  await submit(page).click()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  // Sent again without retyping, so the explanation has survived the refusal.
  await submit(page).click()
  await expect(page.getByText('退款中').first()).toBeVisible()
  await expect(page.getByRole('link', { name: '订单退款' })).toHaveCount(0)
  // The refused request and the accepted one.
  expect(await requests(page, 'member_refund/vr_refund')).toHaveLength(2)
})
