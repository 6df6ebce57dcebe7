/*
 * Lets a second member sign in from another tab while the first is in the middle of something, and
 * checks that nothing is then done in the wrong name. The entries of deeds share one test: it
 * opens the address as a member, runs act, which includes the change of member, lets left check
 * what the page shows, and last looks that the action was never requested. Payments in a foreign
 * app and waiting chat messages have tests of their own. The tabs belong to one browser context
 * and so share their storage, which is how the change reaches the first page.
 */
import { atRest, button, expect, lengthen, openAsMember, paySheet, signInByPassword, test, type Page } from './road'
import { hold, requests, signIn } from './sandbox'

/** In a second tab of the same browser. */
async function anotherSignsIn(page: Page): Promise<void> {
  const tab = await page.context().newPage()
  await tab.goto('/m/pages/my/account')
  await button(tab, '注销切换账号').tap()
  await tab.goto('/m/pages/web/login')
  await signInByPassword(tab, '13800000002')
  // Leaving the login page is the sign that the sign-in went through. Returning earlier would let
  // the caller go on with the old member.
  await expect(tab).not.toHaveURL(/login/)
}

/** The page waits two seconds for some replies: here it has the time that signing in takes. */
const patience = [2000, 60_000] as const

/** Holds the reply to this action back until somebody else has signed in. */
async function meanwhile(page: Page, action: string, tap: () => Promise<void>): Promise<void> {
  // Must come before the tap, so that the wait begun by it is already the longer one.
  await page.evaluate(lengthen, patience)
  const release = await hold(page, action, 1)
  // Matches on the part behind the slash: for member_fund/pdcashlist the address has to contain
  // zeb=pdcashlist.
  const isIt = (request: { url(): string }) => request.url().includes(`zeb=${action.split('/')[1]}`)
  const asked = page.waitForRequest(isIt)
  await tap()
  // The question has to leave in the first member's name before the second signs in, otherwise
  // there would be no change in between.
  await asked
  const answered = page.waitForEvent('requestfinished', isIt)
  await anotherSignsIn(page)
  release()
  await answered
  // Gives the page time to send the deed it must not send; a count taken right away would prove
  // little.
  await atRest(page)
}

/**
 * The action is the request that must not appear, and not the one that act holds back.
 */
const deeds: { name: string; address: string; action: string; act: (page: Page) => Promise<void>; left: (page: Page) => Promise<void> }[] = [
  {
    name: 'a payout of the balance',
    address: 'my/pdout',
    action: 'member_fund/pd_out',
    async act(page) {
      await page.getByLabel('提现金额：').fill('10')
      await page.getByLabel('收款银行：').fill('支付宝')
      await page.getByLabel('收款账号：').fill('13800000001')
      await page.getByLabel('支付密码：').fill('123456')
      // The list of cash-outs is asked for on the way to pd_out. Its reply arrives after the
      // change of member, and the payout must not follow.
      await meanwhile(page, 'member_fund/pdcashlist', () => button(page, '提交').tap())
    },
    left: (page) => expect(page.getByLabel('提现金额：')).toHaveValue(''),
  },
  {
    name: 'a payment from the balance',
    address: 'my/orderlist',
    action: 'member_payment/alipay_native_pay',
    async act(page) {
      await button(page, '订单支付 (￥78.00)').tap()
      await paySheet(page).getByRole('button', { name: '充值卡支付' }).tap()
      await page.getByPlaceholder('输入支付密码').fill('123456')
      await meanwhile(page, 'member_buy/check_pd_pwd', () => button(page, '确认支付').tap())
    },
    left: (page) => expect(paySheet(page)).toBeHidden(),
  },
  {
    name: 'an exchange of points',
    address: 'web/pointmall',
    action: 'member_points/voucherexchange',
    async act(page) {
      await page.getByRole('article', { name: '10元官方店铺', exact: true }).getByRole('button', { name: '立即兑换' }).tap()
      await expect(page.getByRole('alertdialog')).toBeVisible()
      // Nothing is held here: the change comes while the question is still open, and the question
      // has to disappear unanswered.
      await anotherSignsIn(page)
    },
    left: (page) => expect(page.getByRole('alertdialog')).toHaveCount(0),
  },
  {
    name: 'a comment',
    address: 'web/tzxinfo?id=1',
    action: 'tzx/comment_save',
    async act(page) {
      await page.getByRole('button', { name: /^发表评论/ }).click()
      await page.getByRole('dialog', { name: '发表评论' }).getByRole('textbox').fill('北坡也能种吗？')
      await meanwhile(page, 'tzx/comment_list', () => button(page, '确定').tap())
    },
    left: (page) => expect(page.getByRole('dialog', { name: '发表评论' })).toBeHidden(),
  },
  {
    name: 'a demand, before the tab has heard of the other member,',
    address: 'main/publish',
    action: 'publish/fabu',
    async act(page) {
      // From the next load on it comes before the page's own ears.
      await page.addInitScript(() => addEventListener('storage', (event) => event.stopImmediatePropagation()))
      await page.reload()
      await page.getByPlaceholder('我需要').fill('小院要铺石板路')
      await page.getByPlaceholder('手机号').fill('13800000001')
      await anotherSignsIn(page)
      // The storage event was swallowed, so this page still looks like the first member's. It has
      // to notice the change when the demand is sent.
      await page.getByRole('button', { name: '马上为我推荐' }).tap()
    },
    left: (page) => expect(page.getByPlaceholder('我需要')).toHaveValue(''),
  },
]

