/*
 * Drives what a store does with its goods, from publishing and editing to taking them off sale and
 * deleting them, and finally the publishing of a case. The helpers find a goods by the name on its
 * row and close each told outcome before the next step. What was really sent is read from the
 * request log, field by field. Missing replies, a second tab and a colleague's phone put the page
 * at odds with the back end, and the tests fix what has to hold then.
 */
import { button, chooseFile, doubleTap, expect, heading, openAsSeller, rowWith, test, type Page } from './road'
import { fault, requests, sandboxState, signInSeller } from './sandbox'

const picture = 'public/static/logo.png'
const row = (page: Page, name: string) => page.getByRole('article', { name })
const tabNamed = (page: Page, name: string) => page.getByRole('tab', { name })
/**
 * Finds any text box by its label, not just those for amounts. Price and stock are text boxes here
 * too, unlike the quantity on the purchase sheet, which is a spinbutton.
 */
const sum = (page: Page, name: string) => page.getByRole('textbox', { name })
/**
 * Waits until the dialog is gone, so that it neither covers the next tap nor is mistaken for the
 * next message.
 */
const confirm = async (page: Page, text: string) => {
  const told = page.getByRole('alertdialog', { name: text })
  await told.getByRole('button', { name: '确定' }).tap()
  await expect(told).toBeHidden()
}

/** Deleted is deleted: he is asked first. */
async function remove(page: Page, name: string): Promise<void> {
  await row(page, name).getByRole('button', { name: '删除' }).tap()
  const question = page.getByRole('alertdialog').filter({ hasText: '确定要删除该商品吗' })
  // Sought inside the question, because each row has a button of the same name.
  await question.getByRole('button', { name: '删除' }).tap()
  // Just the question is closed here. How the deletion ended comes in a message of its own, which
  // is left to the caller because it may be a refusal.
  await expect(question).toBeHidden()
}

/**
 * The names go from the top class downwards, one tap for each level. Fewer names leave the choice
 * unfinished, which the test about correcting a word makes use of.
 */
async function chooseClass(page: Page, ...names: string[]): Promise<void> {
  // Matched by a part of the label, because the button also shows the chosen path, such as
  // 苗木花卉>乔木>桂花.
  await button(page, /商品分类/).tap()
  for (const name of names) await button(page, name).tap()
}

test('a goods is published once, stands in the shop, and keeps on an edit what was not touched', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/index')
  await page.getByRole('link', { name: '发布商品' }).tap()
  await button(page, '提交商品').tap()
  await confirm(page, '至少上传一张主图')

  await chooseClass(page, '苗木花卉', '乔木', '桂花')
  await expect(button(page, /商品分类/)).toContainText('苗木花卉>乔木>桂花')
  await chooseFile(button(page, '添加图片'), picture)
  // The counter shows that the first picture has been taken in, and only then is the next one
  // chosen.
  await expect(page.getByText('1/5')).toBeVisible()
  await chooseFile(button(page, '添加图片'), picture)
  await expect(page.getByText('2/5')).toBeVisible()
  await sum(page, '*商品名称').fill('老桩朱砂桂')
  await sum(page, '*商品价格').fill('99.9')
  await sum(page, '*市场价').fill('120')
  await expect(page.getByLabel('折扣')).toHaveValue('82')
  await sum(page, '*商品库存').fill('7')
  await sum(page, '商家货号').fill('GH-7')
  await sum(page, '商品详情').fill('带土球\n<包成活>')

  // Phones drop the page while the camera is open.
  await page.reload()
  // The reload emptied the page, so the form must have been kept outside it, the pictures
  // included.
  await expect(sum(page, '*商品名称')).toHaveValue('老桩朱砂桂')
  await expect(page.getByText('2/5')).toBeVisible()

  // The goods is there, though no answer says so.
  await fault(page, { action: 'seller_goods/goods_add', kind: 'unanswered' })
  await doubleTap(button(page, '提交商品'))
  await confirm(page, '商品操作成功')
  await expect(heading(page, '商家中心')).toBeVisible()
  // One request in spite of two taps and a missing reply: neither the second tap nor the search
  // for the outcome may publish the goods again.
  expect(await requests(page, 'seller_goods/goods_add')).toHaveLength(1)

  await page.getByRole('link', { name: '出售中' }).last().tap()
  // The new goods may stand on a page of the list that hasn't loaded yet, so the list is scrolled
  // until its row exists. The returned row isn't needed.
  await rowWith(page.getByRole('article'), '老桩朱砂桂')
  await row(page, '老桩朱砂桂').getByRole('link', { name: '编辑' }).tap()
  await expect(button(page, /商品分类/)).toContainText('苗木花卉>乔木>桂花')
  await expect(sum(page, '商家货号')).toHaveValue('GH-7')
  // The line break and the angle brackets have to come back exactly as typed, not as markup and
  // not escaped.
  await expect(sum(page, '商品详情')).toHaveValue('带土球\n<包成活>')
  await sum(page, '*商品价格').fill('88')
  await button(page, '提交商品').tap()
  await confirm(page, '商品操作成功')
  await expect(row(page, '老桩朱砂桂')).toContainText('￥88.00')

  const [added] = await requests(page, 'seller_goods/goods_add')
  const [edited] = await requests(page, 'seller_goods/goods_edit')
  // Only the price was changed, so these fields must be the same in both requests. The stock, for
  // one, has to be 7 again.
  for (const name of ['cate_id', 'cate_name', 'image_all', 'g_storage', 'g_body', 'g_state']) expect(edited!.fields[name]).toBe(added!.fields[name])

  await page.goto('/m/pages/web/glist?keyword=朱砂桂')
  await expect(page.getByRole('link', { name: '老桩朱砂桂' })).toBeVisible()
})

