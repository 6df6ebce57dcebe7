/*
 * Walks the ways into an account: password, SMS code, registration, a recovered password, and QQ
 * or WeChat with a phone number to bind, as well as links that carry such an identity. Steps are
 * taken in the page; the result is read from the page, from the browser's storage and from what
 * the sandbox has recorded. An SMS code is fetched only after the page shows that it was sent, as
 * an earlier look could find none or an old one. Faults and holds are set before the step whose
 * request they are meant for.
 */
import { button, expect, memberLink, signInByPassword, smsSent, stored, test, type Page } from './road'
import { fault, hold, latestSms, requests, sandboxState, signIn, typeCaptcha } from './sandbox'

/**
 * The exact match keeps 请输入手机号 apart from 请输入手机号码. Only what is visible counts, so a field of the
 * same hint in a hidden part of the page is passed over.
 */
const field = (page: Page, hint: string) => page.getByPlaceholder(hint, { exact: true }).locator('visible=true')

/** Leaves things in the phone's storage as earlier visits would have. */
const store = (page: Page, values: Record<string, unknown>) =>
  page.addInitScript((entries) => {
    // The script runs at every load, reloads included. The mark lasts as long as the tab, so the
    // values are written once; otherwise a cart that the sign-in has taken away would be back
    // after the next load.
    if (sessionStorage.getItem('stored')) return
    sessionStorage.setItem('stored', 'yes')
    // Values are stored as JSON, so a string keeps its quotes in the storage, while the count 2 is
    // a bare 2.
    for (const [name, value] of entries) localStorage.setItem(name, JSON.stringify(value))
  }, Object.entries(values))

test('signs in by password, back to the page that asked, with the guest cart', async ({ page }) => {
  // The cart has two entries, parted by a bar, and the account has to hold 2 after the sign-in.
  // The last two values belong to somebody else: one must be replaced and the other must go.
  await store(page, { goods_cart: '1,3|2,1', cart_count: 2, refresh: 'of somebody else', qita: '3' })
  await page.goto('/m/pages/member')
  await memberLink(page, '点击登入').click()
  await page.getByRole('tab', { name: '密码登陆' }).click()
  await field(page, '请输入账号/手机号/邮箱').fill('13800000001')
  await field(page, '请输入密码').fill('wrong-password')
  await button(page, '登录').click()
  await expect(page.getByText('用户名或密码错误')).toBeVisible()
  await button(page, '我知道了').click()

  await field(page, '请输入密码').fill('garden123')
  await button(page, '登录').dblclick()
  await expect(memberLink(page, '园艺小张')).toBeVisible()
  // Polled, because the cart may reach the account later than the name reaches the page. The check
  // that the guest cart is gone has to come after this.
  await expect.poll(async () => (await sandboxState(page)).cart).toHaveLength(2)
  // One request for the wrong password and one for the double click. A third would mean that both
  // clicks were sent.
  expect(await requests(page, 'login/index')).toHaveLength(2)
  expect(await stored(page, 'goods_cart')).toBeNull()
  expect(await stored(page, 'qita')).toBeNull()
  expect(await stored(page, 'refresh')).not.toBe('of somebody else')
})

test('a guest cart that the account does not take is still there', async ({ page }) => {
  await store(page, { goods_cart: '1,3' })
  await page.goto('/m/pages/web/login')
  await fault(page, { action: 'member_cart/cart_batchadd', kind: 'refuse', text: '购物车已满' })
  await signInByPassword(page)
  await expect(page.getByText('购物车已满')).toBeVisible()
  // The guest cart may go only when the account has taken it. Here the sign-in succeeds and the
  // cart is refused, so 1,3 must stay.
  await expect.poll(() => stored(page, 'goods_cart')).toBe('1,3')
})

test('signs in by SMS code; a refused code can be asked for again at once', async ({ page }) => {
  await page.goto('/m/pages/member')
  await memberLink(page, '点击登入').click()
  await button(page, '获取短信验证').click()
  await expect(page.getByText('请输入11位手机号码')).toBeVisible()
  await field(page, '手机号').fill('13800000002')
  await fault(page, { action: 'connect/get_sms_phone', kind: 'refuse', text: '发送太频繁' })
  await button(page, '获取短信验证').click()
  await expect(page.getByText('发送太频繁')).toBeVisible()
  await button(page, '确定').click()
  // An SMS that was sent blocks the button, as the next line checks. A refused one must not start
  // that wait, so this click has to send.
  await button(page, '获取短信验证').click()
  await expect(button(page, smsSent)).toBeDisabled()
  const code = await latestSms(page, '13800000002')
  // A phone may drop the page while the SMS is read.
  await page.reload()
  // Only the code is typed after the reload; the phone number has to have outlived it.
  await field(page, '请填写验证码').fill(code)
  await button(page, '登录').click()
  await expect(memberLink(page, '庭院李姐')).toBeVisible()
})

