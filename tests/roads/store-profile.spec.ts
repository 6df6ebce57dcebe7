/*
 * Checks the form in which a seller edits the profile of a store, from names and certificates to
 * classes and the logo. Certificates and team members are removed by requests of their own, while
 * typed text waits for 保存修改. What a save has sent is read from the newest recorded request, so the
 * reply has to be awaited first. Held, lost and garbled replies show the states in between, and a
 * second tab shows how the form follows changes made elsewhere.
 */
import { button, chooseFile, expect, heading, openAsSeller, test, type Page } from './road'
import { fault, hold, requests } from './sandbox'

const photo = 'public/static/guide/1080x1920-a.png'
/**
 * Takes the newest save, as a test may save several times. It doesn't wait, and it throws when
 * nothing has been sent yet.
 */
const saved = async (page: Page) => (await requests(page, 'seller_store/store_edit')).at(-1)!.fields
const certificates = (page: Page) => page.getByRole('region', { name: '公司资质' })

test('what a store changes of its profile is seen on its front, and the rest stays', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/account', '一方庭院设计')
  await page.getByRole('textbox', { name: '店铺名称' }).fill('一方庭院设计院')
  await page.getByRole('checkbox', { name: '水景设计' }).tap()

  // The picture is still on its way when the seller wants to save.
  const release = await hold(page, 'seller_store/gczizhi_upload')
  await chooseFile(button(page, '增加资质'), photo)
  await expect(button(page, '图片正在上传…')).toBeDisabled()
  release()
  await expect(certificates(page).getByRole('textbox')).toHaveCount(4)
  await certificates(page).getByRole('textbox').last().fill('设计甲级')
  await chooseFile(page.getByRole('group', { name: '幻灯片4' }).getByRole('button'), photo)
  const releaseRemoval = await hold(page, 'seller_store/zizhi_delete')
  await certificates(page).getByRole('group', { name: '营业执照' }).getByRole('button', { name: '删除' }).tap()
  // A save sent now could still list the certificate that is being removed, so it has to wait for
  // the reply.
  await expect(button(page, '保存修改')).toBeDisabled()
  releaseRemoval()
  await expect(certificates(page).getByRole('textbox')).toHaveCount(3)

  const slideLink = page.getByRole('group', { name: '幻灯片4' }).getByRole('textbox', { name: '图片连接' })
  // Three links are tried: a script is no valid link, a path of the shop needs a page that exists,
  // and a web address is accepted.
  await slideLink.fill('javascript:alert(1)')
  await button(page, '保存修改').tap()
  await expect(page.getByText('幻灯片4的图片连接无效')).toBeVisible()
  await slideLink.fill('/pages/main/garden')
  await button(page, '保存修改').tap()
  await expect(page.getByText('幻灯片4的图片连接没有对应的页面')).toBeVisible()
  await slideLink.fill('https://shop.example/garden')
  await fault(page, { action: 'seller_store/store_edit', kind: 'refuse' })
  await button(page, '保存修改').tap()
  await button(page, '我知道了').tap()
  await expect(page.getByRole('textbox', { name: '店铺名称' })).toHaveValue('一方庭院设计院')
  // What was saved stands there, though it can't be loaded again.
  const releaseSave = await hold(page, 'seller_store/store_edit')
  // The wait starts before the click, or the request could be gone before anybody listens. The
  // fault for storeinfo is set only after it, so that it meets the load that follows the save.
  const sending = page.waitForRequest(/zeb=store_edit/)
  await button(page, '保存修改').dblclick()
  await sending
  await fault(page, { action: 'seller_store/storeinfo', kind: 'garbage' })
  releaseSave()
  await expect(page.getByText('修改店铺资料成功')).toBeVisible()
  await button(page, '好的').tap()
  await expect(page.getByRole('textbox', { name: '店铺名称' })).toHaveValue('一方庭院设计院')
  const fields = await saved(page)
  // Four certificates less the removed one leave three, counted from 0, so the new one stands at
  // index 2.
  expect(fields).toMatchObject({ store_qq: '80086017', service: '1401,1402,1403,1404,1406', 'zizhi_list[2][file_desc]': '设计甲级' })
  // The classes weren't touched, and then they aren't sent at all.
  expect(fields).not.toHaveProperty('store_class')

  await page.goto('/m/pages/web/jstore?storeId=17')
  await expect(page.getByText('一方庭院设计院').first()).toBeVisible()
  await expect(page.getByText('设计甲级')).toBeVisible()
  await expect(page.getByText('营业执照')).toBeHidden()
  // The tap at the start took this service away, so the front must not show it any more.
  await expect(page.getByText('水景设计')).toBeHidden()
})

