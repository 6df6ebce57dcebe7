/*
 * Describes the range of goods as plain data: a tree of top classes, groups and leaves, beside a
 * table of specifications. A leaf does not spell out its sizes but names an entry of `sizes`,
 * which many leaves share, so changing one entry changes every leaf that names it. `satisfies`
 * checks the shape of that table while keeping its exact keys, and `Size` is taken from those
 * keys. Nothing here computes prices or makes goods.
 */
import type { Kind } from '../pictures/kinds'

/** How goods of a class differ: the names of the specifications with their values, the dearer ones last. */
export const sizes = {
  tree: { 胸径: ['8公分', '10公分', '12公分', '15公分'], 土球: ['常规土球', '加大土球'] },
  palm: { 净干高: ['1.5米', '2米', '3米'] },
  bush: { 冠幅: ['60公分', '80公分', '100公分', '120公分'] },
  pot: { 规格: ['1加仑', '2加仑', '5加仑'] },
  turf: { 铺设面积: ['10平方米', '50平方米', '100平方米'] },
  slab: { 厚度: ['2公分', '3公分', '5公分'], 面层: ['荔枝面', '火烧面', '光面'] },
  stone: { 重量: ['0.5吨', '1吨', '3吨'] },
  gravel: { 粒径: ['1-2公分', '3-5公分', '5-8公分'] },
  wood: { 材质: ['樟子松', '菠萝格', '炭化木'] },
  build: { 尺寸: ['2.4米', '3米', '4米'], 颜色: ['原木色', '胡桃色'] },
  lamp: { 色温: ['暖白3000K', '中性4000K'], 功率: ['12W', '24W'] },
  water: { 口径: ['4分', '6分', '1寸'] },
  vessel: { 口径: ['30公分', '45公分', '60公分'], 颜色: ['陶土红', '水泥灰', '象牙白'] },
  clay: { 口径: ['30公分', '45公分', '60公分'] },
  pack: { 净含量: ['5公斤', '20公斤'] },
  single: {},
  piece: { 款式: ['标准款', '加厚款'] },
  big: { 高度: ['1.2米', '1.8米', '2.5米'] },
} satisfies Record<string, Record<string, string[]>>

/**
 * Derived from the table, so a leaf with an unknown size fails to compile, and a new entry can be
 * named at once. Size and picture are separate choices even where the words agree: a leaf drawn as
 * `pot` has size `vessel`, while the hydrangeas have size `pot`. The bamboo borrows `palm`, which
 * differs by height.
 */
export type Size = keyof typeof sizes

/**
 * A leaf of the class tree: its name, picture, price in yuan of the smallest size, sizes, and what is sold in it. Names
 * say no more than the picture shows; colours that they name are drawn (`looks.ts`).
 */
export type Leaf = [name: string, kind: Kind, price: number, size: Size, goods: string]

/**
 * The root level of the tree. Only the leaves below carry prices and pictures; a top class gives
 * its name and the praise shared by everything under it.
 */
interface Top {
  /**
   * The class name as text. No id is written anywhere in the tree.
   */
  name: string
  /** What sellers add to the names of such goods. */
  praise: string[]
  /**
   * Keyed by the group's name, with the leaves in display order of writing. Groups vary in number:
   * the plants have three, the pots only one. Keys that look like whole numbers would be moved to
   * the front by JavaScript, so names should stay words.
   */
  groups: Record<string, Leaf[]>
}

/**
 * A leaf is read by position. The first one is class 桂花, drawn as `osmanthus`, 380 yuan at its
 * smallest size, with the `tree` specifications: four trunk widths times two root balls make eight
 * combinations. Its last string holds five names parted by spaces, so a name must not contain a
 * space itself. Prices may be fractions, as with the pebbles at 1.2. The size `single` has no
 * specifications at all, which suits the bonsai, where there is nothing to choose.
 */