test('registers with phone, captcha, code and password', async ({ page }) => {
  // The invite comes with this address alone. It has to last through the login page and two
  // reloads until the registration sends it as inviteid 25.
  await page.goto('/m/pages/web/register?invite=25')
  await expect(field(page, '请输入11位手机号')).toBeVisible()
  await page.goto('/m/pages/web/login')
  await field(page, '手机号').fill('13700000001')
  await button(page, '免费注册').click()
  await expect(field(page, '请输入11位手机号')).toHaveValue('13700000001')
  await field(page, '请输入图形验证码').fill('????')
  await button(page, '获取短信验证').click()
  await expect(page.getByText('图形验证码错误')).toBeVisible()
  await expect(field(page, '请输入图形验证码')).toHaveValue('')
  await typeCaptcha(page, '请输入图形验证码')
  await button(page, '获取短信验证').click()
  await expect(button(page, smsSent)).toBeVisible()
  // Reading the SMS can make the phone drop the page.
  await page.reload()

  // The box stands ticked at this point, so this click takes the consent away and the next one
  // gives it back.
  await page.getByRole('checkbox', { name: '我已阅读' }).click()
  await button(page, '下一步').click()
  await expect(page.getByText('请先同意注册协议')).toBeVisible()
  await page.getByRole('checkbox', { name: '我已阅读' }).click()
  await field(page, '请填写动态码').fill(await latestSms(page, '13700000001'))
  await button(page, '下一步').click()
  await expect(field(page, '请输入6-20位密码')).toBeVisible()
  // The number stays proved, and an account whose birth got no answer is known all the same.
  await page.reload()
  await field(page, '请输入6-20位密码').fill('a new garden')
  await fault(page, { action: 'connect/sms_register', kind: 'unanswered' })
  await button(page, '确认').click()
  await page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name: '我的' }).click()
  await expect(memberLink(page, '园友0001')).toBeVisible()
  // The request is on record although its reply never came, so the invite can be checked here.
  expect((await requests(page, 'connect/sms_register'))[0]!.fields.inviteid).toBe('25')
})

test('recovers a password, with a refused and an accepted second SMS', async ({ page }) => {
  // The clock has to be in place before the first load, so that the page's countdown runs on it
  // and can be moved forward below.
  await page.clock.install()
  await page.goto('/m/pages/web/login')
  await field(page, '手机号').fill('13800000001')
  await button(page, '找回密码').click()
  await expect(field(page, '请输入手机号')).toHaveValue('13800000001')
  await expect(page).toHaveURL(/findpwd$/)
  // The address ends in findpwd and carries no number, so after the reload the number has to come
  // from what the page has kept.
  await page.reload()
  await expect(field(page, '请输入手机号')).toHaveValue('13800000001')
  await typeCaptcha(page)
  await button(page, '获取验证码').click()
  await expect(button(page, smsSent)).toBeDisabled()
  await expect(field(page, '请输入验证码')).toBeHidden()

  // Sixty seconds pass at once, which ends the wait after an SMS; the button then offers another
  // one.
  await page.clock.fastForward(60_000)
  await fault(page, { action: 'connect/get_sms_captcha', kind: 'refuse', text: '图形验证码已过期' })
  await button(page, '再次获取短信').click()
  await expect(page.getByText('图形验证码已过期')).toBeVisible()
  // The captcha field was hidden after the first SMS. The refusal has to bring it back, and empty,
  // so that a new one can be typed.
  await expect(field(page, '请输入验证码')).toHaveValue('')
  await typeCaptcha(page)
  await button(page, '再次获取短信').click()
  await expect(button(page, smsSent)).toBeVisible()

  await field(page, '请输入动态码').fill(await latestSms(page, '13800000001'))
  await button(page, '下一步').click()
  await field(page, '请输入密码').fill('forgotten-no-more')
  // Whatever refuses the new password after a lost reply doesn't say that it isn't set.
  await fault(page, { action: 'connect/find_password', kind: 'unanswered' })
  // The faults are met in this order: the new password gets no answer, and the login that would
  // tell whether it is set is refused. So the page can only say that it may have worked.
  await fault(page, { action: 'login/index', kind: 'refuse', text: '登录太频繁' })
  await button(page, '确定').click()
  await expect(page.getByText('可能已经成功')).toBeVisible()
  await button(page, '留在本页').click()
  // Both faults are used up by now, so the same password goes through and the member is signed in.
  await button(page, '确定').click()
  await expect(page).toHaveURL(/\/m\/pages\/index$/)
  expect(await stored(page, 'username')).toBe('园艺小张')
})

