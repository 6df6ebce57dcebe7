/*
 * Covers finding goods and service providers: search with suggestions and history, the filtered
 * and sorted goods list, the classes of the engineering centre, and the search for a provider.
 * Most tests act through the page and check the rows it shows; several also look at the recorded
 * list requests to see which keyword was sent or that none went out. For the long list, a direct
 * request to the sandbox supplies the expected goods, so the test doesn't depend on fixed names or
 * counts.
 */
import { expect, tab, test, type Page } from './road'
import { fault, requests } from './sandbox'

const rows = (page: Page) => page.locator('.goods-item')
/**
 * Finds the menu by the label 综合排序, so it has to be called while the button still bears it.
 */
const sortBy = async (page: Page, name: string) => {
  await page.getByRole('button', { name: '综合排序' }).click()
  await page.getByRole('button', { name, exact: true }).click()
}

/** Scrolls on until the list says that it is complete. */
async function scrollToEnd(page: Page) {
  const end = page.getByText('加载完成，没有更多了..')
  // The small scroll up gives the following scroll down some way to go even at the bottom, so it
  // can set off loading again. The short timeout keeps each round brief, and `toPass` repeats the
  // rounds until the end text shows.
  await expect(async () => {
    await page.mouse.wheel(0, -80)
    await page.mouse.wheel(0, 4000)
    await expect(end).toBeVisible({ timeout: 300 })
  }).toPass()
}

test('a suggestion leads to its goods, and the word is in the history until that is cleared', async ({ page }) => {
  await page.goto('/m/pages/main/search')
  // Typed key by key, as a person would, since the suggestions answer to typing.
  await page.getByRole('searchbox').pressSequentially('绣球')
  await page.getByRole('link', { name: '圆锥绣球' }).first().click()
  await expect(rows(page).first()).toContainText('圆锥绣球')
  await page.getByRole('button', { name: '返回' }).click()
  // The history comes into sight once the field is empty.
  await page.getByRole('searchbox').fill('')
  await expect(page.getByRole('heading', { name: '历史搜索' })).toBeVisible()
  await expect(page.getByRole('link', { name: /^圆锥绣球/ })).toBeVisible()
  await page.getByRole('button', { name: '清空历史搜索' }).click()
  await expect(page.getByRole('heading', { name: '历史搜索' })).toBeHidden()
  // The reload shows that the history has been cleared for good and not merely hidden.
  await page.reload()
  await expect(page.getByRole('heading', { name: '热门搜索' })).toBeVisible()
  await expect(page.getByRole('heading', { name: '历史搜索' })).toBeHidden()
})

test('a keyword with signs of addresses arrives whole and reads well in the history', async ({ page }) => {
  // Holds the signs that part or end an address, and a plus, which may be read as a blank. %E6
  // alone is no complete UTF-8 character, so decoding the word once too often throws an error
  // instead of just changing it.
  const word = 'A&B #1 50%=x?%E6 +'
  await page.goto('/m/pages/main/search')
  await page.getByRole('searchbox').fill(word)
  await page.getByRole('searchbox').press('Enter')
  await expect(page.getByText('没有查询到相关商品')).toBeVisible()
  await page.reload()
  await expect(page.getByPlaceholder(word)).toBeVisible()
  // Checks the requests from before and after the reload alike, so the word must survive both ways
  // of opening the list.
  for (const { fields } of await requests(page, 'goods/goods_list')) expect(fields.keyword).toBe(word)
  await page.goBack()
  await expect(page.getByRole('link', { name: word })).toBeVisible()
})

test('an empty search, or one for blanks, takes the word of the moment', async ({ page }) => {
  await page.goto('/m/pages/main/search')
  await expect(page.getByPlaceholder('大家都在搜：桂花树')).toBeFocused()
  // Blanks count as no input: the search takes 桂花树 from the placeholder, and that word is what the
  // request carries.
  await page.getByRole('searchbox').fill('  ')
  await page.getByRole('searchbox').press('Enter')
  await expect(rows(page).first()).toContainText('桂')
  expect((await requests(page, 'goods/goods_list'))[0]!.fields.keyword).toBe('桂花树')
})