test('rows that leave the list let none behind them slip by; what is refused stays', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/goodslist')
  const rows = page.getByRole('article')
  await expect(rows.first()).toBeVisible()
  // Names are kept rather than positions, because positions shift as soon as a row leaves.
  const names = await rows.evaluateAll((all) => all.map((one) => one.getAttribute('aria-label')!))

  // The fault waits for the next deletion that is sent. The one called off below sends nothing, so
  // it strikes the first confirmed one.
  await fault(page, { action: 'seller_goods/goods_drop', kind: 'refuse' })
  await row(page, names[0]!).getByRole('button', { name: '删除' }).tap()
  await button(page, '取消').tap()
  expect(await requests(page, 'seller_goods/goods_drop')).toHaveLength(0)
  await remove(page, names[0]!)
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).tap()
  await expect(row(page, names[0]!)).toBeVisible()

  // It is deleted, though no answer says so.
  await fault(page, { action: 'seller_goods/goods_drop', kind: 'unanswered' })
  await remove(page, names[0]!)
  await confirm(page, '删除成功')
  await expect(row(page, names[0]!)).toBeHidden()
  for (const name of [names[2]!, names[3]!]) {
    await row(page, name).getByRole('button', { name: '下架' }).tap()
    await confirm(page, '下架成功')
    await expect(row(page, name)).toBeHidden()
  }
  // One goods was deleted and two were taken off sale. If pages were asked for by number alone,
  // the goods behind would have moved up into pages already loaded, and the count would stay below
  // 34. The last row is hovered each time so that the wheel turns over the list.
  await expect.poll(async () => (await rows.last().hover(), await page.mouse.wheel(0, 4000), rows.count())).toBe(37 - 3)
  const left = await rows.evaluateAll((all) => all.map((one) => one.getAttribute('aria-label')))
  // The opposite mistake would be to load a row twice. Two equal names would make the set smaller
  // than the list.
  expect(new Set(left).size).toBe(left.length)

  await tabNamed(page, '仓库中').tap()
  // Two have just been taken off sale, so two stood in the warehouse before. Putting one back on
  // sale later leaves three.
  await expect(rows).toHaveCount(4)
  // A word is corrected: it stays in the warehouse.
  await row(page, names[2]!).getByRole('link', { name: '编辑' }).tap()
  await expect(page.getByRole('radio', { name: '放入仓库' })).toBeChecked()
  await sum(page, '*商品名称').fill('改过名的树')
  // Choosing no class after all leaves the old one.
  const path = await button(page, /商品分类/).textContent()
  // Only the top class is tapped, so the choice isn't complete when the page goes back.
  await chooseClass(page, '苗木花卉')
  await page.goBack()
  await expect(button(page, /商品分类/)).toHaveText(path!)
  await button(page, '提交商品').tap()
  await confirm(page, '商品操作成功')
  await expect(row(page, '改过名的树')).toBeVisible()
  await row(page, '改过名的树').getByRole('button', { name: '上架' }).tap()
  await confirm(page, '上架成功')
  await expect(rows).toHaveCount(3)
})

