/*
 * Browser tests for the pages a member has to himself: signing in and out, pay password, phone
 * binding, settings, avatar, identity card, favourites, history and feedback. A test drives the
 * app by the names a user sees, then checks the screen and, where the screen can't tell, the
 * browser's storage (`stored`) or what the app sent (`requests`). Faults and holds are set before
 * the click that sends the request, because they act on requests that come later. `proveByPhone`
 * is shared by the flows that need an SMS code on a captcha page.
 */
import { button, chooseFile, expect, heading, memberLink, openAsMember, smsSent, stored, test, type Page } from './road'
import { fault, hold, latestSms, requests, signIn, typeCaptcha } from './sandbox'

const photo = 'public/static/guide/1080x1920-a.png'

/** From the captcha to the code that the phone received. */
async function proveByPhone(page: Page, phone: string): Promise<void> {
  await typeCaptcha(page)
  await button(page, '获取短信验证').click()
  // The button changes its text once the message is out. Reading the SMS before that could find
  // none, or an older code.
  await expect(button(page, smsSent)).toBeVisible()
  await page.getByLabel('动态码：').fill(await latestSms(page, phone))
  await button(page, '下一步').click()
}

test('a guest signs in from the mine tab, sees what waits, and signs out without a trace', async ({ page }) => {
  await page.goto('/m/pages/member')
  await expect(page.getByRole('region', { name: '我的财产' })).toBeHidden()
  await page.getByRole('link', { name: '待收货' }).click()
  await expect(heading(page, '账户登陆')).toBeVisible()
  await signIn(page)
  // These two entries are planted because nothing in this walk would write them. Without them, the
  // check for null at the end would pass even if signing out left such entries behind.
  await page.evaluate(() => {
    localStorage.setItem('chat_count', '3')
    localStorage.setItem('hisSearch', '["青石板"]')
  })
  await button(page, '返回').click()
  await expect(memberLink(page, '园艺小张')).toContainText('ID:1')
  await expect(page.getByRole('region', { name: '我的订单' }).getByRole('link', { name: '待收货' })).toContainText(/[1-9]/)
  await expect(page.getByRole('region', { name: '我的财产' })).toBeVisible()

  await button(page, '用户设置').click()
  // The number is shown with its first three and last four digits: 13800000001 becomes
  // 138****0001.
  await expect(page.getByRole('link', { name: '手机验证' })).toContainText('138****0001')
  await button(page, '注销切换账号').click()
  await expect(memberLink(page, '点击登入')).toBeVisible()
  await expect(page.getByRole('region', { name: '我的财产' })).toBeHidden()
  // `stored` is read once here, without retries, so the checks of the visible page have to come
  // first: they wait until signing out has taken effect.
  for (const name of ['key', 'username', 'qita', 'chat_count', 'cart_count', 'hisSearch']) expect(await stored(page, name)).toBeNull()
})

test('a new pay password takes a captcha, an SMS code and the same word twice', async ({ page }) => {
  // This member is another one than the default, because the walk needs an account whose pay
  // password is still unset.
  await openAsMember(page, '/m/pages/my/account', '13800000002')
  const row = page.getByRole('link', { name: '支付密码' })
  await expect(row).toContainText('未设置')
  await row.click()
  await page.getByPlaceholder('请输入验证码').fill('1234')
  // A new picture makes the typed text worthless, so the field has to be emptied along with it.
  await button(page, '换一张图形验证码').click()
  await expect(page.getByPlaceholder('请输入验证码')).toHaveValue('')
  // A wrong captcha is refused and emptied as well, and the page stays usable: `proveByPhone` goes
  // on from here without a reload.
  await page.getByPlaceholder('请输入验证码').fill('????')
  await button(page, '获取短信验证').click()
  await expect(page.getByText('图形验证码错误')).toBeVisible()
  await expect(page.getByPlaceholder('请输入验证码')).toHaveValue('')
  await proveByPhone(page, '13800000002')

  await page.getByPlaceholder('请输入密码').fill('654321')
  // The two entries differ in the last digit alone, 654321 against 654320, and the form has to
  // name the difference instead of saving.
  await page.getByPlaceholder('请再次输入密码').fill('654320')
  await button(page, '确定修改').click()
  await expect(page.getByText('两次输入的密码不同，请重新输入')).toBeVisible()
  await page.getByPlaceholder('请再次输入密码').fill('654321')
  // The second click of the pair may land while the first is still being worked on. The page must
  // nevertheless end up at the settings.
  await button(page, '确定修改').dblclick()
  await expect(heading(page, '用户设置')).toBeVisible()
  // `row` is a locator and is looked up anew, so it finds the link on the settings page as it is
  // after the change.
  await expect(row).not.toContainText('未设置')
})

