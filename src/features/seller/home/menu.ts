/*
 * Lays out the seller's home as plain data: sections of cells, each cell with a text, an icon and
 * the page it leads to. A cell with a badge names one of the counts that the home request reads,
 * so the numbers themselves never stand here.
 */
import type { Menu } from '@/components/MenuSection.vue'
import type { Waiting } from './calls'

/**
 * The type argument ties each badge to a key of `Waiting`, so a misspelt one doesn't compile. Each
 * of the seven counts is used once; finished and cancelled orders have none. The `state` in an
 * address is written in its own page's terms: words such as state_pay for orders, offline or
 * lockup for goods, and 1 to 4 for bids. These are plain strings that no type checks, so a change
 * on either side must be made on both.
 */
export const menu: Menu<keyof Waiting>[] = [
  {
    name: '我的订单',
    more: { text: '查看全部订单', to: '/pages/seller/order' },
    shape: 'five',
    cells: [
      { text: '待付款', icon: 'qianbao', to: '/pages/seller/order?state=state_new', badge: 'toPay' },
      { text: '待发货', icon: 'shouhuo', to: '/pages/seller/order?state=state_pay', badge: 'toSend' },
      { text: '待收货', icon: 'daitihuo', to: '/pages/seller/order?state=state_send', badge: 'toReceive' },
      { text: '已完成', icon: 'gouwudai', to: '/pages/seller/order?state=state_success' },
      { text: '已取消', icon: 'tingzhi', to: '/pages/seller/order?state=state_cancel' },
    ],
  },
  {
    name: '商品管理',
    more: { text: '查看全部商品', to: '/pages/seller/goodslist' },
    shape: 'four',
    cells: [
      { text: '出售中', icon: 'gouwu', to: '/pages/seller/goodslist' },
      { text: '仓库中', icon: 'daohang', to: '/pages/seller/goodslist?state=offline' },
      { text: '违规商品', icon: 'guanyu', to: '/pages/seller/goodslist?state=lockup' },
      { text: '发布商品', icon: 'daipingjia', to: '/pages/seller/aegoods' },
    ],
  },
  {
    name: '投标中心',
    shape: 'four',
    cells: [
      { text: '投标列表', icon: 'wodexiangmu-wodexiangmu', to: '/pages/seller/tblist?state=1', badge: 'toBid' },
      { text: '已投标', icon: 'toubiaozhongxin-yitoubiaozhongxin', to: '/pages/seller/tblist?state=2', badge: 'bids' },
      { text: '交付中', icon: 'toubiaozhongxin-jiaofuzhongdexiangmu', to: '/pages/seller/tblist?state=3', badge: 'underway' },
      { text: '评价', icon: 'toubiaozhongxin-pingjiazhongxin', to: '/pages/seller/tblist?state=4', badge: 'toReview' },
    ],
  },
  {
    name: '快捷导航',
    shape: 'four',
    cells: [
      { text: '商家设置', icon: 'quanjushezhi', to: '/pages/seller/account' },
      { text: '结算管理', icon: 'qiaquan', to: '/pages/seller/bill' },
      { text: '兑码订单', icon: 'yanzhengma', to: '/pages/seller/vrorder' },
      { text: '兑码验证', icon: 'erweima', to: '/pages/seller/vrchange' },
      { text: '发货地址', icon: 'shouhuodizhi', to: '/pages/seller/address' },
      { text: '物流管理', icon: 'huojianjiasu', to: '/pages/seller/express' },
      { text: '兑码结算', icon: 'yinhangqia', to: '/pages/seller/vrbill' },
      { text: '发布案例', icon: 'tupian', to: '/pages/seller/picadd', forMembers: true },
    ],
  },
]