test('classes are picked from three levels, and a new logo goes along once', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/account')
  await page.getByRole('button', { name: /^产品经营类目/ }).tap()
  const column = (name: string) => page.getByRole('group', { name })
  const pick = (level: string, name: string) => column(`选择${level}`).getByRole('button', { name, exact: true }).tap()
  await pick('一级', '苗木花卉')
  await pick('二级', '乔木')
  await pick('三级', '桂花')
  await pick('三级', '樱花')
  await pick('一级', '石材铺装')
  // Another first level empties the third column until a second level is picked.
  await expect(column('选择三级').getByRole('button')).toHaveCount(0)
  await pick('二级', '景石')
  await pick('三级', '鹅卵石')
  await pick('一级', '苗木花卉')
  await pick('二级', '乔木')
  // What was picked in a branch has to be marked again on the way back to it, though another
  // branch was open in between.
  await expect(column('选择三级').getByRole('button', { pressed: true })).toHaveText(['桂花', '樱花'])
  // A tap on a marked class takes it away, so 樱花 and 鹅卵石 remain, one from each branch.
  await pick('三级', '桂花')
  await button(page, '确定').tap()
  await expect(page.getByRole('list', { name: '已选类目' }).getByRole('listitem')).toHaveText([/^苗木花卉>乔木>樱花/, /^石材铺装>景石>鹅卵石/])
  await button(page, '删除樱花').tap()

  await chooseFile(button(page, '上传头像'), photo)
  await button(page, '保存修改').tap()
  await button(page, '好的').tap()
  // A class is sent as its path through the three levels, parted by commas and closed by a bar.
  // The ids have the same shape as the names.
  expect(await saved(page)).toMatchObject({ store_class_name: '石材铺装,景石,鹅卵石|', store_class: expect.stringMatching(/^\d+,\d+,\d+\|$/) })
  await expect(page.getByRole('img', { name: '店铺头像' })).toHaveAttribute('src', /file/)

  // What others have picked since isn't replaced by what still stands here.
  await page.getByRole('textbox', { name: 'QQ' }).fill('12345')
  await button(page, '保存修改').tap()
  await button(page, '好的').tap()
  expect(await saved(page)).not.toHaveProperty('store_class')

  await button(page, '删除鹅卵石').tap()
  await button(page, '保存修改').tap()
  await button(page, '好的').tap()
  // An emptied list is sent as empty text, while an untouched one is left out. Otherwise a removal
  // of the last class couldn't be told from no change.
  expect(await saved(page)).toMatchObject({ store_class: '', store_class_name: '' })
})

test('a saved profile is known without a reply, and services in another order are no change', async ({ page }) => {
  let isTurned = false
  await page.route(/zeb=storeinfo/, async (route) => {
    const response = await route.fetch()
    const body = (await response.json()) as { datas: { store_info: Record<'service_list' | 'tag_list', unknown[]> } }
    const { service_list, tag_list } = body.datas.store_info
    // The lists are turned in place, so the body that is sent on changes with them. Until the flag
    // is set the reply passes as it came.
    if (isTurned) [service_list, tag_list].forEach((list) => list.reverse())
    await route.fulfill({ response, json: body })
  })
  await openAsSeller(page, '/m/pages/seller/account', '一方庭院设计')
  await page.getByRole('textbox', { name: 'QQ' }).fill('12345')
  // Set after the form has loaded and before the save, so that the record read afterwards has
  // another order than the form.
  isTurned = true
  await fault(page, { action: 'seller_store/store_edit', kind: 'unanswered' })
  await button(page, '保存修改').tap()
  await expect(page.getByRole('alertdialog')).toContainText('修改店铺资料成功')
  // The missing reply has to be settled by reading the record. A second request would mean that
  // the save was sent again.
  expect(await requests(page, 'seller_store/store_edit')).toHaveLength(1)
})

