/*
 * Plays whole trades from end to end, with each party on a page of its own and the effect of one
 * party's step checked on another's. The fixture's page belongs to one party, and `newPhone`
 * supplies the others. Steps that no page here performs, such as approving a demand or paying out
 * a refund, go through `sellerDoes`, whose step names contain the number of the demand, order,
 * refund or cash-out. The steps of a test build on each other, so their order matters: a page that
 * isn't loaded again may still show the state before the other party acted, and some checks rely
 * on just that.
 */
import { button, expect, heading, newOrders, openAsMember, openAsSeller, orderCard, pay, purchaseSheet, reads, rowWith, test, type Page } from './road'
import { latestSms, sandboxState, sellerDoes, typeCaptcha } from './sandbox'

/** One marketplace: buyers, stores and promoters in browsers of their own, each seeing what the others do. */

// Several phones take the time of several.
test.slow()

const second = '13800000002'
/**
 * Matches the whole name, so a project whose name merely contains this one isn't found.
 */
const project = (page: Page, name: string) => page.getByRole('article', { name, exact: true })
const show = (page: Page, tab: string) => page.getByRole('tab', { name: tab, exact: true }).tap()

/** The store's price in yuan, paid in two instalments, or else whole. */
async function bid(page: Page, name: string, price: string, shares?: [string, string]): Promise<void> {
  const field = (label: string) => page.getByRole('textbox', { name: label, exact: true })
  await project(page, name).getByRole('link', { name: '我要投标' }).tap()
  await field('项目周期').fill('20')
  await field('报价').fill(price)
  // Without shares the choice of payment stays as the form has it. With ['40', '60'] the price is
  // split into two parts, whose percentages add up to 100.
  if (shares) {
    await page.getByRole('radio', { name: '分批付款' }).tap()
    await page.getByRole('radio', { name: '分二期付款' }).tap()
    await field('一期比例').fill(shares[0])
    await field('二期比例').fill(shares[1])
  }
  await button(page, '提交').tap()
  await reads(page, '编辑成功')
}

test('a demand, the bids of two stores, the work paid in instalments, and what both sides say of it', async ({ page: buyer, newPhone }) => {
  const name = '小院要铺石板路'
  const [mason, designer] = [await newPhone(), await newPhone()]
  await openAsMember(buyer, '/m/pages/main/publish')
  await buyer.getByPlaceholder('我需要').fill(name)
  await buyer.getByPlaceholder('手机号').fill('13800000001')
  await button(buyer, '马上为我推荐').tap()
  await reads(buyer, '发布成功')
  // The number is fixed, so this depends on the sandbox giving the demand just published number
  // 15; a demand created before it would shift the number.
  await sellerDoes(buyer, 'demand-15-通过审核')

  await openAsSeller(mason, '/m/pages/seller/tblist', '老周施工队')
  await bid(mason, name, '9000', ['40', '60'])
  await openAsSeller(designer, '/m/pages/seller/tblist', '一方庭院设计')
  await bid(designer, name, '12000')
  // Bidding ends here, so both stores must have handed in their bids before.
  await sellerDoes(buyer, 'demand-15-截止并评标')

  await buyer.goto('/m/pages/my/pubtion')
  // `disabled: false` passes over buttons that can't be tapped, and the tap needs exactly one to
  // remain. That the 9000 bid was taken shows in the sums below.
  await project(buyer, name).getByRole('button', { name: '选它中标', disabled: false }).tap()
  await button(buyer, '选取中标').tap()
  await reads(buyer, '设置中标成功')

  // The sums follow from the winning bid: 40% of 9000 is 3600.00 and 60% is 5400.00. Each part is
  // paid, delivered and accepted before the next one is paid.
  for (const [part, amount] of [['首付款40%', '3600.00'], ['尾款60%', '5400.00']] as const) {
    await buyer.goto('/m/pages/my/publist?state=10')
    await project(buyer, name).getByRole('link', { name: '付款' }).tap()
    await expect(buyer.getByText(`项目总金额：9000.00元，本次应支付金额：${amount}元`)).toBeVisible()
    await buyer.getByRole('radio', { name: '支付宝' }).tap()
    await button(buyer, '确认支付').tap()
    await button(buyer, '支付成功').tap()
    await expect(heading(buyer, '我发布的任务')).toBeVisible()
    // Loads the store's list anew, so that it shows the payment the buyer has just made.
    await mason.goto('/m/pages/seller/tblist?state=3')
    await expect(project(mason, name).getByRole('region', { name: part })).toContainText('施工中')
    await sellerDoes(buyer, `demand-15-交付${part}`)
    await show(buyer, '待验收')
    await project(buyer, name).getByRole('button', { name: '验收' }).tap()
    // The first tap brings up a second button of the same name; `last()` takes the later one in
    // the document, not the one in the list.
    await button(buyer, '验收').last().tap()
    await reads(buyer, '项目完成验收成功')
  }

  await show(buyer, '待评价')
  await mason.goto('/m/pages/seller/tblist?state=4')
  // Both sides go through the same steps with their own words, the buyer first.
  for (const [page, words] of [[buyer, '铺得很平整'], [mason, '沟通顺畅，付款及时']] as const) {
    await project(page, name).getByRole('link', { name: '评价' }).first().tap()
    await page.getByRole('textbox').fill(words)
    await button(page, '提交评论').tap()
    await reads(page, '评论成功！')
  }
  await expect(project(mason, name)).toContainText('已评价')
})