test('who signs in while a payment app is open hears nothing of that payment', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/orderlist')
  await page.evaluate(() => {
    // The payment stays open until the test sends the event "paid", which lets it end after the
    // other member has signed in.
    const pay = () => new Promise<'paid'>((end) => addEventListener('paid', () => end('paid')))
    window.arbenaNative = { payments: { alipay: pay } }
  })
  await button(page, '订单支付 (￥78.00)').tap()
  await button(page, '确认支付').tap()
  await expect(button(page, '查询支付结果')).toBeVisible()
  await anotherSignsIn(page)
  await expect(paySheet(page)).toBeHidden()
  // The number so far is taken as the measure, because the first member may rightly have asked
  // already. What counts is that the report adds nothing.
  const asked = (await requests(page, 'member_buy/pay')).length
  await page.evaluate(() => void dispatchEvent(new Event('paid')))
  await atRest(page)
  await expect(page.getByText('支付成功')).toBeHidden()
  expect(await requests(page, 'member_buy/pay')).toHaveLength(asked)
})

for (const { name, address, action, act, left } of deeds) {
  test(`${name} isn't made in the name of who signs in meanwhile in another tab`, async ({ page }) => {
    await openAsMember(page, `/m/pages/${address}`)
    await act(page)
    await left(page)
    expect(await requests(page, action)).toEqual([])
  })
}

test('a message that waits for its connection is not sent by who signs in meanwhile, and comes back to its writer', async ({ page, context }) => {
  // The socket is taken over and never answered, so the chat's handshake doesn't finish and the
  // message has to wait.
  await page.routeWebSocket(/socket\.io/, () => {})
  await openAsMember(page, '/m/pages/my/chatinfo?tid=101')
  const tab = await context.newPage()
  await tab.goto('/m/pages/web/scan')
  const field = page.getByRole('textbox', { name: '消息' })
  await field.fill('请送到我家')
  const asked = page.waitForResponse(/zeb=get_chat_log/)
  await button(page, '发送').tap()
  await asked
  await signIn(tab, '13800000002')
  await expect(field).toHaveValue('')
  // With the first member back, the text has to return. It was kept for its writer and not thrown
  // away with the change.
  await signIn(tab)
  await expect(field).toHaveValue('请送到我家')
  expect(await requests(page, 'member_chat/send_msg')).toEqual([])
})