test('somebody new from QQ gets an account for a phone number', async ({ page }) => {
  await page.goto('/m/pages/web/login')
  await button(page, 'QQ登录').click()
  await page.getByText('未绑定的账号').click()
  await expect(page.getByText('新来的园丁')).toBeVisible()
  await button(page, '新用户直接进入').click()
  await expect(page).toHaveURL(/\/m\/pages\/web\/bindPhone$/)
  // Reading the SMS can make the phone drop the page, and a stranger's link in another one take its place.
  await page.reload()
  await page.goto('/m/pages/main/oauthLogin?other=qq&openid=stranger')
  await expect(button(page, '新用户直接进入')).toBeVisible()
  // The answer comes before the page is left.
  await page.evaluate(() => void setTimeout(() => history.go(-2)))
  await expect(page).toHaveURL(/\/m\/pages\/web\/bindPhone$/)

  await field(page, '请输入手机号码').fill('13700000002')
  await button(page, '获取短信验证').click()
  await expect(button(page, smsSent)).toBeVisible()
  await field(page, '请输入验证码').fill(await latestSms(page, '13700000002'))
  await fault(page, { action: 'connect/is_phonebind', kind: 'garbage' })
  await button(page, '下一步').click()
  await expect(page.getByText('操作失败，请稍后重试')).toBeVisible()
  // The number is checked before anything is bound. A reply that can't be read must stop the
  // sign-in there, without a binding request.
  expect(await requests(page, 'connect/is_bind_qq_phone')).toEqual([])
  await fault(page, { action: 'connect/is_bind_qq_phone', kind: 'unanswered' })
  await button(page, '下一步').click()
  await expect(memberLink(page, '园友0002')).toBeVisible()
  // There is exactly one binding, though its reply was missing, and it is for the account chosen
  // at the start. Had the link taken its place, the openid would be stranger.
  expect(await requests(page, 'connect/is_bind_qq_phone')).toMatchObject([{ fields: { openid: 'sandbox-qq-new' } }])
})

test('somebody new from the web sign-in binds the account they have', async ({ page }) => {
  // The name is encoded once, so its percent sign travels as %25 and its ampersand as %26.
  // Decoding twice would fail on the bare percent sign.
  await page.goto(`/m/pages/main/oauthLogin?gettype=weixin&unionid=new&userid=1&nickname=${encodeURIComponent('100%&园丁')}`)
  await expect(page.getByText('100%&园丁')).toBeVisible()
  await button(page, '已有账号立即绑定').click()
  await expect(page.getByText('第三方账号“100%&园丁”可以登录您的Arbena账号')).toBeVisible()
  await button(page, '取消').click()
  // Cancelling must bind nothing and leave the choice open, so the same button has to ask again.
  await button(page, '已有账号立即绑定').click()
  await button(page, '是我本人').click()
  await field(page, '请输入手机号码').fill('13800000002')
  await button(page, '获取短信验证').click()
  await expect(button(page, smsSent)).toBeVisible()
  await field(page, '请输入验证码').fill('wrong')
  await button(page, '下一步').click()
  await expect(page.getByText('短信验证码错误')).toBeVisible()
  await button(page, '我知道了').click()
  await field(page, '请输入验证码').fill(await latestSms(page, '13800000002'))
  await button(page, '下一步').click()
  await expect(memberLink(page, '庭院李姐')).toBeVisible()
  const [bound] = await requests(page, 'connect/is_bind_h5wx_phone')
  expect(bound?.fields).toMatchObject({ client: 'wap', type: '0', unionid: 'new' })
  // The userid came with the link, where anybody can write it, so it must not be passed on.
  expect(bound?.fields).not.toHaveProperty('userid')
})

test('somebody new from QQ finds the account of their phone number', async ({ page }) => {
  await page.goto('/m/pages/web/login')
  await button(page, 'QQ登录').click()
  await page.getByText('未绑定的账号').click()
  await button(page, '新用户直接进入').click()
  await field(page, '请输入手机号码').fill('13800000002')
  await button(page, '获取短信验证').click()
  await expect(button(page, smsSent)).toBeVisible()
  await field(page, '请输入验证码').fill(await latestSms(page, '13800000002'))
  await button(page, '下一步').click()
  // The number already has a member, so the page has to name that member and ask before it binds.
  await expect(page.getByRole('dialog', { name: '温馨提示' })).toContainText('庭院李姐')
  // What is on its way can't be left.
  const reply = await hold(page, 'connect/is_bind_qq_phone')
  await button(page, '绑定并登陆').click()
  await page.goBack()
  await expect(page.getByRole('dialog', { name: '温馨提示' })).toBeVisible()
  reply()
  await expect(page.getByText('绑定成功')).toBeVisible()
  await button(page, '我知道了').click()
  await expect(memberLink(page, '庭院李姐')).toBeVisible()
})