test('an order becomes cheaper, is paid, sent, received and reviewed, and its store gets the money', async ({ page: buyer, newPhone }) => {
  const store = await newPhone()
  await openAsMember(buyer, '/m/pages/main/buy/buystep?goodsId=101&buynum=1', second)
  await button(buyer, '提交订单').tap()
  await expect(button(buyer, '确认支付')).toBeVisible()
  const [order] = await newOrders(buyer)
  const { id, total } = order!
  // `total` counts hundredths of a yuan, so the 80 yuan taken off below are 8000. A total of
  // 20000, for example, would leave '120.00'.
  const due = ((total - 8000) / 100).toFixed(2)

  // Positions count from zero: the second row, below the heading, and its third cell.
  const owed = (page: Page) => page.getByRole('row').nth(1).getByRole('cell').nth(2)
  await openAsSeller(store, '/m/pages/seller/bill')
  // Read before the order is paid and received, as the starting point for the comparison at the
  // end. The cell must hold a bare number, since a currency sign would make this NaN.
  const before = Number(await owed(store).textContent())
  await store.goto('/m/pages/seller/order?state=state_new')
  await orderCard(store, id).getByRole('button', { name: '修改价格' }).tap()
  await store.getByLabel(/优惠金额$/).fill('80')
  await button(store, '确认修改').tap()
  await reads(store, `订单${order!.number}修改成功`)

  await buyer.goto('/m/pages/my/orderlist?state=state_new')
  // The reduced sum is part of the button's name, so finding the button proves that the new price
  // has reached the buyer.
  await button(buyer, `订单支付 (￥${due})`).tap()
  await pay(buyer)

  // The store's page is still on its orders; changing the tab is enough to get to the paid one.
  await show(store, '待发货')
  await orderCard(store, id).getByRole('link', { name: '设置发货' }).tap()
  await store.getByRole('radio', { name: '顺丰速运' }).tap()
  await store.getByLabel('物流单号').fill('SF1234567890')
  await button(store, '确定发货').tap()
  await button(store, '好的').tap()

  await show(buyer, '待收货')
  await orderCard(buyer, id).getByRole('button', { name: '确认收货' }).tap()
  await button(buyer, '确定').tap()
  // A received order leaves this tab, and its disappearance shows that the receipt has been taken
  // in before the next tab is opened.
  await expect(orderCard(buyer, id)).toBeHidden()
  await show(buyer, '待评价')
  await orderCard(buyer, id).getByRole('link', { name: '评价订单' }).tap()
  await buyer.getByRole('textbox').first().fill('土球完整，师傅细心')
  await button(buyer, '提交').tap()
  await expect(heading(buyer, '订单列表')).toBeVisible()

  await store.goto('/m/pages/web/itemeva?id=101')
  await expect(store.getByText('土球完整，师傅细心')).toBeVisible()
  await store.goto('/m/pages/seller/bill')
  // The store is owed the whole reduced sum more than before. `toFixed(2)` also removes the tiny
  // remainders that adding decimal fractions can leave.
  await expect(owed(store)).toHaveText((before + Number(due)).toFixed(2))
})