test('filtered by price and sorted, every goods comes once and in order; a lost page comes with the next scroll', async ({ page }) => {
  await page.goto('/m/pages/web/glist?keyword=苗木花卉')
  // Scrolls down to the tenth row first, so that the later check for the first row in view proves
  // that filtering brings the list back to its top.
  await rows(page).nth(9).scrollIntoViewIfNeeded()
  await page.mouse.move(200, 400)
  await page.mouse.wheel(0, -80)
  await page.getByRole('button', { name: '筛选' }).click()
  // Filled from the lower to the upper price, because the upper field is disabled as long as the
  // lower one is empty.
  await page.getByPlaceholder('最低价').pressSequentially('50')
  await page.getByPlaceholder('最高价').pressSequentially('150')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(rows(page).first()).toBeInViewport()
  await sortBy(page, '价格从低到高')
  await expect(page.getByRole('button', { name: '筛选' })).toHaveAccessibleDescription('已筛选')

  // Asks the sandbox directly for the same keyword, prices and order in one answer. This list is
  // the measure for what the page gathers by scrolling.
  const whole = await page.request.get('/mo_bile/index.php?app=goods&zeb=goods_list&keyword=苗木花卉&price_from=50&price_to=150&key=3&order=1&page=500')
  const wanted = ((await whole.json()) as { datas: { goods_list: { goods_name: string; goods_price: string }[] } }).datas.goods_list
  // With a shorter list there might be no further page to load, and the lost reply below would
  // test nothing.
  expect(wanted.length).toBeGreaterThan(10)
  await expect(rows(page).first()).toContainText(wanted[0]!.goods_name)

  // Armed once the first rows are there, so that the request for more is the one that is lost.
  await fault(page, { action: 'goods/goods_list', kind: 'lost' })
  await rows(page).last().scrollIntoViewIfNeeded()
  await page.getByRole('button', { name: '好的' }).click()
  await expect(page.getByText('加载失败，点击重试')).toBeVisible()
  await page.mouse.move(200, 400)
  await scrollToEnd(page)
  await expect(rows(page)).toHaveCount(wanted.length)
  // Comparing all names in order finds gaps, repeats and wrong places at once; the count alone
  // would miss a goods that is doubled while another is absent.
  expect(await rows(page).locator('.h4').allTextContents()).toEqual(wanted.map((goods) => goods.goods_name))
  expect(await rows(page).locator('.goods-price').allTextContents()).toEqual(wanted.map((goods) => `￥${goods.goods_price}`))
})

test('prices that can not stand are taken back, and one alone is not applied in silence', async ({ page }) => {
  await page.goto('/m/pages/web/glist')
  await page.getByRole('button', { name: '筛选' }).click()
  await expect(page.getByPlaceholder('最高价')).toBeDisabled()
  await page.getByPlaceholder('最低价').fill('150')
  await page.getByPlaceholder('最高价').fill('50')
  await page.getByPlaceholder('最高价').blur()
  await expect(page.getByText('输入最高价必须大于最低价')).toBeVisible()
  // The upper price of 50 is below the lower one of 150, so it is emptied when the field is left.
  // That leaves one price alone, which the confirm button then rejects.
  await expect(page.getByPlaceholder('最高价')).toHaveValue('')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请同时填写最低价和最高价')).toBeVisible()
  // The single request is the one from opening the list: neither of the bad entries reached the
  // server.
  expect(await requests(page, 'goods/goods_list')).toHaveLength(1)
})

test('from the engineering centre through the classes to the goods', async ({ page }) => {
  await page.goto('/m/pages/service')
  await expect(page.getByRole('link', { name: '青禾' })).toBeVisible()
  await page.getByRole('button', { name: '石材铺装' }).click()
  await page.getByRole('link', { name: '花岗岩' }).click()
  await expect(rows(page).first()).toContainText('花岗岩')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('link', { name: '更多景石' })).toBeVisible()
})

test('the engineering centre keeps the service class that was chosen last', async ({ page }) => {
  await page.goto('/m/pages/index')
  await page.getByRole('button', { name: '找施工' }).click()
  await expect(page.getByRole('link', { name: '庭院施工' })).toBeVisible()
  await page.getByRole('button', { name: '找设计' }).click()
  await expect(page.getByRole('link', { name: '别墅庭院设计' })).toBeVisible()
  // Leaves for another tab and returns, so the choice of 找设计 has to outlast the change of pages.
  await tab(page, '我的').click()
  await tab(page, '工程中心').click()
  await expect(page.getByRole('link', { name: '别墅庭院设计' })).toBeVisible()
  await expect(page.getByRole('link', { name: '庭院施工' })).toBeHidden()
  await page.getByRole('button', { name: '找产品' }).click()
  await expect(page.getByRole('button', { name: '品牌推荐' })).toBeVisible()
})

test('service classes that were lost come with the next visit', async ({ page }) => {
  await page.goto('/m/pages/member')
  // Armed on the member page, before the engineering centre asks for its classes.
  await fault(page, { action: 'default/servicebigclass', kind: 'lost' })
  await tab(page, '工程中心').click()
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
  await tab(page, '我的').click()
  await tab(page, '工程中心').click()
  // Coming back is enough to load the classes; 重新加载 is never tapped, so a failed answer must not
  // be kept as the result.
  await expect(page.getByRole('button', { name: '找设计' })).toBeVisible()
})

test('a provider is found by name', async ({ page }) => {
  await page.goto('/m/pages/service')
  await page.getByRole('button', { name: '找设计' }).click()
  await page.getByRole('link', { name: '别墅庭院设计' }).click()
  const provider = page.getByRole('link', { name: '一方庭院设计' })
  // Five providers before the search make the single one after it meaningful, and waiting for them
  // ensures that the list has loaded before the word is entered.
  await expect(page.getByRole('article')).toHaveCount(5)
  await page.getByRole('searchbox').fill('一方')
  await page.getByRole('searchbox').press('Enter')
  await expect(page.getByRole('article')).toHaveCount(1)
  await expect(provider).toHaveAttribute('href', '/m/pages/web/jstore?storeId=17')
})
