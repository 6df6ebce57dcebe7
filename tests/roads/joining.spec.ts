/*
 * Follows an application for a store from the form to the seller's own login, playing both sides:
 * the page acts for the applicant, while `sellerDoes` moves the application on behind it. After
 * such a step the form is opened anew, by the link on the member page or by its address, and the
 * dialog that comes up tells which state was reached. The steps build on each other, so their
 * order matters: approval, payment, opening, with no payment for the free store. What was sent or
 * paid is read back from the sandbox.
 */
import { button, chooseFile, doubleTap, expect, heading, memberLink, openAsMember, test, type Page } from './road'
import { fault, requests, sandboxState, sellerDoes, signIn, signInSeller } from './sandbox'

// Long ways take their time.
test.slow()

async function reads(page: Page, text: string): Promise<void> {
  const dialog = page.getByRole('alertdialog').filter({ hasText: text })
  await expect(dialog).toBeVisible()
  await dialog.getByRole('button', { name: '确定' }).tap()
  // Dialogs can follow each other directly, as the question before sending and the message after
  // it do. Waiting until this one is gone keeps the next call from meeting a dialog that is just
  // closing.
  await expect(dialog).toBeHidden()
}

/**
 * A tap turns the box over, so this ticks it only if it wasn't ticked before.
 */
const choose = (page: Page, group: string, name: string) => page.getByRole('group', { name: group }).getByRole('checkbox', { name }).tap()

async function fillStore(page: Page, store: string): Promise<void> {
  await page.getByLabel('联系人').fill('张园')
  // Typed key by key, dash and blank included, so that the field has to cope with them during
  // input and not just with a finished value.
  await page.getByLabel('联系电话').pressSequentially('138-0000 0001')
  await button(page, /^所在城市/).tap()
  // No region is picked: the one on which the sheet opens is accepted as soon as the button is
  // enabled.
  await page.getByRole('dialog', { name: '选择地区' }).getByRole('button', { name: '确定', disabled: false }).tap()
  await page.getByLabel('店铺名称').fill(store)
  await page.getByRole('radio', { name: '2年' }).tap()
}

test('a company applies for a store, pays for it, and signs in as its seller', async ({ page }) => {
  await openAsMember(page, '/m/pages/member')
  const apply = () => page.getByRole('link', { name: '厂商入驻' }).tap()
  await apply()
  await fillStore(page, '小张石材批发')
  await page.getByRole('radio', { name: '企业' }).tap()
  await button(page, '提交').tap()
  await reads(page, '营业执照图片未上传')
  // Once the message is read, the focus goes to the field that is missing. The same is expected of
  // the product classes further down, which must also be scrolled into view.
  await expect(button(page, '选择营业执照图')).toBeFocused()
  await chooseFile(button(page, '选择营业执照图'), 'public/static/logo.png')
  await expect(button(page, '更换营业执照图')).toBeVisible()
  await page.getByLabel('企业名称').fill('杭州小张石材有限公司')
  await page.getByLabel('营业执照号').fill('91330106MA2SANDBOX')
  await page.getByLabel('详细地址').fill('西溪路525号')
  await page.getByRole('radio', { name: '标准店铺' }).tap()

  // Another class of stores has other services: those that are gone aren't sent.
  await choose(page, '服务类目', '庭院风水')
  await choose(page, '服务类目', '庭院施工')
  await choose(page, '技能标签', '假山水景')
  await button(page, /^店铺分类/).tap()
  await button(page, '施工队伍').tap()
  await expect(page.getByRole('checkbox', { name: '庭院风水' })).toBeHidden()
  await button(page, '提交').tap()
  await reads(page, '请选择产品经营类目')
  await expect(button(page, /^产品经营类目/)).toBeFocused()
  await expect(button(page, /^产品经营类目/)).toBeInViewport()
  await button(page, /^产品经营类目/).tap()
  for (const name of ['石材铺装', '铺装', '花岗岩']) await button(page, name).tap()
  await page.getByRole('dialog', { name: '选择经营类目' }).getByRole('button', { name: '确定' }).tap()

  // A lost answer is no failure, and nothing to send again.
  await fault(page, { action: 'join/join_save', kind: 'unanswered' })
  await button(page, '提交').tap()
  await reads(page, '确定要提交吗？')
  await reads(page, '入驻申请已经提交，请等待管理员审核')
  await expect(heading(page, '园艺小张')).toBeVisible()
  // The back end got the application although its answer was lost. One entry here shows that the
  // page found this out without sending the form a second time.
  const sent = await requests(page, 'join/join_save')
  expect(sent).toHaveLength(1)
  // Two services were ticked, but 庭院风水 went away with the change of class, so a single number is
  // left. The three levels of the product class are joined by commas and closed by a bar.
  expect(sent[0]!.fields).toMatchObject({
    jiaose_type: '10', join_type: '2', seller_name: '13800000001', service: '1501', sg_id: '2', joinin_year: '2', sc_id: '4',
    store_class_name: '石材铺装,铺装,花岗岩|',
  })

  await sellerDoes(page, 'joining-1-通过审核')
  await apply()
  await reads(page, '审核成功，请支付')
  await expect(page.getByText('1960.00')).toBeVisible()
  await expect(page.getByText('91330106MA2SANDBOX')).toBeVisible()
  await page.getByRole('radio', { name: '支付宝' }).tap()
  await fault(page, { action: 'join_info/join_alipay', kind: 'refuse', text: '支付通道维护中' })
  await button(page, '确认支付').tap()
  await reads(page, '支付失败,原因为: 支付通道维护中')
  // After the refused attempt the payment is tried again with two quick taps, which may start no
  // more than one payment; the count of 1 below covers both the refusal and the second tap.
  await doubleTap(button(page, '确认支付'))
  // The back end doesn't tell that it has heard of the payment.
  await fault(page, { action: 'join/store_joinstate', kind: 'garbage' })
  await button(page, '支付成功').tap()
  await expect(heading(page, '园艺小张')).toBeVisible()
  expect((await sandboxState(page)).payments).toHaveLength(1)
  // The platform can ask for it once more at once: whoever has paid is asked before he does it again.
  for (const step of ['付款有误', '可重新付款']) await sellerDoes(page, `joining-1-${step}`)
  await apply()
  await reads(page, '审核成功，请支付')
  await page.getByRole('radio', { name: '支付宝' }).tap()
  await button(page, '确认支付').tap()
  // The page asks once more before it pays, because a payment was made before. Only after this tap
  // does the count go from 1 to 2.
  await button(page, '重新支付').tap()
  await button(page, '支付成功').tap()
  await expect(heading(page, '园艺小张')).toBeVisible()
  expect((await sandboxState(page)).payments).toHaveLength(2)
  await apply()
  await reads(page, '付款成功，请等待管理员核对后为您开通店铺')

  // Another seller is still signed in on this phone.
  await signInSeller(page)
  await sellerDoes(page, 'joining-1-开通店铺')
  await apply()
  await reads(page, '入驻成功,请登录')
  await expect(page.getByPlaceholder('请输入商家账号')).toBeVisible()
  // The reload shows that the seller's login stays in place by itself and doesn't fall back to the
  // seller who was signed in before.
  await page.reload()
  await page.getByPlaceholder('请输入商家账号').fill('13800000001')
  await page.getByPlaceholder('请输入密码').fill('garden123')
  await button(page, '登录').tap()
  await button(page, '切换至商家').tap()
  await expect(memberLink(page, '13800000001')).toContainText('店名:小张石材批发')
})