test('a goods can be changed though its pictures are refused, and keeps them', async ({ page }) => {
  // Refused often enough that no further attempt succeeds: the page never learns which pictures
  // the goods has.
  await fault(page, { action: 'seller_goods/goods_image_info', kind: 'refuse', text: '暂无记录', times: 9 })
  await openAsSeller(page, '/m/pages/seller/aegoods?goodsid=104')
  await sum(page, '商品卖点').fill('秋天满院香')
  await button(page, '提交商品').tap()
  await expect(page.getByText('继续提交不会改动图片')).toBeVisible()
  await button(page, '取消').tap()
  await chooseFile(button(page, '添加图片'), 'public/static/nopic.png')
  await button(page, '提交商品').tap()
  await expect(page.getByText('只保留这里的图片')).toBeVisible()
  await button(page, '取消').tap()
  // Taking the added picture away again returns the form to having no picture of its own, the case
  // in which the old ones are left alone.
  await button(page, '删除图片1').tap()
  await button(page, '删除').tap()
  await button(page, '提交商品').tap()
  await button(page, '继续提交').tap()
  await confirm(page, '商品操作成功')
  const [edit] = await requests(page, 'seller_goods/goods_edit')
  expect(edit!.fields).toMatchObject({ g_jingle: '秋天满院香' })
  // The field has to be absent, not empty: the page doesn't know the old pictures and must not say
  // anything about them.
  expect(edit!.fields).not.toHaveProperty('image_all')
})

test('a goods that could not be loaded is not sent, and an ended session takes nothing that was typed', async ({ page }) => {
  await fault(page, { action: 'seller_goods/goods_image_info', kind: 'garbage' })
  await openAsSeller(page, '/m/pages/seller/aegoods?goodsid=104')
  // A refusal, as in the test before, still lets the goods be sent. A reply that can't be read
  // does not: there is no form to submit until it has been loaded again.
  await expect(button(page, '提交商品')).toBeHidden()
  await button(page, '重新加载').tap()
  await sum(page, '商品卖点').fill('秋天满院香')

  await fault(page, { action: 'seller_goods/goods_edit', kind: 'end' })
  await button(page, '提交商品').tap()
  await expect(heading(page, '商家登录')).toBeVisible()
  // Writes the new session straight into the storage and leaves the login form alone, so that
  // going back returns to the edit.
  await signInSeller(page)
  await page.goBack()
  await expect(sum(page, '商品卖点')).toHaveValue('秋天满院香')
  await button(page, '提交商品').tap()
  await expect(page.getByRole('alertdialog', { name: '商品操作成功' })).toBeVisible()
})

test('goods that sell while they are edited raise no question; what was bought doesn’t come back into a stock that nobody has touched', async ({ page, newPhone }) => {
  const address = '/m/pages/seller/aegoods?goodsid=104'
  // A browser with a storage of its own on the same back end, so the two sign in separately but
  // work on the same goods.
  const colleague = await newPhone()
  // In the first round the stock isn't touched here, the colleague sets 3, and 3 is sent. In the
  // second 9 is typed here, the colleague sets 2, and 9 still goes out because it was meant.
  for (const [typed, left, sent] of [[undefined, '3', '3'], ['9', '2', '9']] as const) {
    await openAsSeller(page, address)
    await sum(page, '商品卖点').fill(`秋天满院香${left}`)
    if (typed) await sum(page, '*商品库存').fill(typed)
    // The colleague changes the stock after this form was filled, so the number loaded into it is
    // out of date when it is sent.
    await openAsSeller(colleague, address)
    await sum(colleague, '*商品库存').fill(left)
    await button(colleague, '提交商品').tap()
    await confirm(colleague, '商品操作成功')

    await button(page, '提交商品').tap()
    await confirm(page, '商品操作成功')
    // The colleague's edits stand in the same log, so the last entry is the one to look at.
    expect((await requests(page, 'seller_goods/goods_edit')).at(-1)!.fields).toMatchObject({ g_jingle: `秋天满院香${left}`, g_storage: sent })
  }
})

test('who corrects a word leaves a goods where a colleague has put it meanwhile, unless he chooses that himself', async ({ page, newPhone }) => {
  const colleague = await newPhone()
  await openAsSeller(colleague, '/m/pages/seller/goodslist')
  const name = (await colleague.getByRole('article').first().getAttribute('aria-label'))!
  // In the first round the state isn't touched, so the colleague's 0 is sent. In the second 立即发布
  // was tapped, and 1 is sent although the colleague has just taken the goods off sale.
  for (const [isChosen, g_state] of [[false, '0'], [true, '1']] as const) {
    await openAsSeller(page, '/m/pages/seller/goodslist')
    await row(page, name).getByRole('link', { name: '编辑' }).tap()
    await sum(page, '商品卖点').fill(`秋天满院香${g_state}`)
    // It stands there already, but now he has said so.
    if (isChosen) await page.getByRole('radio', { name: '立即发布' }).tap()
    await row(colleague, name).getByRole('button', { name: '下架' }).tap()
    await confirm(colleague, '下架成功')

    await button(page, '提交商品').tap()
    await confirm(page, '商品操作成功')
    expect((await requests(page, 'seller_goods/goods_edit')).at(-1)!.fields).toMatchObject({ g_jingle: `秋天满院香${g_state}`, g_state })
    // The rest puts the goods back on sale and returns the colleague to that tab, so that the
    // second round starts like the first. After the last round there is nothing to prepare.
    if (isChosen) continue
    await tabNamed(colleague, '仓库中').tap()
    await row(colleague, name).getByRole('button', { name: '上架' }).tap()
    await confirm(colleague, '上架成功')
    await tabNamed(colleague, '出售中').tap()
  }
})