export const catalogue: Top[] = [
  {
    name: '苗木花卉',
    praise: ['庭院精品', '苗圃直供', '产地直发', '精选好货', '品相保证'],
    groups: {
      乔木: [
        ['桂花', 'osmanthus', 380, 'tree', '金桂 丹桂 银桂 四季桂 八月桂'],
        ['红枫鸡爪槭', 'maple', 460, 'tree', '日本红枫 中国红枫 羽毛枫 鸡爪槭 三季红枫'],
        ['造型松', 'pine', 2800, 'tree', '黑松 罗汉松 五针松 赤松'],
        ['樱花', 'cherry', 320, 'tree', '染井吉野樱 晚樱关山 大岛樱 早樱河津'],
        ['银杏', 'ginkgo', 420, 'tree', '实生银杏 嫁接银杏 金叶银杏'],
        ['香樟', 'camphor', 360, 'tree', '全冠香樟 行道香樟 移栽香樟'],
        ['玉兰', 'magnolia', 290, 'tree', '白玉兰 广玉兰 紫玉兰 二乔玉兰'],
        ['棕榈', 'palm', 260, 'palm', '加拿利海枣 老人葵 布迪椰子 棕榈树'],
        ['果树', 'fruittree', 180, 'tree', '石榴树 杨梅树 柿子树 香泡树 枇杷树'],
      ],
      灌木与竹: [
        ['灌木球', 'shrubball', 45, 'bush', '红叶石楠球 海桐球 无刺枸骨球 金森女贞球 龟甲冬青球'],
        ['绿篱', 'hedge', 3, 'bush', '珊瑚树篱 瓜子黄杨篱 法国冬青篱'],
        ['观赏竹', 'bamboo', 12, 'palm', '紫竹 刚竹 早园竹 琴丝竹'],
        ['杜鹃', 'azalea', 9, 'bush', '玫红杜鹃 紫花杜鹃 比利时杜鹃'],
      ],
      花卉草坪: [
        ['绣球', 'hydrangea', 35, 'pot', '无尽夏绣球 圆锥绣球 木绣球 花手鞠绣球'],
        ['月季', 'rose', 28, 'pot', '红色月季 粉色月季 黄色月季 白色月季'],
        ['香草', 'lavender', 12, 'pot', '英国薰衣草 法国薰衣草 羽叶薰衣草'],
        ['观赏草', 'grass', 15, 'pot', '粉黛乱子草 细叶芒 狼尾草 蒲苇'],
        ['水生植物', 'waterlily', 18, 'pot', '粉色睡莲 白色睡莲 黄色睡莲 紫色睡莲'],
        ['草坪', 'turf', 120, 'turf', '果岭草草皮卷 百慕大草皮卷 高羊茅草皮卷 马尼拉草皮'],
        ['盆景', 'bonsai', 680, 'single', '真柏盆景 黑松盆景 榕树盆景 黄杨盆景'],
      ],
    },
  },
  {
    name: '石材铺装',
    praise: ['源头矿山', '现货充足', '工程直供', '小批量可发'],
    groups: {
      铺装: [
        ['花岗岩', 'granite', 88, 'slab', '芝麻灰花岗岩 芝麻黑花岗岩 黄锈石板材 芝麻白花岗岩'],
        ['铺路砖', 'paving', 36, 'slab', 'PC仿石砖 陶土烧结砖 黄色透水砖 青砖'],
        ['汀步石', 'steppingstone', 45, 'slab', '天然汀步石 圆形汀步石 青石汀步'],
      ],
      景石: [
        ['景观石', 'boulder', 980, 'stone', '太湖石 灵璧石 泰山石 青石 黄蜡石'],
        ['鹅卵石', 'pebbles', 1.2, 'gravel', '五彩雨花石 黑色鹅卵石 白色鹅卵石 黄色鹅卵石'],
      ],
    },
  },
  {
    name: '木材与景观构件',
    praise: ['户外耐候', '免费出图', '工厂直发', '可定制尺寸', '匠心做工'],
    groups: {
      木材: [['防腐木地板', 'decking', 118, 'wood', '防腐木地板 塑木地板 竹木地板']],
      廊亭: [
        ['花架廊架', 'pergola', 3200, 'build', '防腐木葡萄架 庭院木廊架 藤本花架 露台花架'],
        ['凉亭', 'pavilion', 9800, 'build', '中式凉亭 仿古木凉亭 庭院歇脚亭 公园凉亭'],
        ['围栏', 'fence', 68, 'piece', '防腐木栅栏 白色栅栏 灰色栅栏 深棕色栅栏'],
      ],
      户外家具: [
        ['座椅', 'bench', 480, 'piece', '公园长椅 庭院双人椅 防腐木靠背椅'],
        ['桌椅组合', 'table', 1380, 'piece', '庭院圆桌椅组合 露台木桌椅 户外餐桌椅套装'],
      ],
    },
  },
  {
    name: '灯光照明',
    praise: ['户外耐用', '质保三年', '庭院点睛', '简约现代'],
    groups: {
      庭院照明: [
        ['庭院灯', 'gardenlamp', 268, 'lamp', '复古庭院灯 小区庭院灯 园路庭院灯 别墅庭院灯'],
        ['草坪灯', 'lawnlamp', 58, 'lamp', '柱形草坪灯 园路草坪灯 矮柱草坪灯'],
      ],
      石灯: [['石灯笼', 'lantern', 360, 'big', '春日石灯 日式石灯笼 枯山水石灯']],
    },
  },
  {
    name: '灌溉与水景',
    praise: ['户外耐用', '三年换新', '安装简单', '工程家用两用'],
    groups: {
      灌溉: [
        ['喷头', 'sprinkler', 16, 'water', '地埋式喷头 自动升降喷头 草坪喷头 庭院喷头'],
        ['水管', 'hose', 78, 'water', '花园水管 PE灌溉管 加厚软水管'],
        ['管件', 'pipes', 4, 'water', '三通弯头套装 PPR管件套装 灌溉管件套装'],
      ],
      水景: [
        ['水泵', 'pump', 158, 'water', '鱼池水泵 管道水泵 喷泉水泵'],
        ['喷泉', 'fountain', 1680, 'big', '欧式石雕喷泉 双层庭院喷泉 广场水景喷泉 石雕流水喷泉'],
      ],
    },
  },
  {
    name: '花盆容器',
    praise: ['透气不积水', '加厚防冻', '北欧简约', '阳台庭院皆宜'],
    groups: {
      容器: [
        ['花盆', 'pot', 38, 'vessel', '庭院花盆 阳台花盆 圆口大花盆 露台花盆'],
        ['花箱', 'planter', 168, 'vessel', '长方形花箱 阳台花箱 庭院花箱'],
      ],
    },
  },
  {
    name: '园艺资材',
    praise: ['厂家直发', '家用园艺款', '新手无忧', '老牌口碑'],
    groups: {
      土肥: [
        ['肥料', 'fertiliser', 26, 'pack', '有机羊粪肥 缓释肥颗粒 复合肥 骨粉'],
        ['营养土', 'soil', 22, 'pack', '通用营养土 泥炭土 多肉颗粒土 育苗土'],
      ],
      工具: [
        ['园艺剪', 'shears', 45, 'piece', '修枝剪 绿篱剪 大号园艺剪'],
        ['铁锹', 'shovel', 32, 'piece', '铁锹草叉两件套 园艺铲叉组合'],
        ['浇水壶', 'wateringcan', 29, 'piece', '长嘴浇水壶 复古浇水壶'],
        ['割草机', 'mower', 980, 'piece', '锂电割草机 手推式割草机 家用割草机'],
      ],
    },
  },
  {
    name: '游乐设施',
    praise: ['安全圆角', '户外耐晒', '幼儿园同款', '送货安装'],
    groups: {
      儿童乐园: [
        ['滑梯', 'slide', 2680, 'big', '儿童组合滑梯 带屋顶滑梯 幼儿园滑梯'],
        ['秋千', 'swing', 680, 'piece', '双人秋千 庭院秋千架 儿童秋千'],
      ],
    },
  },
]

/**
 * Bare names, tied to no class or store here; their order is the only thing that tells them apart
 * besides the text.
 */
export const brandNames = ['青禾', '绿野', '石语', '木匠人', '光合', '润泽', '陶然居', '园丁之家', '山水间', '童趣园', '四季青', '匠庭']
