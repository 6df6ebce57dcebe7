/*
 * Supplies the editorial side of the sandbox: home page slides, search words, cases, articles and
 * videos. Short tuples hold what differs between rows, and the mapping after each table adds ids,
 * pictures, counts and times. Ids come from the place in the table, so new rows belong at the end
 * if existing references are to hold. Cases and articles are functions because their times count
 * from now; the rest is built once on loading.
 */
import { pictureAddress, videoAddress } from '../frame/addresses'
import type { Kind } from '../pictures'
import type { Article, Case, Slide, Video, VideoClass } from '../records'
import { day, now } from './random'

/**
 * `data` is text for both link types, so a goods number is written as '401' rather than 401.
 */
export const slides: Slide[] = [
  { picture: pictureAddress('banner', 1, '满园花木'), link: { type: 'keyword', data: '桂花' } },
  { picture: pictureAddress('banner', 2, '点亮庭院'), link: { type: 'goods', data: '401' } },
  { picture: pictureAddress('banner', 3, '石材源头直采'), link: { type: 'keyword', data: '花岗岩' } },
]

export const hotWords = ['桂花树', '红枫', '草皮卷', '花岗岩', '防腐木', '庭院灯', '太湖石', '营养土', '喷头']

/**
 * Rows of `caseRows` cite these ids by number in their second column, and nothing checks that the
 * number exists.
 */
export const caseClasses = [
  { id: 1, name: '别墅庭院' },
  { id: 2, name: '公园绿地' },
  { id: 3, name: '屋顶花园' },
  { id: 4, name: '住区景观' },
  { id: 5, name: '水景山石' },
]

/**
 * Each kind becomes one picture of the case, in the order given.
 */
const caseRows: [title: string, classId: number, storeId: number, kinds: Kind[], text: string][] = [
  ['西溪别墅 新中式庭院', 1, 17, ['villa', 'courtyard', 'pavilion'], '以一棵造型松为画心，铺装、水景与茶亭围绕展开。'],
  ['苏州老宅 一亩小园', 1, 18, ['courtyard', 'lake', 'boulder'], '粉墙黛瓦间叠石理水，保留了两棵老桂花。'],
  ['前海口袋公园', 2, 19, ['park', 'street', 'bench'], '三千平方米的街角变成了附近居民的客厅。'],
  ['滨江屋顶花园', 3, 17, ['roofgarden', 'pergola', 'lavender'], '轻质土与花箱结合，荷载与景致兼得。'],
  ['锦江住区景观', 4, 16, ['park', 'fountain', 'street'], '从示范区到大区的一体化施工。'],
  ['良渚农庄铺装与木作', 1, 20, ['site', 'paving', 'decking'], '四十天完成三百平方米铺装和一座廊架。'],
  ['泉城假山水系', 5, 21, ['lake', 'boulder', 'waterlily'], '八十吨太湖石现场堆叠，循环水系静音运行。'],
  ['漕河泾花园年度养护', 4, 22, ['villa', 'turf', 'hedge'], '三年如一日的草坪，邻居以为是假的。'],
  ['七宝湿地公园', 2, 15, ['lake', 'park', 'grass'], '水生植物净化河道，四季有景可看。'],
  ['青山湖民宿花园', 1, 17, ['courtyard', 'pergola', 'rose'], '客房推窗见花，淡季也有人专程来拍照。'],
  ['科创园空中花园', 3, 16, ['roofgarden', 'bench', 'grass'], '两千平方米屋面，午休的人从楼里走到了天空下。'],
  ['南湖滨水步道', 2, 19, ['lake', 'street', 'park'], '两公里步道串起三处码头，夜里有灯，雨后不积水。'],
]

/**
 * Every case has two numbers: the first is id 1 and subject 501. Comments refer to the subject, so
 * the distance of 500 must stay in step with them. The times go back nine days per row, starting
 * 18 days ago.
 */
export const cases = (): Case[] =>
  caseRows.map(([title, classId, storeId, kinds, text], place) => ({
    id: place + 1,
    subjectId: place + 501,
    classId,
    storeId,
    title,
    text,
    pictures: kinds.map((kind) => pictureAddress(kind, place + 1)),
    views: 320 + place * 57,
    at: now() - (place + 2) * 9 * day,
  }))

export const articleClasses = [
  { id: 1, name: '种植养护' },
  { id: 2, name: '材料工艺' },
  { id: 3, name: '设计灵感' },
  { id: 4, name: '行业政策' },
  { id: 5, name: '展会活动' },
  { id: 6, name: '市场行情' },
]

/**
 * The kind picks the picture that serves both as the cover and inside the body.
 */
