/** What the help centre lists: an article of its own, or an address elsewhere. */
interface HelpArticle {
  id: number
  title: string
  /** HTML. */
  body: string
  url: string
}

export const helpArticles: HelpArticle[] = [
  { id: 101, title: '如何查询订单和物流？', body: '<p>打开“我的”，点“查看全部订单”，在订单中点“查看物流”。</p><p>大件苗木由专车运送，司机出发前会与您电话确认。</p>', url: '' },
  { id: 102, title: '收到的苗木有损伤怎么办？', body: '<p>请在签收当天拍下整株和受损部位的照片，在订单中申请退款或退货。</p>', url: '' },
  { id: 103, title: '怎样挑选服务商？', body: '<p>可以在工程中心按服务类型查找，也可以发布需求，由服务商联系您。</p>', url: '' },
  { id: 104, title: '发票如何开具？', body: '<p>下单时在“发票信息”中填写抬头，发票随货寄出或由商家另行寄送。</p>', url: '' },
  { id: 105, title: '城市绿化养护标准（外部网站）', body: '', url: 'https://example.com/standard?part=2&lang=zh#care' },
]
