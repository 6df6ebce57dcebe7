/*
 * Drives the seller's side of bidding in a browser against the sandbox: placing a bid, changing
 * it, evaluating the buyer, and a bid sent from a second tab. The tests move through the app by
 * its links and buttons, and arm a fault just before the step that is to meet it. What the page
 * shows is then compared with the requests the sandbox recorded, because a success message alone
 * wouldn't reveal a double or wrong submission. Steps within a test build on each other, so their
 * order matters.
 */
import { button, chooseFile, doubleTap, expect, heading, openAsSeller, reads, test, type Page } from './road'
import { fault, requests } from './sandbox'

// Long ways take their time.
test.slow()

const store = '一方庭院设计'
const card = (page: Page, name: string) => page.getByRole('article', { name, exact: true })
/**
 * Without `exact`, Playwright matches any accessible name that contains the text, so a short label
 * could also find a longer one.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true })
/**
 * The upload is built in memory, so the tests need no picture files on disk.
 */
const picture = (name: string) => ({ name, mimeType: 'image/svg+xml', buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>') })
/**
 * Counts just the images in the group whose name begins with 图片, which is also how the delete
 * buttons number them (删除图片1, 删除图片2).
 */
const pictures = (page: Page) => page.getByRole('group', { name: '图片' }).getByRole('img', { name: /^图片/ })

test('a store bids once for a demand, and changes its bid and the pictures with it', async ({ page }) => {
  const name = '农庄入口铺装'
  await openAsSeller(page, '/m/pages/seller/index', store)
  await page.getByRole('link', { name: '投标列表' }).tap()
  await card(page, name).getByRole('link', { name }).tap()
  await page.getByRole('link', { name: '立即参与' }).tap()
  await expect(field(page, '发布者')).toHaveValue('庭院李姐')
  await field(page, '项目周期').fill('20')
  await field(page, '报价').fill('10000')
  await page.getByRole('radio', { name: '分批付款' }).tap()
  await page.getByRole('radio', { name: '分三期付款' }).tap()
  // 30 + 50 + 10 makes 90, so the first submit has to stop at the rule of 100. The later 20 for
  // the third share brings the sum to exactly 100.
  for (const [label, share] of [['一期比例', '30'], ['二期比例', '50'], ['三期比例', '10']] as const) await field(page, label).fill(share)
  for (const file of ['a.svg', 'b.svg']) await chooseFile(button(page, '添加图片'), picture(file))
  await expect(pictures(page)).toHaveCount(2)
  await button(page, '提交').tap()
  await reads(page, '分期比例相加需要等于100')
  await field(page, '三期比例').fill('20')
  // Only the button sends.
  await field(page, '三期比例').press('Enter')
  // A lost answer is no failure, and two taps are one bid.
  await fault(page, { action: 'seller_store_tb_center/mytb_save', kind: 'unanswered' })
  await doubleTap(button(page, '提交'))
  await reads(page, '编辑成功')
  // Counted at the sandbox: the message 编辑成功 would look the same if both taps had sent a bid.
  expect(await requests(page, 'seller_store_tb_center/mytb_save')).toHaveLength(1)
  // Back at the demand the same button leads to what has been bid.
  await page.getByRole('link', { name: '立即参与' }).and(page.locator('[href*=tbedit]')).tap()
  await expect(field(page, '报价')).toHaveValue('10000')
  // Walks back through the history: first the edit page, then the demand. After two steps back the
  // list is in sight, where the demand no longer counts as open to this store.
  for (const under of ['投标修改', name]) {
    await expect(heading(page, under)).toBeVisible()
    await page.goBack()
  }
  await expect(card(page, name)).toBeHidden()

  await page.getByRole('tab', { name: '已投标' }).tap()
  await expect(card(page, name)).toContainText('待评标')
  await card(page, name).getByRole('link', { name: '修改' }).tap()
  await expect(field(page, '三期比例')).toHaveValue('20')
  await expect(pictures(page)).toHaveCount(2)
  // What the buyer still sees stays here too.
  await fault(page, { action: 'seller_store_tb_center/file_delete', kind: 'refuse', text: '暂时不能删除' })
  await button(page, '删除图片1').tap()
  await expect(page.getByText('暂时不能删除')).toBeVisible()
  await expect(pictures(page)).toHaveCount(2)
  await button(page, '删除图片1').tap()
  await expect(pictures(page)).toHaveCount(1)
  // The upload's reply is missing, yet the picture has to appear: 1 + 1 makes two. Picture 2 is
  // then deleted, which leaves the single picture expected at the end of the test.
  await fault(page, { action: 'seller_store_tb_center/editupload_file', kind: 'unanswered' })
  await chooseFile(button(page, '添加图片'), picture('c.svg'))
  await expect(pictures(page)).toHaveCount(2)
  await button(page, '好的').tap()
  await button(page, '删除图片2').tap()
  // A price with a fraction is held back by the form; 9000 passes. The list shows it as ￥9000.00,
  // while the field keeps the plain integer.
  await field(page, '报价').fill('9000.5')
  await button(page, '提交').tap()
  await expect(page.getByText('报价：请输入整数')).toBeVisible()
  await field(page, '报价').fill('9000')
  await button(page, '提交').tap()
  await reads(page, '编辑成功')
  await expect(card(page, name)).toContainText('￥9000.00')
  await card(page, name).getByRole('link', { name: '修改' }).tap()
  await expect(field(page, '报价')).toHaveValue('9000')
  await expect(pictures(page)).toHaveCount(1)
})

test('a store evaluates a buyer once, with a picture and without its name', async ({ page }) => {
  const name = '庭院假山水池制作'
  await openAsSeller(page, '/m/pages/seller/tblist?state=4', '鲁班园林施工')
  await card(page, name).getByRole('link', { name: '评价' }).tap()
  await expect(page.getByRole('heading', { level: 2, name })).toBeVisible()
  await button(page, '提交评论').tap()
  await reads(page, '评论内容不能为空')
  await page.getByRole('textbox').fill('沟通顺畅，付款及时')
  await chooseFile(button(page, '添加图片'), picture('c.svg'))
  await expect(pictures(page)).toHaveCount(1)
  await page.getByRole('switch', { name: '匿名' }).tap()
  await fault(page, { action: 'publish_sellerordercomments/publish_addsellercomment', kind: 'unanswered' })
  await button(page, '提交评论').tap()
  await reads(page, '评论成功！')
  await expect(card(page, name).getByRole('region')).toContainText('已评价')
  // `toMatchObject` ignores further fields. The test never touches the three ratings, so '5' is
  // what the form sends of its own accord, while '1' comes from the tapped switch.
  const [review] = await requests(page, 'publish_sellerordercomments/publish_addsellercomment')
  expect(review!.fields).toMatchObject({ taidu: '5', zhiliang: '5', sudu: '5', is_anonymous: '1' })
  expect(review!.fields['pic[0]']).toMatch(/\.svg$/)
})

test('a plan begins anew with its kind, and a chat from work under way reaches the buyer', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/tblist?state=2', store)
  // Armed before the tap, since the edit page asks for the bid as it opens. While that fails there
  // must be no submit button, or an empty form could be sent over an existing bid.
  await fault(page, { action: 'seller_store_tb_center/search_mytb', kind: 'garbage' })
  await page.getByRole('link', { name: '修改' }).tap()
  await expect(page.getByText('投标加载失败')).toBeVisible()
  await expect(button(page, '提交')).toBeHidden()
  await button(page, '重新加载').tap()
  await page.getByRole('radio', { name: '定金付款' }).tap()
  // 101 is the smallest integer above the limit of 100.
  await field(page, '定金比例').fill('101')
  await button(page, '提交').tap()
  await reads(page, '定金比例不得大于100')
  await page.getByRole('radio', { name: '分批付款' }).tap()
  // The bid's shares were there when it was loaded; choosing another kind of payment and coming
  // back leaves them empty instead of restoring them.
  await expect(field(page, '一期比例')).toHaveValue('')
  await page.goBack()

  await page.getByRole('tab', { name: '交付中' }).tap()
  await page.getByRole('button', { name: '在线沟通' }).tap()
  await expect(heading(page, '园艺小张')).toBeVisible()
  expect(page.url()).toContain('tid=1')
})

test('another tab’s bid doesn’t pass for the one that was written here: the store decides which counts', async ({ page, context }) => {
  await openAsSeller(page, '/m/pages/seller/tblist', store)
  const name = '农庄入口铺装'
  // A page of the same context shares cookies and local storage, so the second tab is signed in as
  // the same store.
  const other = await context.newPage()
  await other.goto('/m/pages/seller/tblist')
  // Both forms are filled before either is sent. The first tab thus holds an unsent 10000 when the
  // second one submits 12000.
  for (const [tab, price] of [[page, '10000'], [other, '12000']] as const) {
    await card(tab, name).getByRole('link', { name: '我要投标' }).tap()
    await field(tab, '项目周期').fill('20')
    await field(tab, '报价').fill(price)
  }
  await button(other, '提交').tap()
  await reads(other, '编辑成功')
  // The first tab hears of the other bid without a tap or reload of its own.
  await reads(page, '投标已在其他页面提交，内容与这里填写的不同')
  await expect(heading(page, '投标修改')).toBeVisible()
  await button(page, '继续修改').tap()
  await expect(field(page, '报价')).toHaveValue('10000')
  await button(page, '提交').tap()
  await reads(page, '编辑成功')
  // The submission goes out as `mytb_edit`, not `mytb_save`: by now a bid exists, and the store's
  // 10000 replaces the 12000 from the other tab.
  const [changed] = await requests(page, 'seller_store_tb_center/mytb_edit')
  expect(changed!.fields).toMatchObject({ bao_price: '10000' })
})
