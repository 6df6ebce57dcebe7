/*
 * Requests for demands: the three levels of classes to filter by, the market list, one demand with
 * its messages, and the stores beside the publishing form. Reading is open to guests except for
 * the messages, which like writing and upvoting go out as member requests. The readers in
 * `records` turn the replies into rows.
 */
import { buyerName, guestRequest, memberRequest, quiet, unheard, type Manner } from '@/common/app'
import type { Deed } from '@/common/deed'
import { newRow } from '@/common/newRow'
import { fieldsOf, listOf, picturesOf, rowsOf, textOf } from '@/common/fields'
import { byStatus } from '@/common/status'
import { inShownOrder, readDemandDetail, readMarketDemand, readMessage, readTradeClasses } from './records'

/**
 * The rows are put in their shown order here, so callers must not sort them again.
 */
export const topClasses = () =>
  guestRequest('default/tradebigclass', {}, { method: 'GET', silent: true, read: (datas) => inShownOrder(readTradeClasses('cate_id')(datas)) })
/**
 * Takes the `id` of a top class. The parameter is `cate_id` here but `id` one level down, and each
 * level reads its own id from another field.
 */
export const middleClasses = (top: string) => guestRequest('default/tradesmallclass', { cate_id: top }, { silent: true, read: readTradeClasses('id') })
export const lowClasses = (middle: string) => guestRequest('default/tradesthreeclass', { id: middle }, { silent: true, read: readTradeClasses('subid') })

/** A class of each level; "0" for none. */
export interface ClassChoice {
  /**
   * All three are sent with each page of the list, as `cate_id`, `id` and `subid`.
   */
  top: string
  middle: string
  low: string
}
export const demandsPage = (page: number, { top, middle, low }: ClassChoice) =>
  guestRequest('default/tradesdemandlist', { cate_id: top, id: middle, subid: low }, { page, read: listOf('order_list', readMarketDemand) })

export const demandDetail = (id: string) =>
  guestRequest('service/tradesdemandinfo', { publish_id: id }, { method: 'GET', read: readDemandDetail })

/** The board shows the first hundred. */
export const demandMessages = (id: string, page = 1, manner: Manner = {}) =>
  memberRequest('publish_message/demand_lists', { demand_id: id }, { page, pageSize: 100, ...manner, read: listOf('comment_list', readMessage) })

/** Writes a message, or an answer to one. */
export const messageDeed = (demandId: string, content: string, answersId = ''): Deed<unknown, string[]> => ({
  name: `message on demand ${demandId}, answering "${answersId}": ${content}`,
  changes: 'comments',
  // Without an answered message the id is undefined, not ''. The row sought afterwards must have
  // the trimmed content as its text, so "hello " is found as "hello".
  send: () => memberRequest('publish_message/demand_save', { demand_id: demandId, content, message_id: answersId || undefined }, unheard).then(byStatus),
  ...newRow((page) => demandMessages(demandId, page, quiet), ({ author, text }) => author === buyerName() && text === content.trim()),
})

export const agreeWithMessage = async (id: string) => byStatus(await memberRequest('publish_message/comment_up', { id }, unheard))

/** Stores that the publishing page shows, and how many people have found one. */
export const recommendedStores = () =>
  guestRequest('service/send_demand', {}, {
    method: 'GET',
    silent: true,
    // The sum stays text, as it is only read for showing.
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
