/*
 * Holds the member pages' menus as plain data: sections of cells, each with a text, an icon and
 * the page it leads to. `joining` stands on its own and is also spread into `menu`, where only its
 * shape is replaced, so a cell changed there changes in both. `visitorMenu` is filtered out of
 * `menu` by the sections' Chinese names, and a section without a name passes too. A section
 * renamed in `menu` therefore has to be renamed in that filter as well, or visitors lose it
 * without any error.
 */
import type { Menu } from '@/components/MenuSection.vue'
import type { Waiting } from './records'

/** The ways to open a store. */
export const joining: Menu = {
  name: '我要入驻',
  shape: 'round',
  cells: [
    { text: '厂商入驻', icon: 'woyaoruzhu-changshangruzhu', to: '/pages/my/join?state=10' },
    { text: '园林公司入驻', icon: 'wodexiangmu-daifukuan', to: '/pages/my/join?state=13' },
    { text: '施工入驻', icon: 'woyaoruzhu-shigongruzhu', to: '/pages/my/join?state=15' },
    { text: '维保入驻', icon: 'woyaoruzhu-weibaoruzhu', to: '/pages/my/join?state=16' },
    { text: '设计入驻', icon: 'woyaoruzhu-shejiruzhu', to: '/pages/my/join?state=14' },
    { text: '风水入驻', icon: 'woyaoruzhu-fengshuiruzhu', to: '/pages/my/join?state=17' },
  ],
}

/**
 * The type argument ties each `badge` to a key of `waiting` in `readMemberInfo`: `toPay` stands
 * for the count read from `order_nopay_count`, and a key that is missing there fails the type
 * check. In the section made from `joining`, `shape` has to follow the spread, or 'round' would
 * win over 'framed'. Of the seven sections four reach `visitorMenu`: three by name, and the last
 * because it has none. Giving that last one a name would hide it from visitors unless the filter
 * learns the name too.
 */
export const menu: Menu<keyof Waiting>[] = [
  {
    name: '我的订单',
    more: { text: '查看全部订单', to: '/pages/my/orderlist' },
    shape: 'five',
    cells: [
      { text: '待付款', icon: 'qianbao', to: '/pages/my/orderlist?state=state_new', badge: 'toPay' },
      { text: '待收货', icon: 'shouhuo', to: '/pages/my/orderlist?state=state_send', badge: 'toReceive' },
      { text: '待自提', icon: 'daitihuo', to: '/pages/my/orderlist?state=state_notakes', badge: 'toPickUp' },
      { text: '待评价', icon: 'daipingjia', to: '/pages/my/orderlist?state=state_noeval', badge: 'toReview' },
      { text: '退款/退货', icon: 'tuikuantuihuo', to: '/pages/my/tuihuan', badge: 'returns' },
    ],
  },
  {
    name: '我的福利',
    shape: 'wide',
    cells: [
      { text: '积分兑换', note: '在线积分换礼品', icon: 'weibiaoti1', to: '/pages/web/pointmall', open: true },
      { text: '在线签到', note: '签到赢取积分', icon: 'qiandao1', to: '/pages/my/sigin' },
    ],
  },
  {
    name: '我的财产',
    shape: 'five',
    forMembers: true,
    cells: [
      { text: '预存款', icon: 'wodecaichan-yufukuan', to: '/pages/my/pdlist' },
      { text: '充值卡', icon: 'wodecaichan-chongzhika', to: '/pages/my/rechargecardlist' },
      { text: '代金券', icon: 'wodecaichan-daijinquan', to: '/pages/my/voucherlist' },
      { text: '红包', icon: 'wodecaichan-hongbao', to: '/pages/my/redpacketlist' },
      { text: '积分', icon: 'wodecaichan-jifen', to: '/pages/my/points' },
    ],
  },
  {
    name: '我的项目',
    shape: 'four',
    cells: [
      { text: '我的项目', icon: 'wodexiangmu-wodexiangmu', to: '/pages/my/publist?state=1' },
      { text: '待付款', icon: 'wodexiangmu-daifukuan', to: '/pages/my/publist?state=10', badge: 'projectsToPay' },
      { text: '待验收', icon: 'wodexiangmu-daiyanshou', to: '/pages/my/publist?state=20', badge: 'projectsToAccept' },
      { text: '待评价', icon: 'wodexiangmu-daipingjia', to: '/pages/my/publist?state=40', badge: 'projectsToReview' },
    ],
  },
  { ...joining, shape: 'framed' },
  {
    name: '快捷导航',
    shape: 'four',
    cells: [
      { text: '用户设置', icon: 'quanjushezhi', to: '/pages/my/account' },
      { text: '我的卡券', icon: 'qiaquan', to: '/pages/my/mycard' },
      { text: '兑码订单', icon: 'yanzhengma', to: '/pages/my/vrorderlist' },
      { text: '我的资产', icon: 'jinbi', to: '/pages/my/mypro' },
      { text: '收货地址', icon: 'shouhuodizhi', to: '/pages/my/addresslist' },
      { text: '我的推广', icon: 'yewurenyuanxinxiguanli', to: '/pages/invite/index' },
      { text: '充值卡', icon: 'yinhangqia', to: '/pages/my/rechargecardlist' },
      { text: '实名认证', icon: 'shimingrenzheng', to: '/pages/my/realname' },
    ],
  },
  {
    shape: 'three',
    cells: [
      { text: '关于我们', icon: 'guanyu', to: '/pages/main/about', open: true },
      { text: '常见问题', icon: 'bangzhu', to: '/pages/main/question', open: true },
      { text: '在线反馈', icon: 'shuliang-zengjia', to: '/pages/my/feedback' },
    ],
  },
]

/** What a micro-shop's visitor finds of it there. */
export const visitorMenu = menu.filter(({ name }) => !name || ['我的订单', '我的福利', '快捷导航'].includes(name))
