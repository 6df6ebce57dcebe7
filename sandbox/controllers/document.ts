/*
 * Serves fixed texts by their code, and the help centre's questions as links. The texts are HTML
 * strings written out here, while the questions come from the world.
 */
import { refuse, type Controller } from '../frame/controller'

const agreement = `
<p>欢迎使用 Arbena。注册账号前，请阅读本协议；勾选“我已阅读”即表示您同意以下内容。</p>
<h2>一、账号</h2>
<p>账号以您的手机号码注册。请妥善保管密码和短信验证码，不要告诉他人，包括自称客服的人员。</p>
<h2>二、交易</h2>
<p>商品与工程服务由入驻商家提供。下单前请核对规格、数量与收货地址；苗木与石材等现货以实物为准。</p>
<h2>三、个人信息</h2>
<p>我们仅为完成交易、配送和售后使用您的个人信息。您可以随时在“我的”中查看和修改。</p>
<h2>四、售后</h2>
<p>收到商品后如有破损或与描述不符，请保留照片，并在订单中申请退款或退货。</p>`

const groupBuying = `
<p>拼团是几个人一起买同一件商品，人数凑齐后按拼团价成交。</p>
<ol><li>选一件拼团商品，点“发起拼单”并付款。</li><li>把拼团分享给朋友，邀请他们参与。</li><li>在规定时间内凑齐人数，商家发货；没有凑齐则全额退款。</li></ol>`

/**
 * The keys are the codes that the client sends, so renaming one breaks its page.
 */
const documents = new Map([
  ['agreement', { doc_title: 'Arbena服务协议', doc_content: agreement }],
  ['pintuan_doc', { doc_title: '拼团玩法', doc_content: groupBuying }],
])

/**
 * An unknown code is refused, but an unknown class just gives an empty list.
 */
export default {
  agreement: ({ data }) => documents.get(data.code ?? '') ?? refuse('文章不存在'),
  /** Each class is one list; 11 are the questions of the help centre. */
  list: ({ world, data }) => ({
    artice_list: data.ac_id === '11' ? world.helpArticles.map(({ id, title, url }) => ({ article_id: id, article_title: title, article_url: url })) : [],
  }),
} satisfies Controller
