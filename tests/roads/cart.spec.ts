/*
 * Tests the cart as guest and as member: merging a guest's goods at sign-in, changing quantities,
 * deleting, ticking lines and handing them to the checkout. `openCart` puts goods into local
 * storage and opens the cart page, which takes them into the account when a member is signed in.
 * Faults and held replies then create the awkward moments. With 'unanswered' the request takes
 * effect but its reply is missing; with 'lost' it takes no effect at all. Results are read both
 * from the page and from the sandbox, since the two can disagree while a reply is outstanding.
 */
import { button, expect, purchaseSheet, test, type Page } from './road'
import { fault, hold, requests, sandboxState, signIn } from './sandbox'

const line = (page: Page, name: string) => page.getByRole('listitem', { name })
const quantity = (page: Page, name: string) => line(page, name).getByRole('textbox', { name: '数量' })
const total = (page: Page) => page.getByText(/^合计：/)
/**
 * Reads the sandbox's own cart as pairs of variant and quantity, so a number that is merely
 * displayed doesn't pass as saved.
 */
const quantities = async (page: Page) => (await sandboxState(page)).cart.map((one) => [one.variantId, one.quantity])

/** Opens the cart with these goods put aside; a member's take them into the account. */
async function openCart(page: Page, goods: string, asMember = true): Promise<void> {
  // Local storage belongs to an origin, so some page of the app has to be open before the goods
  // can be written.
  await page.goto('/m/pages/web/scan')
  // The text has the form id,quantity with | between goods: '101,2|301,1' is two of 101 and one of
  // 301. It is stored as a JSON string, quotes included.
  await page.evaluate((text) => localStorage.setItem('goods_cart', JSON.stringify(text)), goods)
  // Goods and sign-in must both be in place before the cart page opens, as its loading starts the
  // merge.
  if (asMember) await signIn(page)
  await page.goto('/m/pages/main/cart')
}

async function remove(page: Page, name: string) {
  await line(page, name).getByRole('button', { name: '删除' }).tap()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).tap()
}

test("a guest's cart is kept, changed, and joins the account at sign-in", async ({ page }) => {
  await openCart(page, '101,2|301,1|1401,1', false)
  await line(page, '金桂').getByRole('button', { name: '增加' }).tap()
  // 500 is more than the stock of 88, so the field falls back to 88 with a notice instead of
  // refusing the entry.
  await quantity(page, '红陶花盆').fill('500')
  await quantity(page, '红陶花盆').press('Enter')
  await expect(quantity(page, '红陶花盆')).toHaveValue('88')
  await expect(page.getByText('库存仅88件')).toBeVisible()
  await remove(page, '浇水壶')
  await expect(line(page, '浇水壶')).toHaveCount(0)
  await page.reload()
  await expect(quantity(page, '金桂')).toHaveValue('3')
  // A guest sees no total; it first appears after sign-in.
  await expect(total(page)).toHaveCount(0)

  await page.getByRole('link', { name: '登入' }).tap()
  await page.getByRole('tab', { name: '密码登陆' }).tap()
  await page.getByPlaceholder('请输入账号/手机号/邮箱').fill('13800000001')
  await page.getByPlaceholder('请输入密码').fill('garden123')
  // The slow merge makes sure that the total below waits for the merged goods instead of showing
  // the cart as it was before.
  await fault(page, { action: 'member_cart/cart_batchadd', kind: 'slow', milliseconds: 1500 })
  await button(page, '登录').tap()
  // 3 × 580 + 88 × 99 = 1740 + 8712 = 10452.
  await expect(total(page)).toHaveText('合计：￥10452.00')
  await expect(quantity(page, '金桂')).toHaveValue('3')
  expect(await quantities(page)).toEqual([[101, 3], [301, 88]])
})

test('what a failed sign-in merge left comes into the cart once', async ({ page }) => {
  // Opened empty first, so that the cart is known to be empty before the merge whose reply goes
  // missing.
  await openCart(page, '', true)
  await expect(page.getByText('购物车空空如也~~')).toBeVisible()
  await fault(page, { action: 'member_cart/cart_batchadd', kind: 'unanswered' })
  await openCart(page, '101,2')
  // It has to arrive before the page is gone.
  await expect.poll(() => requests(page, 'member_cart/cart_batchadd')).toHaveLength(1)
  await expect(page.getByText('购物车空空如也~~')).toBeVisible()
  await page.reload()
  // The goods arrived although no reply came. Sending them again after the reload would make 4, so
  // the page has to find out that they are already there.
  await expect(quantity(page, '金桂')).toHaveValue('2')
  expect(await quantities(page)).toEqual([[101, 2]])
})