test('a phone is unbound by the pay password, and a new one bound by SMS', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/account')
  await page.getByRole('link', { name: '手机验证' }).click()
  await expect(heading(page, '手机解绑')).toBeVisible()
  await button(page, '使用支付密码验证').click()
  // A lost answer to the right password is looked up.
  for (const [password, said] of [['000000', '支付密码错误'], ['123456', '解绑成功']] as const) {
    // The first round is refused and leaves the form open, so the second can fill in the same
    // fields again.
    await page.getByPlaceholder('请输入支付密码').fill(password)
    // The captcha is typed anew in both rounds, as an earlier one can't be counted on after a
    // failed try.
    await typeCaptcha(page)
    // The reply is withheld in the round with the right password alone. "解绑成功" can then not come
    // from the reply to this request; the app has to find out in another way that the password was
    // accepted.
    if (password === '123456') await fault(page, { action: 'member_account/check_paypwd', kind: 'unanswered' })
    await button(page, '下一步').click()
    await expect(page.getByText(/用户名“园艺小张”和密码登录/)).toBeVisible()
    await button(page, '解绑').click()
    await expect(page.getByText(said)).toBeVisible()
  }
  await expect(heading(page, '手机绑定')).toBeVisible()
  await expect(page.getByLabel('手机号：')).toHaveValue('')
  // A code binds the phone that has it, not the one that was typed since.
  await page.getByLabel('手机号：').fill('13700000006')
  await typeCaptcha(page)
  await button(page, '获取短信验证').click()
  await expect(button(page, smsSent)).toBeVisible()
  await page.getByLabel('动态码：').fill(await latestSms(page, '13700000006'))
  // The code in the form now belongs to 13700000006 while the field says 13700000007. The reload
  // shows that the typed number outlives it, and the next step has to be refused because of the
  // mismatch.
  await page.getByLabel('手机号：').fill('13700000007')
  await page.reload()
  await expect(page.getByLabel('手机号：')).toHaveValue('13700000007')
  await button(page, '下一步').click()
  await expect(page.getByText('手机号已更改，请重新获取动态码')).toBeVisible()
  await button(page, '返回').click()
  // Going back asks first, and this answer stays on the form. The number 13700000007 is still in
  // its field, so `proveByPhone` needs to fetch just a fresh code for it.
  await button(page, '继续绑定').click()
  await proveByPhone(page, '13700000007')
  await expect(page.getByRole('link', { name: '手机验证' })).toContainText('137****0007')
})

test('who leaves without a new phone hears how he can sign in, and again before he signs out', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/account')
  const row = page.getByRole('link', { name: '手机验证' })
  await row.click()
  await typeCaptcha(page)
  await button(page, '获取短信验证').click()
  await expect(button(page, smsSent)).toBeVisible()
  await page.getByLabel('动态码：').fill(await latestSms(page, '13800000001'))
  await button(page, '下一步').click()
  await button(page, '暂不解绑').click()
  // Declining the question must not have sent the request that unbinds the phone. The list is
  // empty here, and the same form is then submitted again without retyping the captcha or the
  // code.
  expect(await requests(page, 'member_account/modify_mobile_step3')).toHaveLength(0)
  await button(page, '下一步').click()
  await button(page, '解绑').click()
  await expect(heading(page, '手机绑定')).toBeVisible()
  // The browser's own way back has to raise the same question as the button on the page, since the
  // old phone is already unbound at this point.
  await page.goBack()
  await button(page, '以后再绑定').click()
  await expect(row).toContainText('未绑定')
  await button(page, '注销切换账号').click()
  await button(page, '暂不退出').click()
  // Declining to sign out leaves the session as it was; the stored name is the evidence.
  expect(await stored(page, 'username')).toBe('园艺小张')
  await button(page, '注销切换账号').click()
  await button(page, '仍要退出').click()
  // Polled, because the click returns before the storage is necessarily emptied.
  await expect.poll(() => stored(page, 'username')).toBeNull()
})