test('of two redeem codes the store checks one, and the money for the other comes back', async ({ page: buyer, newPhone }) => {
  const store = await newPhone()
  await openAsMember(buyer, '/m/pages/main/buy/vrbuystep?goodsId=501&quantity=2', second)
  await button(buyer, '提交订单').tap()
  await pay(buyer)
  const [order] = await newOrders(buyer)
  const { id, codes } = order!
  await buyer.goto(`/m/pages/my/vrorderinfo?orderId=${id}`)
  await expect(buyer.getByText('有效', { exact: true })).toHaveCount(2)

  // Clears the keypad first, because digits of an earlier code would otherwise stand before the
  // new one. The code goes in one key at a time, as the page has its own buttons for the digits.
  const check = async (code: string, answer: string) => {
    await button(store, '清除').tap()
    for (const digit of code) await button(store, digit).tap()
    await button(store, '提交验证').tap()
    await reads(store, answer)
  }
  await openAsSeller(store, '/m/pages/seller/vrchange', '园丁之家')
  await check(codes[0]!.code, '兑换码验证成功')

  // The buyer's page was loaded while both codes were valid and hasn't been reloaded since the
  // store used one.
  await buyer.getByRole('link', { name: '订单退款' }).tap()
  await buyer.getByLabel('退款说明').fill('一个人去')
  await button(buyer, '提交').tap()
  // One code is being refunded and the other is used up, so the request covers just the unused one
  // of the two.
  await expect(buyer.getByText('退款中')).toHaveCount(1)
  await expect(buyer.getByText('失效')).toHaveCount(1)
  // The newest refund stands last in the sandbox's state, so this must be read after the buyer's
  // request has gone through.
  const { id: refund } = (await sandboxState(buyer)).refunds.at(-1)!
  for (const step of ['agree', 'pay']) await sellerDoes(buyer, `refund-${refund}-${step}`)
  await buyer.goto('/m/pages/my/pdlist')
  await expect(buyer.getByText('+128.00')).toBeVisible()
  // The code stays refused after its money has been paid back.
  await check(codes[1]!.code, '该兑换码已申请退款，不能使用')
})

test('an order whose money is asked back is not sent; the goods are for sale again', async ({ page: buyer, newPhone }) => {
  const store = await newPhone()
  await openAsSeller(store, '/m/pages/seller/order?state=state_pay')
  // Makes sure that the store's page offers to send the order before the refund is requested; the
  // tap further down needs this outdated page.
  await expect(orderCard(store, 2).getByRole('link', { name: '设置发货' })).toBeVisible()
  await openAsMember(buyer, '/m/pages/my/refundall?oid=2')
  await buyer.getByLabel('退款说明').fill('地方不够，不要了')
  await button(buyer, '提交').tap()
  await expect(await rowWith(buyer.getByRole('article'), '￥580.00')).toContainText('待审核')

  // The store's page still shows the state before the request, so the link is there, and the
  // refusal comes after the tap.
  await orderCard(store, 2).getByRole('link', { name: '设置发货' }).tap()
  await expect(store.getByText('订单状态已变化，不能发货')).toBeVisible()
  await store.goBack()
  await expect(orderCard(store, 2)).toContainText('退款/退货中')
  const { id: refund } = (await sandboxState(buyer)).refunds.at(-1)!
  for (const step of ['agree', 'pay']) await sellerDoes(buyer, `refund-${refund}-${step}`)
  await show(store, '已取消')
  await expect(orderCard(store, 2)).toBeVisible()
  await buyer.goto('/m/pages/my/pdlist')
  await expect(buyer.getByText('+580.00')).toBeVisible()
})

test('whom a promoter has brought buys something; the promoter gets his share and has it paid out', async ({ page: promoter, newPhone }) => {
  const friend = await newPhone()
  await friend.goto('/m/pages/web/register?invite=1')
  await friend.getByPlaceholder('请输入11位手机号').fill('13700000001')
  await typeCaptcha(friend, '请输入图形验证码')
  await button(friend, '获取短信验证').tap()
  // The message has to be on its way before it is looked up; otherwise `latestSms` could be asked
  // too early.
  await expect(friend.getByText('发送成功', { exact: true })).toBeVisible()
  await friend.getByPlaceholder('请填写动态码').fill(await latestSms(friend, '13700000001'))
  await button(friend, '下一步').tap()
  await friend.getByPlaceholder('请输入6-20位密码').fill('garden123')
  await button(friend, '确认').tap()
  // Waits for the registration to finish, since moving on at once could cut its request off.
  await expect(heading(friend, '注册')).toBeHidden()
  await friend.goto('/m/pages/main/buy/vrbuystep?goodsId=501&quantity=1')
  await button(friend, '提交订单').tap()
  await pay(friend)
  const [order] = await newOrders(friend)
  // The promoter's share is looked up after this step for the friend's order.
  await sellerDoes(friend, `order-${order!.id}`)

  await openAsMember(promoter, '/m/pages/invite/memberOrderBill')
  await expect(orderCard(promoter, order!.id)).toContainText('￥6.40')
  await promoter.goto('/m/pages/invite/cashOut')
  // The same sum as the share shown above, so the promoter takes all of it out.
  await promoter.getByLabel('提现金额：').fill('6.40')
  await promoter.getByLabel('支付密码：').fill('123456')
  await button(promoter, '提交').tap()
  await expect(heading(promoter, '提现申请')).toBeHidden()
  // As with the demand, the number is fixed and depends on how many cash-outs the sandbox already
  // holds.
  await sellerDoes(promoter, 'cash-out-7-paid')
  await promoter.goto('/m/pages/invite/cash')
  await expect(promoter.getByText(/已支付.*600000000007/)).toBeVisible()
})