test("a guest's goods that still travel to his cart when the page is loaded again come into it once", async ({ page }) => {
  await openCart(page, '', true)
  await fault(page, { action: 'member_cart/cart_batchadd', kind: 'slow', milliseconds: 2000 })
  await page.evaluate(() => localStorage.setItem('goods_cart', '"101,2"'))
  await page.reload()
  await expect.poll(async () => (await requests(page, 'member_cart/cart_batchadd')).length).toBe(1)
  // Reloads while the merge is still under way; its reply takes 2 seconds. The page that comes up
  // must wait for it and not start a second one, which the count of requests at the end confirms.
  await page.reload()
  await expect(quantity(page, '金桂')).toHaveValue('2')
  expect(await quantities(page)).toEqual([[101, 2]])
  expect(await requests(page, 'member_cart/cart_batchadd')).toHaveLength(1)
})

test('where the cart has changed since a lost merge, the member says whether something is missing, once', async ({ page }) => {
  await openCart(page, '', true)
  await fault(page, { action: 'member_cart/cart_batchadd', kind: 'lost' })
  await openCart(page, '101,2|301,1')
  await expect.poll(async () => (await requests(page, 'member_cart/cart_batchadd')).length).toBe(1)
  const key = await page.evaluate(() => JSON.parse(localStorage.getItem('key')!) as string)
  // Adds two of 101 past the page, with the member's own key. The cart now differs from what it
  // was before the merge, so its contents no longer tell whether the merge arrived, and the member
  // has to be asked.
  await page.request.post('/mo_bile/index.php?app=member_cart&zeb=cart_add', { form: { key, goods_id: 101, quantity: 2 } })
  await page.reload()
  await expect(quantity(page, '金桂')).toHaveValue('2')
  await expect(page.getByRole('alertdialog')).toContainText('您登入前选的2种商品没有收到回复')
  await button(page, '再次加入').tap()
  await expect(quantity(page, '红陶花盆')).toHaveValue('1')
  // 101 has 2 from the direct request and 2 from 再次加入, which makes 4. 301 was never in the cart
  // before, so it has 1.
  expect(await quantities(page)).toEqual([[101, 4], [301, 1]])
  // The question is settled by the answer: another reload neither asks again nor adds anything.
  await page.reload()
  await expect(quantity(page, '红陶花盆')).toHaveValue('1')
  await expect(page.getByRole('alertdialog')).toBeHidden()
})

test('quick steps over slow replies end in the last value, and the checkout gets it', async ({ page }) => {
  await openCart(page, '101,2')
  await expect(total(page)).toHaveText('合计：￥1160.00')
  // Held before the first tap, so that all further steps happen while the first change has no
  // reply.
  const reply = await hold(page, 'member_cart/cart_edit_quantity')
  const more = line(page, '金桂').getByRole('button', { name: '增加' })
  // From 2, five steps up and one down: 2 + 5 − 1 = 6.
  for (let step = 0; step < 5; step++) await more.tap()
  await line(page, '金桂').getByRole('button', { name: '减少' }).tap()
  await expect(quantity(page, '金桂')).toHaveValue('6')
  await button(page, '确认信息').tap()
  // The checkout mustn't open with a quantity that isn't saved yet, so the page stays on the cart
  // until the held reply is let go.
  await expect(page).toHaveURL(/main\/cart$/)
  reply()
  await expect(page).toHaveURL(/buystep\?/)
  // The first step goes out at once as 3. What follows during the wait is gathered into one
  // request with the last value, so 4, 5 and 7 are never sent.
  expect((await requests(page, 'member_cart/cart_edit_quantity')).map(({ fields }) => fields.quantity)).toEqual(['3', '6'])
  await expect.poll(async () => (await requests(page, 'member_buy/buy_step1'))[0]?.fields.cart_id).toBe('101|6')

  await page.goBack()
  await expect(total(page)).toHaveText('合计：￥3480.00')
  await fault(page, { action: 'member_cart/cart_edit_quantity', kind: 'refuse', text: '每人限购六件' })
  await more.tap()
  await expect(page.getByText('每人限购六件')).toBeVisible()
  // The step to 7 is refused, and the display returns to the last accepted quantity.
  await expect(quantity(page, '金桂')).toHaveValue('6')
})

