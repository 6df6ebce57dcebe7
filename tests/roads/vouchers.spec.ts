/*
 * Follows vouchers and red packets from the list through claiming by code to their use in an
 * order. The tests in the group share a sign-in before each of them; the last two start on their
 * own, because how one gets to the page is part of what they check. Claims go through fillClaim,
 * and tickets are found by the text they show, so the same helper serves for a state such as 去使用
 * and for an amount such as 60.00.
 */
import { expect, heading, newOrders, openAsMember, paySheet, purchaseSheet, rowWith, test, type Page } from './road'
import { hold, requests, signIn, typeCaptcha } from './sandbox'

const ticket = (page: Page, text: string | RegExp) => page.getByRole('link').filter({ hasText: text })

/**
 * With a captcha given, that text is typed as it is, which is how a wrong one gets in. Without it,
 * typeCaptcha fills the field.
 */
async function fillClaim(page: Page, label: string, code: string, captcha?: string): Promise<void> {
  await page.getByRole('textbox', { name: label }).fill(code)
  if (captcha) await page.getByPlaceholder('请输入验证码').fill(captcha)
  else await typeCaptcha(page)
}

test.describe('a member', () => {
  test.beforeEach(async ({ page }) => {
    await page.goto('/m/pages/web/scan')
    await signIn(page)
  })

  test('sees what can be used, and opens a red packet that is good for some goods', async ({ page }) => {
    await page.goto('/m/pages/my/mycard')
    await expect(page.getByRole('link', { name: '我的代金券' })).toContainText('4张')
    await expect(ticket(page, '去使用')).toHaveCount(4)
    await page.getByRole('tab', { name: '红包' }).click()
    await ticket(page, '仅限指定商品').click()
    await expect(heading(page, '红包详情')).toBeVisible()
    await expect(page.getByText('不限制金额可用').last()).toBeVisible()
    await page.getByRole('button', { name: /购买 新中式庭院灯/ }).click()
    await expect(purchaseSheet(page)).toContainText('库存')
    await page.goBack()
    await page.getByRole('link', { name: /新中式庭院灯/ }).click()
    await expect(page).toHaveURL(/item\?goodsid=401$/)
  })

  test('scrolls through used vouchers; a late reply of another state changes nothing', async ({ page }) => {
    await page.goto('/m/pages/my/voucherlist')
    await page.getByRole('tab', { name: '已使用' }).click()
    await expect(ticket(page, '已使用')).toHaveCount(10)
    await ticket(page, '已使用').last().scrollIntoViewIfNeeded()
    // Ten came with the first page; scrolling to the last of them brings the remaining two.
    await expect(ticket(page, '已使用')).toHaveCount(12)

    const reply = await hold(page, 'member_voucher/voucher_list', 1)
    // The address is the same for each state, so the late reply is recognised by the state in the
    // request's body.
    const lateReply = page.waitForEvent('requestfinished', (request) => Boolean(request.postData()?.includes('voucher_state=1')))
    await page.getByRole('tab', { name: '可用' }).click()
    await page.getByRole('tab', { name: '已过期' }).click()
    await expect(ticket(page, '已过期')).toHaveCount(2)
    reply()
    await lateReply
    // The same count as before, but now with the late reply in. Without waiting for it, the check
    // could pass before anything had a chance to go wrong.
    await expect(ticket(page, '已过期')).toHaveCount(2)
    await expect(ticket(page, '去使用')).toHaveCount(0)
  })

  test('claims a voucher by its code; the next order uses it, and it is gone from the usable ones', async ({ page }) => {
    await page.goto('/m/pages/my/voucherlist')
    await page.getByRole('button', { name: '领取代金券' }).click()
    const submit = page.getByRole('button', { name: '提交' })
    // Ten digits where twenty are needed: the page itself refuses, and no request is sent.
    await fillClaim(page, '代金券卡密', '8866000000')
    await submit.click()
    await expect(page.getByText('请输入20位店铺代金券卡密号')).toBeVisible()
    expect(await requests(page, 'member_voucher/voucher_pwex')).toHaveLength(0)

    await fillClaim(page, '代金券卡密', '88660000000000000001', 'ZZZZ')
    const picture = page.getByRole('button', { name: '换一张图形验证码' }).locator('img')
    // Remembered before the attempt, since a refused captcha has to bring a new picture and the
    // old address is what it is compared with.
    const refused = await picture.getAttribute('src')
    await submit.click()
    await expect(page.getByText('图形验证码错误')).toBeVisible()
    await expect(picture).not.toHaveAttribute('src', refused!)
    await fillClaim(page, '代金券卡密', '88660000000000000001')
    // The second click must not turn a successful claim into an error or lead somewhere else.
    await submit.dblclick()
    await expect(heading(page, '店铺代金券')).toBeVisible()
    const claimed = ticket(page, '60.00')
    await expect(claimed).toContainText('去使用')

    await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
    // No voucher was picked on this page. The claimed one has to be applied on its own.
    await expect(page.getByText('节省60.00元')).toBeVisible()
    await page.getByRole('button', { name: '提交订单' }).click()
    await expect(paySheet(page)).toBeVisible()
    expect(await newOrders(page)).toHaveLength(1)
    await page.goto('/m/pages/my/voucherlist')
    // Four were usable at the start, the claim made five and the order used one, so there are four
    // again.
    await expect(ticket(page, '去使用')).toHaveCount(4)
    await expect(claimed).toHaveCount(0)
    await page.getByRole('tab', { name: '已使用' }).click()
    // There were twelve used ones before and the list comes in tens, so the row need not be among
    // the first that load.
    await expect(await rowWith(ticket(page, '已使用'), '60.00')).toBeVisible()
  })
})

test('who leaves before the reply to a claim is not led away from where he is', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/mycard')
  await page.getByRole('link', { name: '我的红包' }).click()
  await page.getByRole('button', { name: '领取红包' }).click()
  await fillClaim(page, '红包卡密', '66880000000001')
  // Held before the form is sent, so the reply can't arrive until the page has been left.
  const reply = await hold(page, 'member_redpacket/rp_pwex')
  await page.getByRole('button', { name: '提交' }).click()
  await page.goBack()
  await expect(heading(page, '我的卡券')).toBeVisible()
  reply()
  // The message shows that the reply was handled. From here on, a wrong jump to the list would
  // show in the two checks that follow.
  await expect(page.getByText('领取成功')).toBeVisible()
  await expect(heading(page, '我的卡券')).toBeVisible()
  await expect(page).toHaveURL(/mycard$/)
})

test('a guest who follows a link to the claim signs in and comes back to it', async ({ page, baseURL }) => {
  // The whole address travels as one parameter, so its own colon and slashes have to be escaped.
  await page.goto(`/m/pages/web/tourl?url=${encodeURIComponent(`${baseURL}/m/pages/my/redpacketpwex`)}`)
  await expect(heading(page, '账户登陆')).toBeVisible()
  await signIn(page)
  // Signing in happened on the login page, so one step back must lead to the claim and not past
  // it.
  await page.goBack()
  await fillClaim(page, '红包卡密', '66880000000001')
  await page.getByRole('button', { name: '提交' }).click()
  await expect(heading(page, '我的红包')).toBeVisible()
  await expect(ticket(page, '30.00')).toContainText('去使用')
})