test('settings are saved one by one; a refused one does not ride along with the next', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/setting')
  await button(page, '生日 1990-05-12').click()
  // The birthday is refused by the server, not by the form. Its value must not turn up in a later
  // save, which the last line of this test checks.
  await fault(page, { action: 'member_account/member_setting_sub', kind: 'refuse', text: '生日只能修改一次' })
  await page.getByRole('dialog', { name: '生日' }).getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('生日只能修改一次')).toBeVisible()

  await page.getByRole('button', { name: 'QQ' }).click()
  await expect(heading(page, '设置QQ')).toBeVisible()
  // Four digits are turned down by the form, five are accepted. The reload then shows that an
  // entry not yet saved is kept.
  await page.getByLabel('QQ：').fill('1234')
  await button(page, '确定').click()
  await expect(page.getByText('请输入正确的QQ号')).toBeVisible()
  await page.getByLabel('QQ：').fill('12345')
  await page.reload()
  await expect(page.getByLabel('QQ：')).toHaveValue('12345')
  // The next one waits for a slow one, and each is saved.
  const release = await hold(page, 'member_account/member_setting_sub', 1)
  // This save is held on its way. The user goes back and submits the second setting meanwhile, and
  // `release` lets the first one go after that, so both are under way at once.
  await button(page, '确定').click()
  await button(page, '返回').click()
  await page.getByRole('button', { name: '阿里旺旺' }).click()
  await page.getByLabel('阿里旺旺：').fill('园艺小张')
  await button(page, '确定').click()
  release()
  await expect(button(page, '阿里旺旺 园艺小张')).toBeVisible()
  await expect(button(page, 'QQ 12345')).toBeVisible()
  // The last request may carry the session key and the one setting it is about, neither the
  // refused birthday nor the QQ number. Sorting makes the order of the fields irrelevant.
  expect(Object.keys((await requests(page, 'member_account/member_setting_sub')).at(-1)!.fields).sort()).toEqual(['key', 'member_ww'])
})

test('an avatar is the framed part of a photo', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/setting')
  await chooseFile(page.getByRole('button', { name: '头像' }), photo)
  // The frame is measured before the drag; its place and size are compared with this later, and
  // the size of the saved picture too.
  const box = (await page.getByLabel('裁剪框').boundingBox())!
  await page.mouse.move(box.x + 30, box.y + 30)
  await page.mouse.down()
  // The pointer goes from 30 pixels below the frame's upper edge to 900 above it, a way of 930
  // pixels, far more than the frame can follow.
  await page.mouse.move(box.x + 30, box.y - 900)
  await page.mouse.up()
  // As high as the picture reaches, and no further.
  expect((await page.getByLabel('裁剪框').boundingBox())!).toMatchObject({ x: box.x, height: box.height })

  await button(page, '保存头像').dblclick()
  await expect(heading(page, '个人设置')).toBeVisible()
  const avatar = page.getByRole('button', { name: '头像' }).locator('img')
  await expect(avatar).toHaveAttribute('src', /\/file\//)
  // `naturalWidth` and `naturalHeight` are the pixels of the file itself, whatever size the page
  // shows it at. They are 0 until the image has loaded, hence the poll below.
  const size = () => avatar.evaluate((image: HTMLImageElement) => [image.naturalWidth, image.naturalHeight])
  await expect.poll(size).toEqual([Math.round(box.width), Math.round(box.height)])
  // The double click on the save button must have led to a single upload.
  expect(await requests(page, 'member_account/ajax_member_image')).toHaveLength(1)
})

test('an identity card is sent in with both its sides; a refusal keeps the form', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/realname')
  await page.getByLabel('姓 名：').fill('张园')
  await page.getByLabel('证件号：').fill('33010619900511401X')
  for (const side of ['正面', '反面']) {
    // Submitting before a picture is chosen names the side that is lacking: the front in the first
    // round, and the back in the second, when the front is already there.
    await button(page, '提交验证').click()
    await expect(page.getByText(`请上传身份证${side}照片`)).toBeVisible()
    await chooseFile(button(page, `选择身份证照片${side}`), photo)
    await expect(button(page, `选择身份证照片${side}`).locator('img')).toBeVisible()
  }
  await fault(page, { action: 'member_account/add_idcard', kind: 'refuse', text: '照片不清晰' })
  await button(page, '提交验证').click()
  await expect(page.getByText('照片不清晰')).toBeVisible()
  // Nothing is filled in again after the refusal. That this second try goes through shows that the
  // name, the number and both pictures were kept.
  await button(page, '提交验证').click()
  await expect(page.getByText('您的认证信息正在审核中,请耐心等待！')).toBeVisible()
})