test('a refused deletion leaves the line; an accepted one takes it out', async ({ page }) => {
  await openCart(page, '101,1|301,1')
  await fault(page, { action: 'member_cart/cart_del', kind: 'refuse', text: '系统繁忙' })
  await line(page, '金桂').getByRole('button', { name: '删除' }).tap()
  await page.getByRole('alertdialog').getByRole('button', { name: '取消' }).tap()
  // Cancelling sends nothing, so the refusal armed above is still there for the deletion that
  // follows.
  expect(await requests(page, 'member_cart/cart_del')).toEqual([])
  await remove(page, '金桂')
  await expect(page.getByText('系统繁忙')).toBeVisible()
  // 580 + 99: the refused line still counts.
  await expect(total(page)).toHaveText('合计：￥679.00')
  const release = await hold(page, 'member_cart/cart_del')
  await remove(page, '金桂')
  // What is to go isn't taken to the checkout.
  await expect(button(page, '确认信息')).toBeDisabled()
  release()
  await expect(total(page)).toHaveText('合计：￥99.00')
  await expect(line(page, '金桂')).toHaveCount(0)
  // The stored count follows the deletion a little later, hence the poll. It counts the one line
  // that is left.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('cart_count'))).toBe('1')
})

test('the checkout receives the chosen lines and the exchange goods that the total counts', async ({ page }) => {
  await openCart(page, '101,1|301,1|701,1|1101,2')
  // The line without enough stock is left out of the total: 738 is the 580 of 金桂 plus 158 for the
  // other two.
  await expect(line(page, '黑松盆景')).toContainText('库存不足')
  await expect(total(page)).toHaveText('合计：￥738.00')
  await page.getByRole('checkbox', { name: '选择青禾苗圃的全部商品' }).tap()
  await expect(total(page)).toHaveText('合计：￥158.00')

  await button(page, '点击选择换购').tap()
  const sheet = page.getByRole('dialog', { name: '选择换购商品' })
  await sheet.getByRole('checkbox', { name: '长嘴浇水壶' }).tap()
  await sheet.getByRole('checkbox', { name: '通用营养土' }).tap()
  // The second exchange goods is turned away because just one is allowed; the first stays chosen.
  // Closing the sheet with 取消 doesn't undo it, and the total grows by 9.90 from 158.00 to 167.90.
  await expect(page.getByText('您只能选择1件换购商品')).toBeVisible()
  await sheet.getByRole('button', { name: '取消' }).tap()
  await expect(total(page)).toHaveText('合计：￥167.90')
  await button(page, '确认信息').dblclick()
  // A double click still makes one request. 102 and 104 aren't goods ids but ids of cart lines,
  // each followed by its quantity. The unticked line and the one without stock are missing, as
  // they are in the total.
  await expect.poll(async () => (await requests(page, 'member_buy/buy_step1')).map(({ fields }) => [fields.cart_id, fields.jjg])).toEqual([
    ['102|1,104|2', '3|1|1401'],
  ])

  // The number of loads so far lets the test wait for a fresh load after going back. Otherwise the
  // checks could pass on the old view, before the reload had a chance to tick everything again.
  const loads = (await requests(page, 'member_cart/cart_list')).length
  await page.goBack()
  await expect.poll(async () => (await requests(page, 'member_cart/cart_list')).length).toBeGreaterThan(loads)
  const unticked = page.getByRole('region', { name: '青禾苗圃' }).getByRole('checkbox', { name: '选择金桂' })
  await expect(unticked).not.toBeChecked()
  await expect(total(page)).toHaveText('合计：￥167.90')
  // A phone may have dropped the page meanwhile.
  await page.reload()
  await expect(unticked).not.toBeChecked()
  await expect(total(page)).toHaveText('合计：￥167.90')

  // The store's own cart page shares the ticks with the main one, and the change made here has to
  // be seen there too.
  await page.goto('/m/pages/web/mshop/cart?msid=1')
  await expect(unticked).not.toBeChecked()
  await expect(total(page)).toHaveText('合计：￥167.90')
  await unticked.tap()
  // 158 + 580 = 738: with the line ticked again, the total no longer holds the 9.90 for the
  // exchange goods.
  await expect(total(page)).toHaveText('合计：￥738.00')
  await page.goto('/m/pages/main/cart')
  await expect(unticked).toBeChecked()
})