test('a profile that did not load cannot be saved, and what was typed outlives a reload', async ({ page }) => {
  await page.goto('/m/pages/seller/account')
  await expect(heading(page, '商家登录')).toBeVisible()
  // Set once the seller login is showing, so that the fault is left for the load after the
  // sign-in.
  await fault(page, { action: 'seller_store/storeinfo', kind: 'refuse' })
  await openAsSeller(page, '/m/pages/seller/account')
  // Without the loaded record a save could write empty fields over the store's profile.
  await expect(button(page, '保存修改')).toBeHidden()
  await button(page, '重新加载').tap()
  await page.getByRole('textbox', { name: 'QQ' }).fill('12345')
  await page.reload()
  await expect(page.getByRole('textbox', { name: 'QQ' })).toHaveValue('12345')
  // Whoever goes back finds it again, and decides.
  await button(page, '返回').tap()
  await page.goto('/m/pages/seller/account')
  await expect(page.getByText('上次的修改还没有保存。')).toBeVisible()
  await button(page, '继续修改').tap()
  await expect(page.getByRole('textbox', { name: 'QQ' })).toHaveValue('12345')
  await button(page, '返回').tap()
  await page.goto('/m/pages/seller/account')
  await button(page, '放弃修改').tap()
  // Giving up brings back the number in the record, after 12345 was kept through a reload and two
  // returns.
  await expect(page.getByRole('textbox', { name: 'QQ' })).toHaveValue('80086001')
})

test('a profile follows what another tab changes, and who has typed is told before he overwrites it', async ({ page, context }) => {
  await openAsSeller(page, '/m/pages/seller/account', '一方庭院设计')
  const other = await context.newPage()
  await other.goto('/m/pages/seller/account')
  const text = (on: Page, name: string) => on.getByRole('textbox', { name })
  // Saves in the other tab and closes the message there; the first tab isn't touched.
  const save = async () => {
    await button(other, '保存修改').tap()
    await button(other, '好的').tap()
  }
  await text(other, '店铺名称').fill('一方庭院设计院')
  await save()
  await expect(text(page, '店铺名称')).toHaveValue('一方庭院设计院')

  // The first reply comes when the second has renewed the form.
  const team = page.getByRole('region', { name: '公司团队' }).getByRole('group')
  const remove = (name: string) => page.getByRole('group', { name }).getByRole('button', { name: '删除' }).tap()
  // Starts as an empty function only for the type checker. The promise on the next line puts its
  // own resolver here at once.
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  await page.route(/zeb=tuandui_delete/, async (route) => {
    // The removal reaches the back end right away and only its reply waits. The route serves one
    // request, so the reply to the second removal overtakes the first.
    const response = await route.fetch()
    await released
    await route.fulfill({ response })
  }, { times: 1 })
  await remove('周工')
  await remove('林设计师')
  await expect(team).toHaveCount(3)
  release()
  // The button is free again when the late reply has been dealt with. Counted before that, the
  // team would prove nothing.
  await expect(button(page, '保存修改')).toBeEnabled()
  // A late reply with an older list must not bring the second member back.
  await expect(team).toHaveCount(3)

  // A deleted certificate doesn't come back with what is typed here.
  await text(page, 'QQ').fill('12345')
  await certificates(other).getByRole('group', { name: '营业执照' }).getByRole('button', { name: '删除' }).tap()
  await expect(certificates(other).getByRole('textbox')).toHaveCount(2)
  await button(page, '保存修改').tap()
  await button(page, '好的').tap()
  await expect(text(other, 'QQ')).toHaveValue('12345')
  // Two certificates are left, at index 0 and 1, so an entry at index 2 would be the deleted one.
  // The name saved in the other tab has to go along, not the one this tab first loaded.
  expect(await saved(page)).toMatchObject({ store_name: '一方庭院设计院', 'zizhi_list[1][file_name]': expect.any(String) })
  expect(await saved(page)).not.toHaveProperty('zizhi_list[2][file_name]')

  await text(page, 'QQ').fill('678')
  await text(other, '店铺电话').fill('0571-1')
  await save()
  await expect(page.getByText('这里的内容已在别处更改')).toBeVisible()
  // Going on mixes both: the phone number comes from the new record, and the typed QQ number
  // stays.
  await button(page, '继续修改').tap()
  await expect(text(page, '店铺电话')).toHaveValue('0571-1')
  await expect(text(page, 'QQ')).toHaveValue('678')

  await text(other, '店铺电话').fill('0571-2')
  await save()
  await button(page, '放弃修改').tap()
  await expect(text(page, '店铺电话')).toHaveValue('0571-2')
  // Giving up drops the typed 678 too, so the field falls back to 12345, which was saved before.
  await expect(text(page, 'QQ')).toHaveValue('12345')

  // A record that can't be loaded again keeps nobody from saving.
  await text(page, 'QQ').fill('910')
  await fault(page, { action: 'seller_store/storeinfo', kind: 'lost' })
  await button(page, '保存修改').tap()
  await expect(page.getByRole('alertdialog')).toContainText('修改店铺资料成功')
  await button(page, '好的').tap()
  await expect(text(other, 'QQ')).toHaveValue('910')
})