test('a friend completes a group by the shared link, and only then the store can send', async ({ page: buyer, context, newPhone }) => {
  const [friend, store] = [await newPhone(), await newPhone()]
  // Taps the button on the page and then the one of the same ending in the sheet it opens. The
  // pattern ties down just the end of the name, so something may stand before it, such as a price.
  // The result is the latest of the page's new orders.
  const buy = async (page: Page, way: string) => {
    await button(page, new RegExp(`${way}$`)).tap()
    await purchaseSheet(page).getByRole('button', { name: new RegExp(`${way}$`) }).tap()
    await button(page, '提交订单').tap()
    await pay(page)
    return (await newOrders(page)).at(-1)!
  }
  // Needed for reading the copied link back from the clipboard below; it applies to the buyer's
  // browser context.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openAsMember(buyer, '/m/pages/web/pinlist')
  await buyer.getByRole('link', { name: /金桂 苗圃直供/ }).first().tap()
  const first = await buy(buyer, '发起拼单')
  await openAsSeller(store, '/m/pages/seller/order', '江南花木场')
  await expect(orderCard(store, first.id)).toContainText('待成团')
  // A link that doesn't exist counts as hidden too, so the line before first makes sure that the
  // order's card has loaded.
  await expect(orderCard(store, first.id).getByRole('link', { name: '设置发货' })).toBeHidden()

  await buyer.goto(`/m/pages/my/orderinfo?orderId=${first.id}`)
  await buyer.getByRole('link', { name: '拼团详情' }).tap()
  await expect(buyer.getByText('已开团，离成团还差1人')).toBeVisible()
  await button(buyer, '邀请好友参团').tap()
  await button(buyer, '复制连接').tap()
  await expect(buyer.getByText('复制连接成功')).toBeVisible()
  const shared = await buyer.evaluate(() => navigator.clipboard.readText())

  // Takes just the path and the query from the link, so the friend stays on the server under test
  // whatever host the link names.
  await openAsMember(friend, new URL(shared).pathname + new URL(shared).search, second)
  await friend.getByRole('link', { name: '参团购买' }).tap()
  const joined = await buy(friend, '参与拼单')
  expect(joined.total).toBe(first.total)
  // Nothing changes on the store's page by itself in this test; the reload brings in the completed
  // group, after which both orders can be sent.
  await store.reload()
  for (const { id } of [first, joined]) await expect(orderCard(store, id).getByRole('link', { name: '设置发货' })).toBeVisible()

  await buyer.reload()
  await expect(buyer.getByText('人数已齐，拼团已经结束')).toBeVisible()
  await expect(buyer.getByText('庭院李姐')).toBeVisible()
  await expect(button(buyer, '邀请好友参团')).toHaveCount(0)
})

test('points of a sign-in are spent on a voucher, and the voucher on an order', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/sigin', second)
  await button(page, /^签到/).tap()
  await expect(page.getByText('140', { exact: true })).toBeVisible()
  await page.goto('/m/pages/main/pvoucher')
  await page.getByRole('article', { name: '10元官方店铺', exact: true }).getByRole('button', { name: '立即兑换' }).tap()
  await button(page, '兑换').tap()
  await expect(page.getByText('兑换成功')).toBeVisible()
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
  // No voucher is picked in this test, so the page has to apply the one just obtained by itself.
  await expect(page.getByRole('region', { name: '青禾苗圃' })).toContainText('节省10.00元')
  await button(page, '提交订单').tap()
  await pay(page)
  await page.goto('/m/pages/my/voucherlist')
  await expect(page.getByText('已使用')).toBeVisible()
})
