/*
 * Checks that the request which carries out a deed is sent once, even while the page's other
 * requests to the server fail. A table holds the deeds as data: the page they start on, how it is
 * filled in, the last taps and the action their request must carry. Two nested loops make one test
 * from each deed for each way of failing. Filling in still gets ordinary answers; the interception
 * is set up just before the last taps, after which the answer is awaited and the recorded requests
 * are counted.
 */
import { atRest, button, chooseFile, expect, openAsMember, openAsSeller, orderCard, test, type Page } from './road'
import { requests, typeCaptcha } from './sandbox'

interface Deed {
  name: string
  address: string
  action: string
  /** Who does it, when it isn't the first member. */
  member?: string
  store?: string
  fill: (page: Page) => Promise<unknown>
  /** The last taps, which send it. */
  send: (page: Page) => Promise<unknown>
}

const tap = (name: string | RegExp) => (page: Page) => button(page, name).tap()
/**
 * Fills the fields one after another in the order of the object's keys, finding each by its label.
 * It returns a function of the page, so the table can be written before any page exists.
 */
const into = (labels: Record<string, string>) => async (page: Page) => {
  for (const [label, text] of Object.entries(labels)) await page.getByLabel(label).fill(text)
}
const picture = 'public/static/nopic.png'

const deeds: Deed[] = [
  {
    name: 'a cash-out', address: 'my/pdout', action: 'member_fund/pd_out',
    fill: into({ '提现金额：': '10', '收款银行：': '支付宝', '收款账号：': '13800000001', '支付密码：': '123456' }),
    send: tap('提交'),
  },
  {
    name: 'a withdrawal of commission', address: 'invite/cashOut', action: 'member_distri/cash_apply',
    fill: into({ '提现金额：': '10', '支付密码：': '123456' }),
    send: tap('提交'),
  },
  {
    name: 'a recharge', address: 'my/pdadd', action: 'member_fund/pd_add',
    fill: (page) => page.getByPlaceholder('请输入充值金额').fill('66'),
    send: tap('确定'),
  },
  {
    name: 'a recharge card', address: 'my/rechargecardadd', action: 'member_fund/rechargecard_add',
    async fill(page) {
      await page.getByLabel('充值卡号：').fill('RC2026060003')
      await typeCaptcha(page)
    },
    send: tap('提交'),
  },
  {
    name: 'a refund', address: 'my/refund?oid=3&gid=3', action: 'member_refund/refund_post',
    fill: into({ 退款说明: '花苞掉了' }),
    send: tap('提交'),
  },
  {
    name: 'an exchange for a voucher', address: 'main/pvoucher', action: 'member_points/voucherexchange',
    // This tap already opens the confirmation, so it belongs to the filling; the request goes out
    // with the tap in `send`.
    fill: (page) => page.getByRole('article', { name: '10元官方店铺', exact: true }).getByRole('button', { name: '立即兑换' }).tap(),
    // Looks inside the dialog because a name given as a string also matches as a part: '兑换' would
    // find the '立即兑换' buttons behind it too.
    send: (page) => page.getByRole('alertdialog').getByRole('button', { name: '兑换' }).tap(),
  },
  {
    name: 'a new address', address: 'my/addressadd', action: 'member_address/address_add',
    async fill(page) {
      await into({ '收货人：': '王小树', '手机号：': '13900000009', '详细地址：': '花园路8号' })(page)
      // Nothing is picked between opening the regions and confirming, so the form gets what the
      // picker offers by itself.
      await page.getByRole('button', { name: '选择地区：' }).tap()
      await button(page, '确定').tap()
    },
    send: tap('提交'),
  },
  {
    name: 'a changed address', address: 'my/addressadd?id=1', action: 'member_address/address_edit',
    fill: into({ '详细地址：': '花园路8号' }),
    send: tap('提交'),
  },
  {
    name: 'a comment', address: 'web/tzxinfo?id=1', action: 'tzx/comment_save',
    async fill(page) {
      // A pattern for the beginning, since the button's label can go on with a count, as in
      // '发表评论(14)'.
      await button(page, /^发表评论/).tap()
      await page.getByRole('dialog', { name: '发表评论' }).getByRole('textbox').fill('北坡也能种吗？')
    },
    send: tap('确定'),
  },
  {
    name: 'a message about a demand', address: 'web/tradingInfo?trad_id=2', action: 'publish_message/demand_save',
    fill: (page) => page.getByRole('textbox', { name: '留言内容' }).fill('多久能完工'),
    send: tap('留言'),
  },
  {
    name: 'an application as a promoter', address: 'invite/join', action: 'member_invite/join_step', member: '13800000002',
    async fill(page) {
      await into({ '收款人：': '李梅', '收款账号：': '13800000002' })(page)
      await page.getByRole('radio', { name: '支付宝' }).tap()
    },
    send: tap('确定'),
  },
  {
    name: 'the cancelling of an order', address: 'my/orderlist', action: 'member_order/order_cancel',
    fill: (page) => orderCard(page, 1).getByRole('button', { name: '取消订单' }).tap(),
    send: tap('确定'),
  },
  {
    name: 'a new goods', address: 'seller/aegoods', action: 'seller_goods/goods_add', store: '青禾苗圃',
    async fill(page) {
      for (const name of [/商品分类/, '苗木花卉', '乔木', '桂花']) await button(page, name).tap()
      await chooseFile(button(page, '添加图片'), picture)
      // Waits until the picture is counted before the text fields are filled.
      await expect(page.getByText('1/5')).toBeVisible()
      // The asterisk is an ordinary character of the label here, not a wildcard.
      for (const [name, text] of Object.entries({ '*商品名称': '朱砂桂', '*商品价格': '99.9', '*市场价': '120', '*商品库存': '7' })) {
        await page.getByRole('textbox', { name }).fill(text)
      }
    },
    send: tap('提交商品'),
  },
  {
    name: 'a new case', address: 'seller/picadd', action: 'seller_picture/picture_save', store: '青禾苗圃',
    async fill(page) {
      await chooseFile(button(page, /图片上传/), picture)
      const photo = page.getByRole('region', { name: '图片上传' }).getByRole('group')
      await photo.getByRole('textbox').fill('门前')
      await photo.getByRole('button', { name: '封面' }).tap()
      await page.getByRole('radio', { name: '屋顶花园' }).tap()
      await page.getByRole('textbox', { name: '标题' }).fill('临江露台')
      await page.getByRole('textbox', { name: '摘要' }).fill('三个月完工')
    },
    send: tap('提交'),
  },
  {
    name: 'a changed price', address: 'seller/order?state=state_new', action: 'seller_order/order_modify_price', store: 'Arbena自营',
    async fill(page) {
      await orderCard(page, 1).getByRole('button', { name: '修改价格' }).tap()
      await page.getByRole('dialog', { name: '修改价格' }).getByRole('textbox', { name: '运费' }).fill('12')
    },
    send: tap('确认修改'),
  },
  {
    name: "a store's profile", address: 'seller/account', action: 'seller_store/store_edit', store: '青禾苗圃',
    fill: (page) => page.getByRole('textbox', { name: 'QQ' }).fill('12345'),
    send: tap('保存修改'),
  },
]

