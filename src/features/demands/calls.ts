import { guestRequest, memberRequest } from '@/common/app'
import { fieldsOf, picturesOf, rowsOf, textOf } from '@/common/fields'
import { byStatus } from '@/common/status'
import type { StoredPicture } from '@/components/PictureField.vue'
import { inShownOrder, readDemandDetail, readLatestDemand, readMarketDemand, readMessage, readTradeClasses } from './records'

export const latestDemands = () =>
  guestRequest('demand/indexdemandlist', {}, { visible: false, read: (datas) => rowsOf(datas).map(readLatestDemand) })

/** Names of stores that have just taken an order. */
export const latestTrades = () =>
  guestRequest('default/tradeinfo', {}, { visible: false, read: (datas) => rowsOf(fieldsOf(datas).list).map((row) => textOf(row.storename)) })

export const publishDemand = (demand: { title: string; phone: string }) => memberRequest('publish/fabu', demand)

export const topClasses = () =>
  guestRequest('default/tradebigclass', {}, { method: 'GET', visible: false, read: (datas) => inShownOrder(readTradeClasses('cate_id')(datas)) })
export const middleClasses = (top: string) => guestRequest('default/tradesmallclass', { cate_id: top }, { indicator: false, read: readTradeClasses('id') })
export const lowClasses = (middle: string) => guestRequest('default/tradesthreeclass', { id: middle }, { indicator: false, read: readTradeClasses('subid') })

/** A class of each level; "0" for none. */
export interface ClassChoice {
  top: string
  middle: string
  low: string
}
export const demandsPage = (page: number, { top, middle, low }: ClassChoice) =>
  guestRequest('default/tradesdemandlist', { cate_id: top, id: middle, subid: low }, {
    page,
    indicator: false,
    read: (datas) => rowsOf(fieldsOf(datas).order_list).map(readMarketDemand),
  })

export const demandDetail = (id: string) =>
  guestRequest('service/tradesdemandinfo', { publish_id: id }, { method: 'GET', indicator: false, read: readDemandDetail })

/** The latest hundred: the board has no further pages. */
export const demandMessages = (id: string) =>
  memberRequest('publish_message/demand_lists', { demand_id: id }, {
    page: 1,
    pageSize: 100,
    indicator: false,
    read: (datas) => rowsOf(fieldsOf(datas).comment_list).map(readMessage),
  })

export const writeMessage = async (demandId: string, content: string, answersId?: string) =>
  byStatus(await memberRequest('publish_message/demand_save', { demand_id: demandId, content, message_id: answersId }))

export const agreeWithMessage = async (id: string) => byStatus(await memberRequest('publish_message/comment_up', { id }))

/** One instalment of a project, as the pages that pay and evaluate it name it. */
export interface InstalmentNames {
  id: string
  order_sn: string
  pay_sn: string
}

/** What is to be evaluated. */
export const finishedWork = (names: InstalmentNames) =>
  memberRequest('publish_ordercomments/publish_ordercomment', { ...names }, {
    indicator: false,
    read: (datas) => {
      const { name, paytype, price } = fieldsOf(datas)
      return { title: textOf(name), payment: textOf(paytype), price: textOf(price) }
    },
  })

export const dropReviewPicture = ({ name, url }: StoredPicture) =>
  memberRequest('publish_ordercomments/image_delete', { image_name: name, file_path: url }, { visible: false })

export interface ProjectReview {
  text: string
  attitude: number
  quality: number
  speed: number
  isAnonymous: boolean
  pictures: StoredPicture[]
}

export const publishReview = (names: InstalmentNames, review: ProjectReview) =>
  memberRequest('publish_ordercomments/publish_addcomment', {
    ...names,
    content: review.text,
    taidu: review.attitude,
    zhiliang: review.quality,
    sudu: review.speed,
    is_anonymous: review.isAnonymous ? 1 : 0,
    ...Object.fromEntries(review.pictures.map(({ name }, place) => [`pic[${place}]`, name])),
  })

/** Stores that the publishing page shows, and how many people have found one. */
export const recommendedStores = () =>
  guestRequest('service/send_demand', {}, {
    method: 'GET',
    visible: false,
    read: (datas) => ({
      sum: textOf(fieldsOf(datas).sum),
      stores: rowsOf(fieldsOf(datas).tuijian_list).map((row) => ({
        id: textOf(row.store_id),
        name: textOf(row.mer_name),
        logo: textOf(row.mer_logo),
        pictures: picturesOf(row.store_images),
      })),
    }),
  })
