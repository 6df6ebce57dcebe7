/*
 * Lets a store list, add, edit, show, hide and delete its goods. What is typed passes through
 * wordsIn, which checks and converts it before addGoods or changeGoods stores it, and goodsWords
 * brings it back for the forms. Whether goods are on sale hangs on away alone, where undefined
 * means on sale.
 */
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import type { Goods } from '../records'
import { yuan } from '../rows/amounts'
import { dateText } from '../rows/dates'
import { classNames } from '../rows/goods/goodsSearch'
import { addGoods, changeGoods, goodsOfSeller, goodsWords, sellersGoods, type GoodsWords } from '../rows/goods/storeGoods'

/** The states by which the client asks for goods. */
const states = new Map<string, Goods['away']>([['', undefined], ['offline', 'stored'], ['lockup', 'locked'], ['wait_verify', 'waiting']])
/**
 * On sale is 1, stored is 0, and everything else is 10.
 */
const stateOf = ({ away }: Goods) => (away === undefined ? '1' : away === 'stored' ? '0' : '10')

/** Uploaded pictures go by the name that the upload was given, drawn ones by where they stand. */
const addressOf = (name: string) => `/mo_bile/${name.includes('/') ? name : `file/${name}`}`

/** What was typed without any markup is shown in the lines in which it stands. */
const toHtml = (text: string) =>
  /<\w/.test(text) ? text : text.split('\n').map((line) => `<p>${line.replace(/&/g, '&amp;').replace(/</g, '&lt;')}</p>`).join('')
/**
 * Undoes toHtml for text made of plain paragraphs and leaves other markup as it is. &lt; is
 * restored before &amp;, the reverse of toHtml: a typed "&lt;" is kept as "&amp;lt;" and comes
 * back whole, where the other order would make it "<".
 */
const toText = (html: string) =>
  /^(<p>[^<]*<\/p>)+$/.test(html) ? html.slice(3, -4).split('</p><p>').join('\n').replace(/&lt;/g, '<').replace(/&amp;/g, '&') : html

/**
 * Rounding mends the product: "19.99" gives 1998.9999999999998 and so 1999.
 */
const cents = (text: string | undefined) => Math.round(Number(text) * 100)

/** What nobody but the store reads is kept as it was typed, under the names of its form. */
const ownFields = {
  g_costprice: 'goods_costprice', g_alarm: 'goods_storage_alarm', g_serial: 'goods_serial', g_barcode: 'goods_barcode', g_freight: 'goods_freight',
}
const ownNotes = ({ data }: Call) => Object.fromEntries(Object.entries(ownFields).map(([typed, name]) => [name, data[typed] ?? '']))

/**
 * Refuses at the first fault and changes nothing itself. The pictures in before are those the
 * goods already have; new goods have none.
 */
function wordsIn({ world, data }: Call, before?: string[]): GoodsWords {
  const { cate_id, g_name = '', g_jingle = '', g_body = '', g_price, g_marketprice, g_storage, image_all } = data
  const classId = Number(cate_id)
  if (!world.goodsClasses.some(({ id }) => id === classId)) refuse('请选择商品分类')
  // A missing stock becomes NaN and is refused, as are fractions; 0 is allowed.
  const stock = Number(g_storage)
  if (!Number.isInteger(stock) || stock < 0) refuse('商品库存不正确')
  // A form without image_all keeps the earlier pictures. An empty one means none, which the next
  // line refuses.
  const pictures = image_all === undefined ? before : image_all.split(',').filter(Boolean).map(addressOf)
  if (!pictures?.length) refuse('请上传商品图片')
  const words = { classId, name: g_name.trim(), jingle: g_jingle, description: toHtml(g_body), price: cents(g_price), marketPrice: cents(g_marketprice), stock, pictures }
  if (!words.name || !(words.price > 0)) refuse('商品名称或价格不正确')
  return words
}