test('a goods that another tab has moved since is really moved again', async ({ page, context }) => {
  await openAsSeller(page, '/m/pages/seller/goodslist')
  const rows = page.getByRole('article')
  const name = (await rows.first().getAttribute('aria-label'))!
  const other = await context.newPage()
  await other.goto('/m/pages/seller/goodslist')
  await row(other, name).getByRole('button', { name: '下架' }).tap()
  await confirm(other, '下架成功')
  // Nothing was done in this tab: it has to hear of the move from the other one.
  await expect(row(page, name)).toBeHidden()
  await tabNamed(other, '仓库中').tap()
  await row(other, name).getByRole('button', { name: '上架' }).tap()
  await confirm(other, '上架成功')

  await page.bringToFront()
  await row(page, name).getByRole('button', { name: '下架' }).tap()
  await confirm(page, '下架成功')
  // One request from each tab. Had this page taken the earlier move for its own, it would have
  // told a success without sending anything, and the log would hold one.
  expect(await requests(page, 'seller_goods/goods_unshow')).toHaveLength(2)

  // A refused look is no sign that it is gone.
  const next = (await rows.first().getAttribute('aria-label'))!
  await fault(page, { action: 'seller_goods/goods_drop', kind: 'lost' })
  await fault(page, { action: 'seller_goods/goods_info', kind: 'refuse' })
  await remove(page, next)
  await expect(page.getByText(/没有收到回复/)).toBeVisible()
  // While the outcome is unknown the row has to stay, or a goods that still exists would vanish
  // from the list.
  await expect(row(page, next)).toBeVisible()
})

test('a case with captioned pictures stands in the case centre', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/index')
  await page.getByRole('link', { name: '发布案例' }).tap()
  const photos = page.getByRole('region', { name: '图片上传' }).getByRole('group')
  // The place is looked up anew at each use, so after a deletion the same number means the picture
  // that has moved up.
  const caption = (place: number) => photos.nth(place).getByRole('textbox')
  for (const [place, text] of ['门前', '错的一张', '后院'].entries()) {
    await chooseFile(button(page, /图片上传/), picture)
    await caption(place).fill(text)
  }
  // The picture behind moves up into the gap, perhaps under the finger by the second tap. It must
  // survive: one of the three goes, not two.
  await doubleTap(photos.nth(1).getByRole('button', { name: '删除' }))
  await expect(photos).toHaveCount(2)
  // Place 1 is now 后院, since the wrong picture is gone. As the cover it comes before 门前, which is
  // the order expected in the saved case.
  await photos.nth(1).getByRole('button', { name: '封面' }).tap()
  await sum(page, '摘要').fill('三个月完工')
  await page.getByRole('checkbox', { name: '别墅花园' }).tap()
  await page.getByRole('checkbox', { name: '防腐木作' }).tap()
  await button(page, '提交').tap()
  await confirm(page, '提示')

  await page.getByRole('radio', { name: '屋顶花园' }).tap()
  await sum(page, '标题').fill('临江露台')
  // The page is loaded again while the case is on its way.
  await fault(page, { action: 'seller_picture/picture_save', kind: 'slow', milliseconds: 2000 })
  await doubleTap(button(page, '提交'))
  // The reload waits until the back end has received the case. Any sooner, it might cut the
  // request off before it arrived.
  await expect.poll(async () => (await requests(page, 'seller_picture/picture_save')).length).toBe(2)
  await page.reload()
  // The page that sent the case is gone, so the reloaded one has to find out by itself that it was
  // saved, and gets more time for that.
  await page.getByRole('alertdialog').getByText('发布案例成功').waitFor({ timeout: 20_000 })
  await confirm(page, '提示')
  await expect(heading(page, '商家中心')).toBeVisible()

  const { cases } = await sandboxState(page)
  // The list must match in length too, so a second case from the double tap or the reload would
  // fail here.
  expect(cases.filter(({ title }) => title === '临江露台')).toMatchObject([{ classId: 3, captions: ['后院', '门前'], tagIds: [2, 8], text: '三个月完工' }])
  await page.getByRole('link', { name: '发布案例' }).tap()
  // Once the case is published its draft must be gone, whereas an unfinished one outlives a
  // reload.
  await expect(sum(page, '标题')).toHaveValue('')
  await page.goto('/m/pages/web/gallery')
  await expect(page.getByText('临江露台')).toBeVisible()
})