test('goods that are added again are ticked again, without a reply and at sign-in too', async ({ page }) => {
  const ticked = (name: string) => line(page, name).getByRole('checkbox')
  await openCart(page, '101,1|301,1|1401,1')
  for (const name of ['金桂', '红陶花盆', '浇水壶']) {
    await ticked(name).tap()
    await expect(ticked(name)).not.toBeChecked()
  }
  // Goes to the goods page through the line's own link and ends there; the caller has to return to
  // the cart.
  const addAgain = async (name: string) => {
    await line(page, name).getByRole('link', { name }).tap()
    await page.getByRole('button', { name: /^已选/ }).tap()
    await purchaseSheet(page).getByRole('button', { name: '加入采购清单' }).tap()
  }
  await addAgain('金桂')
  await expect(page.getByText('加入采购清单成功')).toBeVisible()
  await page.goBack()
  await expect(quantity(page, '金桂')).toHaveValue('2')
  await expect(ticked('金桂')).toBeChecked()
  await expect(ticked('浇水壶')).not.toBeChecked()

  // The reply is missing but the goods arrive, so the quantity becomes 2. The tick has to return
  // even though the page never heard of a success.
  await fault(page, { action: 'member_cart/cart_add', kind: 'unanswered' })
  await addAgain('浇水壶')
  await expect(page.getByText(/^没有收到回复/)).toBeVisible()
  await page.goto('/m/pages/web/mshop/cart?msid=1')
  await expect(quantity(page, '浇水壶')).toHaveValue('2')
  await expect(ticked('浇水壶')).toBeChecked()
  await expect(ticked('红陶花盆')).not.toBeChecked()

  // The third way in is the merge at sign-in: one more of 301 makes 2 and ticks the line again,
  // like an addition from its page.
  await openCart(page, '301,1')
  await expect(quantity(page, '红陶花盆')).toHaveValue('2')
  await expect(ticked('红陶花盆')).toBeChecked()
})

test('goods whose reply is slower than the way to the cart come into sight there', async ({ page }) => {
  await openCart(page, '')
  await page.goto('/m/pages/main/item?goodsid=101')
  await page.getByRole('button', { name: /^已选/ }).tap()
  const reply = await hold(page, 'member_cart/cart_add')
  await purchaseSheet(page).getByRole('button', { name: '加入采购清单' }).tap()
  await page.getByRole('link', { name: '购物车' }).tap()
  // The cart has loaded before the addition is answered, so it is empty at first. The line must
  // then appear without a reload.
  await expect(page.getByText('购物车空空如也~~')).toBeVisible()
  reply()
  await expect(quantity(page, '金桂')).toHaveValue('1')
})

test('what is above a purchase limit is lowered step by step', async ({ page }) => {
  await openCart(page, '1101,5')
  for (const left of [4, 3, 2]) {
    await line(page, '修枝剪').getByRole('button', { name: '减少' }).tap()
    // Waits until each step is saved before the next tap. Quick taps would be gathered into one
    // request, and the steps in between would never be tried.
    await expect.poll(() => quantities(page)).toEqual([[1101, left]])
  }
})

test('an expired key is renewed unseen; an ended session leads to sign-in', async ({ page }) => {
  await openCart(page, '101,1')
  await expect(total(page)).toBeVisible()
  // Armed after the first successful load, so the reload is what meets the expired key. The page
  // must show the total without sending the member to sign in.
  await fault(page, { action: 'member_cart/cart_list', kind: 'expire' })
  await page.reload()
  await expect(total(page)).toHaveText('合计：￥580.00')
  // An ended session can't be renewed, unlike the expired key above, so the change of quantity
  // leads to the login page.
  await fault(page, { action: 'member_cart/cart_edit_quantity', kind: 'end' })
  await line(page, '金桂').getByRole('button', { name: '增加' }).tap()
  await expect(page).toHaveURL(/pages\/web\/login/)
})
