/*
 * Follows projects from the choice of a bid through staged payments, acceptance and evaluation,
 * and also covers changing a project and paying on the web page. Each test signs in first and then
 * works through the project lists, where a project is a card and each stage of payment a region in
 * it. The sandbox plays the seller and supplies the refusals, lost answers and ended sessions.
 * What the buyer reads is checked at each stage, and the sandbox's payments and requests confirm
 * what was really sent.
 */
import { button, doubleTap, expect, heading, reads, test, type Page } from './road'
import { fault, requests, sandboxState, sellerDoes, signIn } from './sandbox'

// Long ways take their time.
test.slow()

test.beforeEach(async ({ page }) => {
  await page.goto('/m/')
  await signIn(page)
})

const card = (page: Page, name: string) => page.getByRole('article', { name, exact: true })

test('a buyer chooses a bid, pays in stages, accepts the work and evaluates it', async ({ page }) => {
  const name = '小区绿化年度养护'
  const project = card(page, name)
  const part = (plan: string) => project.getByRole('region', { name: plan })
  // Takes one stage from delivery to acceptance. The seller has to deliver first, or there is
  // nothing to accept; in the end the project has to leave the list of work that waits for
  // acceptance.
  const accept = async (plan: string) => {
    await sellerDoes(page, `demand-3-交付${plan}`)
    await page.getByRole('link', { name: '待验收' }).tap()
    // A lost answer is no failure: the work has been accepted.
    await fault(page, { action: 'publish_order/order_confirmoktask', kind: 'unanswered' })
    await part(plan).getByRole('button', { name: '验收' }).tap()
    // The button on the card and the one that confirms have the same name, and the last one is the
    // confirmation.
    await button(page, '验收').last().tap()
    await reads(page, '项目完成验收成功')
    await expect(project).toBeHidden()
  }

  await page.goto('/m/pages/member')
  await page.getByRole('link', { name: '我的项目' }).tap()
  await expect(project).toContainText('选标中')
  await button(page, '参与我的投标').tap()
  await expect(project.getByRole('region')).toHaveCount(2)
  await project.getByRole('button', { name: '展开' }).tap()
  // Two bids can't be chosen, which leaves a single enabled button for the taps below.
  await expect(project.getByRole('button', { name: '选它中标', disabled: true })).toHaveCount(2)
  await fault(page, { action: 'publish_order/myselecttb', kind: 'refuse', text: '评标还未公示' })
  // The first round meets the refusal, the second succeeds, so a refused choice can be made again.
  for (const text of ['评标还未公示', '设置中标成功']) {
    await project.getByRole('button', { name: '选它中标', disabled: false }).tap()
    await button(page, '选取中标').tap()
    await reads(page, text)
  }
  await expect(project.getByText('已选取')).toBeVisible()

  await button(page, '我发布的任务').tap()
  await page.getByRole('tab', { name: '待付款' }).tap()
  await part('首付款50%').getByRole('link', { name: '付款' }).tap()
  await page.getByRole('radio', { name: '支付宝' }).tap()
  await doubleTap(button(page, '确认支付'))
  // Half of 115200.00 is 57600.00, the first of two equal stages.
  await expect(page.getByText('项目总金额：115200.00元，本次应支付金额：57600.00元')).toBeVisible()
  await button(page, '支付失败').tap()
  await reads(page, '支付失败,原因为: 沙盒：支付失败')
  await button(page, '确认支付').tap()
  await button(page, '支付成功').tap()
  await expect(heading(page, '园艺小张')).toBeVisible()
  await accept('首付款50%')

  await page.getByRole('tab', { name: '待付款' }).tap()
  await part('尾款50%').getByRole('link', { name: '付款' }).tap()
  // Who chooses no way pays through WeChat, after a sign-in there.
  await button(page, '确认支付').tap()
  await button(page, '已绑定的账号').tap()
  await button(page, '支付成功').tap()
  await expect(heading(page, '园艺小张')).toBeVisible()
  // One payment for each stage; the failed attempt and the double tap have added none.
  expect((await sandboxState(page)).payments).toHaveLength(2)
  await accept('尾款50%')

  await page.getByRole('tab', { name: '待评价' }).tap()
  // What it is about isn't needed for a word about it.
  await fault(page, { action: 'publish_ordercomments/publish_ordercomment', kind: 'refuse', text: '暂无记录' })
  await part('尾款50%').getByRole('link', { name: '评价' }).tap()
  await expect(page.getByText('暂无记录')).toBeVisible()
  await page.getByRole('textbox').fill('铺得很平整')
  await button(page, '提交评论').tap()
  await reads(page, '评论成功！')
  // Each stage is evaluated by itself, so the word about the last one leaves the first still open.
  await expect(part('尾款50%').getByRole('link', { name: '评价' })).toBeHidden()
  await expect(part('首付款50%').getByRole('link', { name: '评价' })).toBeVisible()
})