test('a favourite that goes takes no other along, and leaves no gap: each of the others comes once', async ({ page }) => {
  await page.goto('/m/pages/web/scan')
  await signIn(page)
  // The favourites are added by direct requests that bypass the app, so the session key has to be
  // sent along by hand.
  const key = (await stored(page, 'key')) as string
  const listed = await page.request.get('/mo_bile/index.php?app=goods&zeb=goods_list&page=25&curpage=1')
  const { datas } = (await listed.json()) as { datas: { goods_list: { goods_id: number }[] } }
  for (const { goods_id } of datas.goods_list) {
    await page.request.post('/mo_bile/index.php?app=member_favorites&zeb=favorites_add', { form: { key, goods_id } })
  }
  // The sums assume 25 listed goods and that 101 is a favourite from the start. If 101 is among
  // the 25, adding it again changes nothing: 25 less the one removed is 24. Otherwise there are
  // 26, less one is 25.
  const count = datas.goods_list.some(({ goods_id }) => goods_id === 101) ? 24 : 25
  await page.goto('/m/pages/my/favgoods')
  const drop = page.getByRole('button', { name: '取消收藏' })
  await expect(drop).toHaveCount(10)
  // The middle of the button is noted now, because the row it belongs to is about to vanish.
  const { x, y, width, height } = (await drop.first().boundingBox())!
  // However long the machine takes from here, the second tap comes right after the next row has moved up.
  await page.clock.pauseAt(Date.now() + 60_000)
  await drop.first().tap()
  await expect(page.getByText('商品取消收藏成功')).toBeVisible()
  // A tap on bare coordinates hits whatever has moved to that spot, as a hasty finger would. A
  // locator would look for its button again. The favourite that is there now has to stay.
  await page.touchscreen.tap(x + width / 2, y + height / 2)
  await page.clock.resume()
  // As somebody who scrolls on and on.
  await expect.poll(async () => (await drop.last().scrollIntoViewIfNeeded(), drop.count())).toBe(count)
  const links = await page.getByRole('link').evaluateAll((all) => all.map((link) => (link as HTMLAnchorElement).href))
  // The set drops repeated addresses. A row shown twice in place of a skipped one would keep the
  // number of buttons right, but make the set smaller than `count`.
  expect(new Set(links).size).toBe(count)
})

test('what was looked at stands in the history until it is cleared', async ({ page }) => {
  await openAsMember(page, '/m/pages/main/item?goodsid=1401')
  // The visit is left after the page has asked for its goods; going on at once could cut it off
  // before there is anything to remember.
  await expect.poll(() => requests(page, 'goods/goods_detail')).toHaveLength(1)
  await page.goto('/m/pages/my/viewlist')
  await page.getByRole('link').first().click()
  await expect(page).toHaveURL(/goodsid=1401$/)
  await page.goBack()
  await button(page, '清除足迹').click()
  await button(page, '确定').click()
  await expect(page.getByText('暂无您的浏览记录')).toBeVisible()
})

test('feedback arrives with the name of the system, and the page closes by itself', async ({ page }) => {
  // The clock is replaced before the app starts, so that the timer that closes the page runs on it
  // and can be moved on by 3000 milliseconds below.
  await page.clock.install()
  await openAsMember(page, '/m/pages/my/account')
  await page.getByRole('link', { name: '用户反馈' }).click()
  await button(page, '快速键入').click()
  await page.getByText('偶发性崩溃').click()
  await button(page, '提交').click()
  await expect(page.getByText('提交成功')).toBeVisible()
  // The chosen phrase is sent with `web` or `android` directly behind it, with nothing in between.
  expect((await requests(page, 'member_feedback/feedback_add'))[0]!.fields.feedback).toMatch(/^偶发性崩溃(web|android)$/)
  await page.clock.fastForward(3000)
  await expect(heading(page, '用户设置')).toBeVisible()
})