const articleRows: [title: string, classId: number, kind: Kind, summary: string][] = [
  ['冬季移栽大树的五个要点', 1, 'osmanthus', '土球、修剪、浇水、支撑、防寒，一样都不能少。'],
  ['今年庭院铺装流行什么', 2, 'paving', '仿石砖与老石板混铺，成了设计师的新宠。'],
  ['防腐木还是塑木？选材前先看这篇', 2, 'decking', '从价格、寿命和养护三方面对比。'],
  ['阳台党也能种好月季', 1, 'rose', '选对品种，光照不足五小时也能开花。'],
  ['景观照明的暖白与中性光', 3, 'gardenlamp', '同一棵树，换一种色温就换了气质。'],
  ['小院水景的防水做法', 2, 'lake', '三道防水一次讲清，少走弯路。'],
  ['草坪返青前要做的三件事', 1, 'turf', '疏草、打孔、施薄肥，三月的草坪自己会说话。'],
  ['一棵松怎样撑起一座庭院', 3, 'courtyard', '主景树的位置、姿态和留白，比价格更要紧。'],
  ['口袋公园设计导则征求意见', 4, 'park', '三百到一万平方米的街角绿地将有统一的做法。'],
  ['春季苗木展开放报名', 5, 'nursery', '六百家苗圃带树参展，提前登记免费入场。'],
  ['花岗岩板材价格小幅回落', 6, 'quarry', '矿区复工后供应充足，常用规格下降百分之三。'],
  ['屋顶花园的荷载怎么算', 3, 'roofgarden', '覆土、积水和乔木都要算进去，最后再留一成余量。'],
  ['绿篱修剪不再一刀切', 1, 'hedge', '上窄下宽，底部才不会空。'],
  ['太湖石的真假与来路', 2, 'boulder', '看孔、听声、问产地，三步分清天然石与塑石。'],
]

/**
 * Title and summary go into the HTML as they stand, so a quote or angle bracket in a row would be
 * read as markup. Views fall by 70 per row, from 1200 to 290 at the fourteenth; a nineteenth row
 * would drop below zero. Each call makes new rows with their own `upBy`, which matters because
 * views and agreements are changed in place.
 */
export const articles = (): Article[] =>
  articleRows.map(([title, classId, kind, summary], place) => ({
    id: place + 1,
    classId,
    title,
    summary,
    body: `<p>${summary}</p><p><img src="${pictureAddress(kind, place + 1)}" alt="${title}" width="1200" height="1200"></p>
<h2>先看现场</h2><p>动手以前先把现场走一遍：朝向、排水、土质和进出的路，都会改变做法。</p>
<ul><li>量好尺寸，拍下四个方向的照片；</li><li>记下一天里有阳光的时段；</li><li>问清楚地下的管线。</li></ul>
<h2>再定做法</h2><p>更多做法欢迎到工程中心咨询身边的服务商。</p>`,
    picture: pictureAddress(kind, place + 1),
    author: place % 2 ? '园林观察' : 'Arbena编辑部',
    views: 1200 - place * 70,
    upBy: [],
    at: now() - (place + 1) * 3 * day,
  }))

/**
 * Ids start at 2, and `videoRows` uses the same numbers.
 */
export const videoClasses: VideoClass[] = [
  { id: 2, name: '苗圃直采', title: '看树形选好苗', picture: pictureAddress('nursery', 2) },
  { id: 3, name: '石材矿山', title: '源头看板材', picture: pictureAddress('quarry', 3) },
  { id: 4, name: '工厂探访', title: '看得见的工艺', picture: pictureAddress('factory', 4) },
]

/**
 * The variant is what the recommendations are built around, and two videos may share one, as the
 * first and fourth share 101. The last column is a file name without its ending.
 */
const videoRows: [title: string, classId: number, storeId: number, variantId: number, film: string][] = [
  ['八年金桂起苗全过程', 2, 1, 101, 'osmanthus'],
  ['早樱河津春苗现场', 2, 1, 1001, 'cherry'],
  ['绣球花田里的一天', 2, 5, 201, 'hydrangea'],
  ['苗圃里的秋天', 2, 1, 101, 'maple'],
  ['盆栽月季装车前', 2, 5, 1501, 'rose'],
  ['太湖石现场挑石', 3, 7, 601, 'taihu'],
  ['庭院灯点亮效果', 4, 10, 401, 'lamp'],
  ['公园长椅是怎样做成的', 4, 9, 1201, 'bench'],
]

/**
 * Takes the id from the row's place and completes the film name, so 'osmanthus' becomes
 * osmanthus.mp4.
 */
export const videos: Video[] = videoRows.map(([title, classId, storeId, variantId, film], place) => ({
  id: place + 1,
  classId,
  storeId,
  variantId,
  title,
  address: videoAddress(`${film}.mp4`),
}))