test('a project is changed only once its record is there, and keeps what is not touched', async ({ page }) => {
  await fault(page, { action: 'publish_order/searchfabuinfo', kind: 'garbage' })
  await page.goto('/m/pages/my/publist')
  const open = () => page.getByRole('link', { name: '修改项目' }).first().tap()
  await open()
  await expect(page.getByText('项目加载失败')).toBeVisible()
  // Without the record there is no form to submit, so empty fields can't overwrite the project.
  await expect(button(page, '提交')).toBeHidden()
  await button(page, '重新加载').tap()

  const name = page.getByLabel('项目名称')
  await expect(name).toHaveValue('杭州别墅花园设计180平')
  await name.fill('杭州别墅花园设计')
  await button(page, '删除garden.svg').tap()
  await button(page, '删除').tap()
  await reads(page, '删除成功')
  await expect(page.getByRole('group', { name: '附件' }).getByRole('button')).toHaveCount(1)

  // A reload keeps what was typed; whoever goes back is asked when he returns.
  await page.reload()
  await expect(name).toHaveValue('杭州别墅花园设计')
  await page.goBack()
  await open()
  await button(page, '放弃修改').tap()
  await expect(name).toHaveValue('杭州别墅花园设计180平')

  await name.fill('')
  await button(page, '提交').tap()
  await reads(page, '请填写完整的项目信息')
  await name.fill('杭州别墅花园改造')
  // Whose session ends goes on where he was.
  await fault(page, { action: 'publish_order/updatefabuproject', kind: 'end' })
  await button(page, '提交').tap()
  await expect(heading(page, '账户登陆')).toBeVisible()
  await signIn(page)
  await page.goBack()
  await expect(name).toHaveValue('杭州别墅花园改造')
  await button(page, '提交').tap()
  await reads(page, '编辑成功')
  await expect(card(page, '杭州别墅花园改造')).toBeVisible()
  const saves = await requests(page, 'publish_order/updatefabuproject')
  // The last save is taken because the one that met the ended session may be listed too. Only the
  // name was changed, yet the area and phone have to be sent along as they were.
  expect(saves.at(-1)!.fields).toMatchObject({ id: '1', area_id: '330106', area_info: '浙江省 杭州市 西湖区', phone: '13800000001' })
})

test('a browser without payment apps pays on the web page, and "back" finds it paid', async ({ page }) => {
  // Runs before the first load of the project page, so no reload is needed here.
  await page.addInitScript(() => void (window.arbenaNative = {}))
  await page.goto('/m/pages/my/publist?state=10')
  const due = card(page, '新房庭院风水布局咨询').getByRole('region', { name: '进度款50%' }).getByRole('link', { name: '付款' })
  await due.tap()
  // Here a tap without a chosen way is stopped with a request to choose one.
  await button(page, '确认支付').tap()
  await expect(page.getByText('请选择支付方式')).toBeVisible()
  await page.getByRole('radio', { name: '支付宝' }).tap()
  await button(page, '确认支付').tap()
  await button(page, '支付 2400.00 元').tap()
  await expect(page.getByText('支付成功')).toBeVisible()
  await page.getByRole('link', { name: '返回' }).tap()
  // Waits for the list to be filled; on a page still loading, the missing payment link would prove
  // nothing.
  await expect(card(page, '别墅庭院照明安装')).toBeVisible()
  await expect(due).toBeHidden()
})
