/*
 * Keeps the stores as a table and derives the rest of each record from its id, so that they differ
 * from each other but not from start to start. `store` makes a bare one as it opens, and `stores`
 * lays the table's values over it. An id is the place in the table plus 1, and samples.ts,
 * `branches` and `outlets` name stores by it, so rows must keep their order and new ones go to the
 * end.
 */
import { pictureAddress } from '../frame/addresses'
import type { Kind } from '../pictures'
import type { Branch, CaptionedPhoto, Goods, Outlet, Store, StoreRole, StoreSlide } from '../records'
import { services } from './services'

/**
 * `sells` holds names of top classes with one blank between them, and `sellersOf` compares whole
 * names: 花盆容器 finds the stores 2, 5, 12 and 13. A name with a blank in it would fall apart.
 */
type Row = [name: string, role: StoreRole, areaId: number, address: string, sells: string, description: string]

/** Suppliers sell the named top classes; the others live from their services. */
const table: Row[] = [
  ['青禾苗圃', 'supplier', 330109, '新街街道花木城A区12号', '苗木花卉', '自有苗圃三百亩，专做庭院精品苗木，起苗当天发车。'],
  ['Arbena自营', 'supplier', 310115, '张江路88号', '园艺资材 花盆容器 灌溉与水景', '平台自营，现货速发，七天无理由退换。'],
  ['江南花木场', 'supplier', 320506, '光福镇苗木基地8号', '苗木花卉', '三代人种花木，擅长造型树与盆景。'],
  ['四季绿化苗木', 'supplier', 430111, '跳马镇苗木市场3栋', '苗木花卉', '工程苗大批量供应，可开专票。'],
  ['锦绣花卉基地', 'supplier', 530114, '斗南花卉市场66号', '苗木花卉 花盆容器', '云南高原花卉，冷链直达全国。'],
  ['石语石材', 'supplier', 350583, '水头镇石材城C19', '石材铺装', '自有矿山与加工厂，来图定制，板材编号排版。'],
  ['太湖奇石馆', 'supplier', 320506, '金庭镇石公路21号', '石材铺装', '太湖石、灵璧石现货上千方，吊装到位。'],
  ['匠庭木作', 'supplier', 330681, '店口镇工业路7号', '木材与景观构件', '防腐木与廊亭工厂，图纸报价两小时内回复。'],
  ['山水间户外', 'supplier', 440604, '乐从镇家具大道168号', '木材与景观构件 游乐设施', '户外家具和儿童乐园，送货并安装。'],
  ['光合照明', 'supplier', 442000, '古镇灯都大厦5楼', '灯光照明', '景观灯源头工厂，免费做照明点位图。'],
  ['润泽灌溉', 'supplier', 370203, '辽宁路52号', '灌溉与水景', '家用到工程的整套灌溉方案，配件齐全。'],
  ['陶然居花器', 'supplier', 320282, '丁蜀镇陶都路9号', '花盆容器', '宜兴陶土手工花器。'],
  ['园丁之家', 'supplier', 370102, '历山路120号', '园艺资材 花盆容器', '园艺工具、营养土和肥料，新手也能种好花。'],
  ['童趣园游乐', 'supplier', 330324, '桥下镇教玩具城2区', '游乐设施', '户外游乐设备二十年，符合国标安全要求。'],
  ['绿野园林工程', 'engineering', 310112, '七莘路1855号', '', '园林绿化工程总承包，做过四十多个公园与小区。'],
  ['华庭景观工程', 'engineering', 510107, '天府大道中段530号', '', '市政与地产景观施工，自有机械与班组。'],
  ['一方庭院设计', 'design', 330106, '西溪路525号', '', '专注别墅庭院与屋顶花园，方案不满意不收费。'],
  ['半亩园设计工作室', 'design', 320508, '平江路88号', '', '苏式园林与新中式庭院设计。'],
  ['知造景观设计', 'design', 440305, '科苑路15号', '', '公园、商业与示范区景观设计，施工图深化。'],
  ['老周施工队', 'construction', 330110, '良渚街道古墩路33号', '', '庭院铺装、砌筑、木作一队包办，带班师傅三十年经验。'],
  ['鲁班园林施工', 'construction', 370102, '经十路77号', '', '假山堆石与水景施工，防水保修五年。'],
  ['勤园养护', 'maintenance', 310104, '漕溪北路398号', '', '别墅花园包月养护，修剪、施肥、打药都上门。'],
  ['绿管家园林维保', 'maintenance', 440106, '体育西路103号', '', '小区与厂区绿化维护，灌溉系统检修。'],
  ['和合风水堂', 'geomancy', 350203, '思明南路46号', '', '庭院风水与植物布局，二十年经验。'],
  ['观山择居', 'geomancy', 360102, '八一大道357号', '', '选址择向，水景布局，出具书面方案。'],
]

/**
 * Classes of services by role. The empty list of suppliers is read in two ways: `servicesFor`
 * takes it as no limit and returns every service, while `store` finds no match and opens the shop
 * with none.
 */
const served: Record<StoreRole, number[]> = { supplier: [], engineering: [14, 15, 13], design: [14], construction: [15], maintenance: [13], geomancy: [17] }

/** What a store of a role can offer; who sells goods may offer any service beside them. */
export const servicesFor = (role: StoreRole) => services.filter(({ classId }) => !served[role].length || served[role].includes(classId))

/** An empty place holds the beginning of a link, as older forms left it. */
const slides = (pictures: [url: string, href: string][]): StoreSlide[] =>
  Array.from({ length: 5 }, (_, place) => ({ name: pictures[place] ? `slide-${place + 1}.svg` : '', url: pictures[place]?.[0] ?? '', href: pictures[place]?.[1] ?? 'http://' }))