/** Whatever the platform has locked or still looks at goes on sale only with its consent. */
const placeFor = ({ data }: Call, before?: Goods['away']): Goods['away'] =>
  before === 'locked' || before === 'waiting' ? 'waiting' : data.g_state === '0' ? 'stored' : undefined

/** "7,8": the client sends one. */
const move = (away: Goods['away']) => (call: Call) => {
  // All goods are looked up before the first one changes, so one unknown id stops the whole move.
  const goods = (call.data.commonids ?? '').split(',').map((id) => sellersGoods(call, id))
  // Locked or waiting goods can be neither shown nor hidden, only deleted.
  if (away !== 'deleted' && goods.some((one) => one.away === 'locked' || one.away === 'waiting')) refuse('商品正在审核或已被禁售')
  for (const one of goods) one.away = away
  return 1
}

export default {
  goods_list(call) {
    const { goods_type = '' } = call.data
    // The test with has is needed because "" maps to undefined, which get would return for an
    // unknown type as well. Unknown types give an empty list.
    const { rows, more } = page(states.has(goods_type) ? goodsOfSeller(call, states.get(goods_type)) : [], call.data)
    // The goods_id is derived from the common id: 42 becomes 4201.
    const goods_list = rows.map((goods) => {
      const { price, stock, pictures } = goodsWords(call.world, goods)
      return {
        goods_commonid: String(goods.id),
        goods_id: String(goods.id * 100 + 1),
        goods_name: goods.name,
        goods_image: pictures[0],
        goods_price: yuan(price),
        goods_storage_sum: String(stock),
        goods_addtime: dateText(goods.addedAt),
        goods_state: stateOf(goods),
      }
    })
    return list({ goods_list }, more)
  },
  goods_info(call) {
    const goods = sellersGoods(call, call.data.goods_commonid)
    const { classId, name, jingle, description, price, marketPrice, stock } = goodsWords(call.world, goods)
    // The typed notes follow the fixed values and replace them, which leaves those as defaults for
    // goods without notes. The discount is cut to a whole percentage: 7990 of 10000 gives 79.
    return {
      goodscommon_info: {
        goods_name: name,
        goods_jingle: jingle,
        goods_price: yuan(price),
        goods_marketprice: yuan(marketPrice),
        goods_costprice: '0.00',
        goods_discount: String(Math.trunc((price * 100) / marketPrice)),
        g_storage: String(stock),
        goods_storage_alarm: '0',
        goods_serial: '',
        goods_barcode: '',
        goods_body: toText(description),
        goods_freight: '0',
        ...goods.notes,
        gc_id: String(classId),
        gc_name: classNames(call.world, classId).reverse().join('&gt;'),
      },
    }
  },
  goods_image_info(call) {
    const { pictures } = goodsWords(call.world, sellersGoods(call, call.data.goods_commonid))
    // goods_image is the name that addressOf turns back into the address: the prefix goes, and so
    // does "file/" for uploads, while a drawn picture keeps the slash by which it is recognised.
    return { image_list: [{ images: pictures.map((url) => ({ goods_image: url.replace(/^\/mo_bile\/(file\/)?/, ''), goods_image_url: url })) }] }
  },
  goods_add(call) {
    // The checks run as arguments, so refused input adds no goods.
    const goods = addGoods(call.world, call.seller.storeId, wordsIn(call), placeFor(call))
    goods.notes = ownNotes(call)
    return { commonid: goods.id }
  },
  goods_edit(call) {
    const goods = sellersGoods(call, call.data.commonid)
    // The present pictures go along for a form that sends none.
    changeGoods(call.world, goods, wordsIn(call, goodsWords(call.world, goods).pictures))
    // Its brand, and whether it is sold as codes, no form of a phone says.
    Object.assign(goods, { away: placeFor(call, goods.away), notes: ownNotes(call) })
    return { commonid: goods.id }
  },
  goods_show: move(undefined),
  goods_unshow: move('stored'),
  goods_drop: move('deleted'),
} satisfies Controller
