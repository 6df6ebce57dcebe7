/*
 * Builds a fixed list of goods for trying out a goods page, most of them plain but for a few
 * fields under `goods`. The caller passes the present time in seconds, and endings and dispatch
 * days are counted from it, so the offers are still running when the list is made. Places matter:
 * the gift 1301 is the first variant of the 13th entry, the soil, and videoNews.ts points to 601,
 * the stone in the 6th. An entry put in the middle would turn these links to other goods, so new
 * ones belong at the end.
 */
import { videoAddress } from '../frame/addresses'
import type { Kind } from '../pictures'
import type { Goods } from '../records'
import type { Size } from './catalogue'
import { day, hour } from './random'

interface Sample {
  /** Why it is here. */
  shows: string
  name: string
  /**
   * May be empty, as for the lamp that is off the shelf.
   */
  jingle: string
  className: string
  kind: Kind
  /**
   * The store's place in the table of stores.ts, counted from 1: 13 is 园丁之家.
   */
  storeId: number
  /** In yuan. */
  price: number
  size: Size
  /**
   * Zero means sold out, while an absent value says nothing about the stock, so a default has to
   * come in with ?? and not with ||.
   */
  stock?: number
  /**
   * A `percent` in here is the share still paid: the group purchase with 80 promises 立省两成, two
   * tenths off, so 99 yuan come to 79.2.
   */
  goods?: Partial<Goods>
}

/** One goods of each sort that a goods page can show; its variants have the ids 101, 102 …, 201 … in this order. */
export const samples = (now: number): Sample[] => [
  { shows: '普通商品', name: '金桂 八年全冠庭院树', jingle: '秋天满院香，带土球包成活', className: '桂花', kind: 'osmanthus', storeId: 1, price: 580, size: 'tree', goods: { commitmentIds: [1, 2, 3, 4] } },
  { shows: '批发价', name: '无尽夏绣球 当年开花苗', jingle: '量越大越便宜', className: '绣球', kind: 'hydrangea', storeId: 5, price: 36, size: 'pot', stock: 2000, goods: { batches: [{ from: 1, percent: 100 }, { from: 50, percent: 85 }, { from: 200, percent: 70 }] } },
  { shows: '拼团', name: '红陶花盆 透气加厚', jingle: '三人成团，立省两成', className: '花盆', kind: 'pot', storeId: 2, price: 99, size: 'clay', goods: { groupBuy: { people: 3, percent: 80, endsAt: now + 3 * day } } },
  { shows: '限时折扣', name: '新中式庭院灯 户外防水', jingle: '限时直降，送安装底座', className: '庭院灯', kind: 'gardenlamp', storeId: 10, price: 328, size: 'lamp', goods: { offer: { type: 'xianshi', title: '年终照明节', percent: 75, endsAt: now + 5 * hour, atLeast: 2, atMost: 0 } } },
  { shows: '兑换码商品', name: '插花体验课 到店兑换券', jingle: '周末可用，含花材', className: '香草', kind: 'lavender', storeId: 13, price: 128, size: 'single', goods: { redeem: { validUntil: now + 60 * day, limit: 5 } } },
  { shows: '带视频', name: '太湖石 庭院假山景石', jingle: '视频看石，吊装到位', className: '景观石', kind: 'boulder', storeId: 7, price: 1680, size: 'stone', goods: { video: videoAddress('taihu.mp4') } },
  { shows: '售罄', name: '黑松盆景 二十年老桩', jingle: '孤品，售完不补', className: '盆景', kind: 'bonsai', storeId: 3, price: 3880, size: 'single', stock: 0 },
  { shows: '已下架', name: '旧款太阳能草坪灯', jingle: '', className: '草坪灯', kind: 'lawnlamp', storeId: 10, price: 39, size: 'lamp', goods: { away: 'stored' } },
  { shows: 'F码商品', name: '限量版庭院花箱', jingle: '凭F码购买', className: '花箱', kind: 'planter', storeId: 2, price: 560, size: 'vessel', goods: { buyCodes: ['GARDEN2024'] } },
  { shows: '预售', name: '早樱河津 春季新苗预定', jingle: '开春统一起苗', className: '樱花', kind: 'cherry', storeId: 1, price: 420, size: 'tree', goods: { sentFrom: now + 75 * day } },
  { shows: '秒杀', name: '修枝剪 SK5钢省力款', jingle: '整点秒杀', className: '园艺剪', kind: 'shears', storeId: 13, price: 59, size: 'piece', goods: { offer: { type: 'spike', title: '整点秒杀', percent: 50, endsAt: now + 2 * hour, atLeast: 0, atMost: 2 } } },
  { shows: '闪购', name: '公园长椅 防腐木双人', jingle: '品牌闪购', className: '座椅', kind: 'bench', storeId: 9, price: 460, size: 'piece', goods: { offer: { type: 'flash', title: '周末闪购', percent: 60, endsAt: now + day, atLeast: 0, atMost: 3 } } },
  { shows: '团购', name: '通用营养土 家庭装', jingle: '团购价，邻里一起买', className: '营养土', kind: 'soil', storeId: 2, price: 32, size: 'pack', goods: { offer: { type: 'groupbuy', title: '社区团购', percent: 70, endsAt: now + 2 * day, atLeast: 0, atMost: 10 } } },
  { shows: '门店自提', name: '长嘴浇水壶 两升', jingle: '附近门店可自提', className: '浇水壶', kind: 'wateringcan', storeId: 2, price: 39, size: 'piece', goods: { outletIds: [1, 2, 3] } },
  { shows: '赠品', name: '月季家庭套装 送营养土', jingle: '买一套送一包营养土', className: '月季', kind: 'rose', storeId: 5, price: 88, size: 'pot', goods: { gifts: [{ variantId: 1301, quantity: 1 }] } },
  { shows: '手机专享', name: '花园水管 三十米', jingle: '手机下单更便宜', className: '水管', kind: 'hose', storeId: 11, price: 168, size: 'water', goods: { offer: { type: 'sole', title: '手机专享', percent: 90, endsAt: now + 30 * day, atLeast: 0, atMost: 0 } } },
]