/**
 * Each caption takes the next seed. The team of store 15 starts at 150 and runs from avatar-150 to
 * avatar-154, well before store 16 begins at 160.
 */
const photos = (kind: Kind, seed: number, captions: string[]): CaptionedPhoto[] =>
  captions.map((caption, place) => {
    const name = `${kind}-${seed + place}.svg`
    return { name, url: pictureAddress(kind, seed + place, kind === 'licence' ? caption : ''), path: `/data/upload/${name}`, caption }
  })

/** A store as it opens, with its member as the contact. */
export const store = (id: number, name: string, role: StoreRole, contactId: number): Store => ({
  id,
  name,
  role,
  description: '',
  logo: pictureAddress('storesign', id, name),
  banner: pictureAddress(role === 'supplier' ? 'banner' : 'villa', id),
  areaId: 330106,
  address: '',
  phone: '',
  ownMall: false,
  contactId,
  serviceIds: services.filter((service) => served[role].includes(service.classId)).map((service) => service.id),
  credits: { description: 5, service: 5, delivery: 5 },
  freight: 1000,
  freeFrom: 0,
  fullGifts: [],
  qq: '',
  ww: '',
  keywords: '',
  searchText: '',
  tagIds: [],
  productClasses: [],
  carrierIds: [7, 26, 27, 34, 38],
  slides: slides([]),
  certificates: [],
  team: [],
})

export const stores = (goods: readonly Goods[]): Store[] =>
  table.map(([name, role, areaId, address, , description], place) => {
    const id = place + 1
    // Providers alone get a team and two skill tags, one from 1 to 5 and one from 6 to 10, so the
    // two never coincide. Store 17 gets 3 and 8.
    const isProvider = role !== 'supplier'
    // Undefined for a supplier without goods, whose slides then stay empty. Otherwise the id
    // followed by 01 names the first variant in the link: goods 6 gives goodsid=601.
    const first = goods.find(({ storeId }) => storeId === id)
    // The spread comes first so that the fields below replace its defaults; serviceIds isn't named
    // again and stays as the role gave it. Remainders of the id vary the rest: store 4 has ratings
    // of about 4.5, 4.8 and 4.6, a freight of 1000, a freeFrom of 0 and, as 4 % 3 is 1, the two
    // discounts for large orders.
    return {
      ...store(id, name, role, 100 + id),
      description,
      areaId,
      address,
      phone: `0571-8600${String(1000 + id)}`,
      ownMall: id === 2,
      credits: { description: 4.9 - (id % 5) / 10, service: 4.8 - (id % 4) / 10, delivery: 4.7 - (id % 3) / 10 },
      freight: id === 2 ? 0 : 1000 + (id % 4) * 500,
      freeFrom: id % 2 ? 29900 : 0,
      fullGifts: id % 3 === 1 ? [{ from: 50000, off: 3000 }, { from: 200000, off: 15000 }] : [],
      qq: String(80086000 + id),
      tagIds: isProvider ? [1 + (id % 5), 6 + (id % 5)] : [],
      slides: slides(
        isProvider
          ? [[pictureAddress('villa', id), ''], [pictureAddress('park', id), ''], [pictureAddress('courtyard', id), '']]
          : first
            ? [[pictureAddress('storeslide', id + 3), `/pages/main/item?goodsid=${first.id}01`], [pictureAddress('storeslide', id + 5), 'https://example.com/garden']]
            : [],
      ),
      certificates: photos('licence', id, ['营业执照', '园林绿化资质', '安全生产许可证']),
      team: isProvider ? photos('avatar', id * 10, ['周工', '林设计师', '陈师傅', '许经理', '何工']) : [],
    }
  })

/** The ids of the stores that sell a top class. */
export const sellersOf = (topClass: string): number[] =>
  table.flatMap(([, , , , sells], place) => (sells.split(' ').includes(topClass) ? [place + 1] : []))

/**
 * storeId must match the table: 13 is 园丁之家 and 17 is 一方庭院设计, whose names are written out here
 * again.
 */
export const branches = (): Branch[] => [
  { id: 1, storeId: 13, name: '园丁之家历下店', address: '山东省济南市历下区历山路120号', phone: '0531-86001201', longitude: 117.0438, latitude: 36.6683 },
  { id: 2, storeId: 13, name: '园丁之家高新店', address: '山东省济南市历下区工业南路61号', phone: '0531-86001202', longitude: 117.1213, latitude: 36.6731 },
  { id: 3, storeId: 17, name: '一方庭院设计西湖店', address: '浙江省杭州市西湖区西溪路525号', phone: '0571-86001701', longitude: 120.1321, latitude: 30.2712 },
]

/**
 * All belong to store 2, and samples.ts names them by id as places to collect the watering can.
 * Branches count from 1 as well, so the two sorts of ids mustn't be mixed.
 */
export const outlets = (): Outlet[] => [
  { id: 1, storeId: 2, name: 'Arbena张江自提点', areaId: 310115, address: '张江路88号一楼', phone: '021-50801001', longitude: 121.6044, latitude: 31.2087, hours: '9:00-18:00' },
  { id: 2, storeId: 2, name: 'Arbena徐汇自提点', areaId: 310104, address: '漕溪北路18号', phone: '021-50801002', longitude: 121.4432, latitude: 31.1956, hours: '9:00-20:00' },
  { id: 3, storeId: 2, name: 'Arbena西湖自提点', areaId: 330106, address: '文三路398号', phone: '0571-50801003', longitude: 120.1376, latitude: 30.2841, hours: '10:00-19:00' },
]