/**
 * Builds the same form as `action` in the table: a URL with app=member_fund and zeb=pd_out gives
 * 'member_fund/pd_out'. Asking just for `url()` lets it take requests and responses alike.
 */
function actionOf(exchange: { url(): string }): string {
  const { searchParams } = new URL(exchange.url())
  return `${searchParams.get('app')}/${searchParams.get('zeb')}`
}

// The title needs both the deed and the way of failing, since Playwright refuses two tests of the
// same title in one file.
for (const how of ['refused', 'never answered']) {
  for (const { name, address, action, member, store, fill, send } of deeds) {
    test(`${name} goes out once, though all other questions are ${how}`, async ({ page }) => {
      await (store ? openAsSeller(page, `/m/pages/${address}`, store) : openAsMember(page, `/m/pages/${address}`, member))
      await fill(page)
      // Has to come after `fill`, which may need answers of its own, such as a captcha or an
      // uploaded picture.
      await page.route(/\/mo_bile\/index\.php/, async (route) => {
        // Lets the deed itself through. With 'never answered' neither branch applies to the
        // others, and a route that is neither continued nor fulfilled leaves its request pending.
        if (actionOf(route.request()) === action) await route.continue()
        else if (how === 'refused') await route.fulfill({ json: { code: 200, datas: { error: '暂无记录' } } })
      })
      // Starts listening before the taps; a quick answer could otherwise be over before anyone
      // waits for it.
      const answered = page.waitForResponse((response) => actionOf(response) === action)
      await send(page)
      await (await answered).finished()
      // Whatever the page still does about it, it doesn't say it again.
      await atRest(page)
      // The count is taken once the page has come to rest, so a repetition sent after the answer
      // is counted too.
      expect(await requests(page, action)).toHaveLength(1)
    })
  }
}
