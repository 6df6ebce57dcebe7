import { pictureAddress, videoAddress } from '../frame/addresses'
import type { Kind } from '../pictures'
import type { Article, Case, Slide, Video, VideoClass } from '../records'
import { day, now } from './random'

export const slides: Slide[] = [
  { picture: pictureAddress('banner', 1), link: { type: 'keyword', data: '桂花' } },
  { picture: pictureAddress('banner', 2), link: { type: 'goods', data: '401' } },
  { picture: pictureAddress('banner', 3), link: { type: 'keyword', data: '花岗岩' } },
]

export const hotWords = ['桂花树', '红枫', '草皮卷', '花岗岩', '防腐木', '庭院灯', '太湖石', '营养土', '喷头']

const caseRows: [title: string, storeId: number, kinds: Kind[], text: string][] = [
  ['西溪别墅 新中式庭院', 17, ['villa', 'courtyard', 'pavilion'], '以一棵造型松为画心，铺装、水景与茶亭围绕展开。'],
  ['苏州老宅 一亩小园', 18, ['courtyard', 'lake', 'boulder'], '粉墙黛瓦间叠石理水，保留了两棵老桂花。'],
  ['前海口袋公园', 19, ['park', 'street', 'bench'], '三千平方米的街角变成了附近居民的客厅。'],
  ['滨江屋顶花园', 17, ['roofgarden', 'pergola', 'lavender'], '轻质土与花箱结合，荷载与景致兼得。'],
  ['锦江住区景观', 16, ['park', 'fountain', 'street'], '从示范区到大区的一体化施工。'],
  ['良渚农庄铺装与木作', 20, ['site', 'paving', 'decking'], '四十天完成三百平方米铺装和一座廊架。'],
  ['泉城假山水系', 21, ['lake', 'boulder', 'waterlily'], '八十吨太湖石现场堆叠，循环水系静音运行。'],
  ['漕河泾花园年度养护', 22, ['villa', 'turf', 'hedge'], '三年如一日的草坪，邻居以为是假的。'],
  ['七宝湿地公园', 15, ['lake', 'park', 'grass'], '水生植物净化河道，四季有景可看。'],
]

export const cases = (): Case[] =>
  caseRows.map(([title, storeId, kinds, text], place) => ({
    id: place + 1,
    storeId,
    title,
    text,
    pictures: kinds.map((kind) => pictureAddress(kind, place + 1)),
    views: 320 + place * 57,
    at: now() - (place + 2) * 9 * day,
  }))

const articleRows: [title: string, kind: Kind, summary: string][] = [
  ['冬季移栽大树的五个要点', 'osmanthus', '土球、修剪、浇水、支撑、防寒，一样都不能少。'],
  ['今年庭院铺装流行什么', 'paving', '仿石砖与老石板混铺，成了设计师的新宠。'],
  ['防腐木还是塑木？选材前先看这篇', 'decking', '从价格、寿命和养护三方面对比。'],
  ['阳台党也能种好月季', 'rose', '选对品种，光照不足五小时也能开花。'],
  ['景观照明的暖白与中性光', 'gardenlamp', '同一棵树，换一种色温就换了气质。'],
  ['小院水景的防水做法', 'lake', '三道防水一次讲清，少走弯路。'],
]

export const articles = (): Article[] =>
  articleRows.map(([title, kind, summary], place) => ({
    id: place + 1,
    title,
    summary,
    body: `<p>${summary}</p><p><img src="${pictureAddress(kind, place + 1)}" alt="${title}"></p><p>更多做法欢迎到工程中心咨询身边的服务商。</p>`,
    picture: pictureAddress(kind, place + 1),
    views: 1200 - place * 130,
    at: now() - (place + 1) * 3 * day,
  }))

export const videoClasses: VideoClass[] = [
  { id: 2, name: '苗圃直采', title: '看树形选好苗', picture: pictureAddress('nursery', 2) },
  { id: 3, name: '石材矿山', title: '源头看板材', picture: pictureAddress('quarry', 3) },
  { id: 4, name: '工厂探访', title: '看得见的工艺', picture: pictureAddress('factory', 4) },
]

const videoRows: [title: string, classId: number, storeId: number, variantId: number][] = [
  ['八年金桂起苗全过程', 2, 1, 101],
  ['早樱河津春苗现场', 2, 1, 1001],
  ['绣球大棚里的一天', 2, 5, 201],
  ['太湖石现场挑石', 3, 7, 601],
  ['庭院灯点亮效果', 4, 10, 401],
  ['藤编摇椅手工编织', 4, 9, 1201],
]

export const videos: Video[] = videoRows.map(([title, classId, storeId, variantId], place) => ({
  id: place + 1,
  classId,
  storeId,
  variantId,
  title,
  address: videoAddress('garden.mp4'),
  // Every third seed shows the same kind of place: the one of the video's class.
  picture: pictureAddress('video', place * 3 + classId - 2),
  plays: 860 - place * 90,
}))