test('a link replaces no member unasked and leaves nothing in the address', async ({ page }) => {
  await page.goto('/m/pages/member')
  await memberLink(page, '点击登入').click()
  await signInByPassword(page, '13800000002')
  await expect(memberLink(page, '庭院李姐')).toBeVisible()

  await page.goto('/m/pages/main/oauthLogin?gettype=qq&openid=sandbox-qq-bound&nickname=x')
  await expect(page.getByText('当前已登录“庭院李姐”')).toBeVisible()
  // The pattern allows no question mark, so the whole query has to be gone, not just the openid.
  await expect(page).toHaveURL(/^[^?]*$/)
  await button(page, '取消').click()
  expect(await stored(page, 'username')).toBe('庭院李姐')

  await page.goto('/m/pages/member?key=stranger&username=陌生人&userid=9')
  // A key and a name in the address must not replace the member who is signed in.
  await expect(memberLink(page, '庭院李姐')).toBeVisible()
  await expect(page).toHaveURL(/^[^?]*$/)

  await page.goto('/m/pages/main/oauthLogin?gettype=qq&openid=sandbox-qq-bound')
  await button(page, '切换账号').click()
  await expect(memberLink(page, '园艺小张')).toBeVisible()
})

test('a link signs no guest in unasked, nor does one inside the app open what says who somebody is', async ({ page, context }) => {
  const landing = '/m/pages/main/oauthLogin?gettype=qq&openid=sandbox-qq-bound'
  await page.goto(landing)
  await expect(page.getByText('以“园艺小张”登录？')).toBeVisible()
  await button(page, '取消').click()
  expect(await stored(page, 'key')).toBeNull()
  // The landing may have asked already, so the number so far is kept. The ways tried below must
  // add nothing to it.
  const asked = (await requests(page, 'connect/is_qqbind')).length

  // The full address is needed because the same landing is tried twice more: through the page that
  // forwards to an address, and inside a frame.
  const address = new URL(landing, page.url()).href
  await page.goto(`/m/pages/web/tourl?url=${encodeURIComponent(address)}`)
  await expect(page).toHaveURL(/\/m\/pages\/index$/)
  await page.goto(`/m/pages/web/h5BindPhone?param=${encodeURIComponent('{"gettype":"qq","openid":"stranger"}')}`)
  await expect(page.getByText('授权信息已失效，请重新登录')).toBeVisible()
  await expect(page).toHaveURL(/\/m\/pages\/index$/)
  await page.evaluate((src) => document.body.append(Object.assign(document.createElement('iframe'), { src })), address)
  // The frame hangs at the end of the page and may be out of sight, so it is enough that its
  // message exists.
  await expect(page.frameLocator('iframe').getByText('授权信息已失效，请重新登录')).toBeAttached()
  expect(await requests(page, 'connect/is_qqbind')).toHaveLength(asked)

  // Who has signed in since the question isn't replaced by its answer.
  await page.goto(landing)
  await expect(button(page, '登录')).toBeVisible()
  // Tabs of one context share their storage, so a sign-in here changes who is signed in while the
  // first tab still shows its question to a guest. The click on 登录 there must lead to the question
  // about replacing a member.
  const tab = await context.newPage()
  await tab.goto('/m/pages/web/scan')
  await signIn(tab, '13800000002')
  await button(page, '登录').click()
  await expect(page.getByText('当前已登录“庭院李姐”')).toBeVisible()
  await button(page, '切换账号').click()
  await expect(memberLink(page, '园艺小张')).toBeVisible()
})

test('signs in where the browser keeps nothing', async ({ page }) => {
  await page.addInitScript(() => {
    // The mere reading of either storage throws, as in browsers that block it, so a check for a
    // missing storage isn't enough. As an init script this is in place before the page's own code
    // runs.
    for (const name of ['localStorage', 'sessionStorage']) {
      Object.defineProperty(window, name, {
        get() {
          throw new DOMException('blocked', 'SecurityError')
        },
      })
    }
  })
  await page.goto('/m/pages/member')
  await memberLink(page, '点击登入').click()
  await signInByPassword(page)
  await expect(memberLink(page, '园艺小张')).toBeVisible()
})

test('a provider whose app never answers keeps nobody from another try', async ({ page }) => {
  await page.goto('/m/pages/web/login')
  // From then on the phone's apps are there.
  await expect(button(page, '微信登录')).toBeVisible()
  await page.evaluate(() => {
    const { accounts } = window.arbenaNative!
    // This promise never settles, so neither a result nor an error comes from it. A page that
    // waited for it before allowing another provider would stay blocked.
    accounts!.weixin = () => new Promise(() => {})
  })
  await button(page, '微信登录').click()
  await button(page, 'QQ登录').click()
  await page.getByText('已绑定的账号').click()
  await expect(page).toHaveURL(/\/m\/pages\/index$/)
  expect(await stored(page, 'username')).toBe('园艺小张')
})