test('whoever may not apply now reads why, and can ask again', async ({ page }) => {
  // A guest signs in first, and is then where he wanted to be.
  await page.goto('/m/pages/my/join?state=13')
  await expect(heading(page, '账户登陆')).toBeVisible()
  await signIn(page, '13800000002')
  await page.goBack()
  const incomplete = page.getByRole('alertdialog').filter({ hasText: '请完善资料再入驻' })
  await incomplete.getByRole('button', { name: '取消' }).tap()
  // Cancelling the dialog leaves the form open, but sending it brings the same dialog again
  // instead of a request.
  await button(page, '提交').tap()
  await expect(incomplete).toBeVisible()
  expect(await requests(page, 'join/join_save')).toHaveLength(0)
})

test('a person is refused, applies anew, and gets a free store', async ({ page }) => {
  const address = '/m/pages/my/join?state=14'
  // The skill is tapped in here, so this has to be called on a form where 效果图 isn't ticked yet.
  // That holds for both applications, as the second starts from a new form.
  const submit = async () => {
    await choose(page, '技能标签', '效果图')
    await button(page, '提交').tap()
    await reads(page, '确定要提交吗？')
    await reads(page, '入驻申请已经提交，请等待管理员审核')
  }
  // The page is loaded anew after the step, since the state is learnt on opening the form.
  const learns = async (step: string, text: string) => {
    await sellerDoes(page, `joining-1-${step}`)
    await page.goto(address)
    await reads(page, text)
  }
  await openAsMember(page, address)
  await fillStore(page, '小张庭院设计')
  // A class that is refused is no part of what is kept.
  const refusal = '该分类暂停入驻'
  await fault(page, { action: 'join/search_storeinfo', kind: 'refuse', text: refusal })
  await button(page, /^店铺分类/).tap()
  await button(page, '施工队伍').tap()
  await reads(page, refusal)
  // Coming back to the form restores what was typed, but the refused class must be missing from
  // it, or the applicant would be stuck with a choice that can't be sent.
  await page.goto(address)
  await expect(page.getByLabel('店铺名称')).toHaveValue('小张庭院设计')
  await expect(button(page, /^店铺分类/)).not.toContainText('施工队伍')
  await button(page, /^店铺分类/).tap()
  await button(page, '风水服务').tap()
  await choose(page, '服务类目', '庭院风水')
  // A reload takes nothing of it away.
  await page.reload()
  await expect(page.getByRole('checkbox', { name: '庭院风水', checked: true })).toBeVisible()
  await submit()
  await learns('不通过', '审核失败')

  await sellerDoes(page, 'joining-1-可重新申请')
  await page.goto(address)
  await fillStore(page, '小张庭院设计')
  await choose(page, '服务类目', '屋顶花园设计')
  await submit()
  // The second application was sent without choosing a class. Empty fields show that 风水服务 from the
  // refused one wasn't carried over.
  expect((await requests(page, 'join/join_save')).at(-1)!.fields).toMatchObject({ store_class: '', store_class_name: '' })
  await learns('通过审核', '审核成功')
  // The store is opened right after the approval, with no payment in between, unlike the way of
  // the company above.
  await learns('开通店铺', '入驻成功,请登录')
})
