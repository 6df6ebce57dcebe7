/*
 * Fetches what a provider's front shows, one request for each part: the frame, the home pane, and
 * the reviews, cases, news and credit certificate. Each call takes the store's id and turns the
 * back end's fields into plain records, so pages needn't know those names. The parts don't depend
 * on one another and can be loaded in any order; they share only small row readers such as
 * `readNamed` and `articleRoute`.
 */
import { guestRequest } from '@/common/app'
import { fieldsOf, flagOf, listOf, numberOf, picturesOf, rowsOf, textOf, type Fields } from '@/common/fields'
import type { Review } from '@/features/goods/records'
import { route } from '@/platform/pages'

/** What stands around the panes of a provider's front. */
export const frontFrame = (storeId: string) =>
  guestRequest('default/store_slide', { id: storeId }, {
    // `slide_list` is an object that holds the phone and, under the same name again, the pictures
    // themselves, hence the two steps.
    read: (datas) => {
      const { slide_list, menu_list } = fieldsOf(datas)
      const band = fieldsOf(slide_list)
      return {
        slides: picturesOf(band.slide_list).map((image) => ({ image })),
        phone: textOf(band.store_phone),
        menu: rowsOf(menu_list).map((row) => ({ value: textOf(row.id), text: textOf(row.name) })),
      }
    },
  })

export type NamedPicture = ReturnType<typeof readNamed>
const readNamed = (row: Fields) => ({ id: textOf(row.id), picture: textOf(row.pic), name: textOf(row.name) })

export type TileGoods = ReturnType<typeof readGoods>
/**
 * Goods without a sales figure show "0", because an empty text falls through `||`; the price stays
 * text and isn't calculated with here.
 */
const readGoods = (row: Fields) => ({
  id: numberOf(row.id),
  name: textOf(row.title),
  picture: textOf(row.pic),
  /** In yuan, as sent. */
  price: textOf(row.price),
  sold: textOf(row.salenum) || '0',
})

/**
 * Shared by the home pane and the news list, so an article opens the same page from either.
 */
const articleRoute = (row: Fields) => route('/pages/web/tzxinfo', { id: textOf(row.id) })

export const frontHome = (storeId: string) =>
  guestRequest('default/store_index', { id: storeId }, {
    // Cases and team arrive as objects that pair a list with its total, whereas services,
    // subjects, certificates, goods and articles are bare lists. The totals are the back end's own
    // and are not counted from the rows, so they may exceed what is shown here.
    read: (datas) => {
      const { store_info, service_list, jykm_list, case_list, qiye_list, td_list, goods_list, article_list } = fieldsOf(datas)
      const store = fieldsOf(store_info)
      const cases = fieldsOf(case_list)
      const team = fieldsOf(td_list)
      return {
        logo: textOf(store.logo),
        name: textOf(store.store_name),
        sums: `案例：${textOf(store.case_num)} 商品：${textOf(store.goods_num)} 口碑：${textOf(store.koubei_num)}`,
        address: textOf(store.address),
        description: textOf(store.desc),
        services: rowsOf(service_list).map(readNamed),
        subjects: rowsOf(jykm_list).map(readNamed),
        cases: rowsOf(cases.case_list).map(readNamed),
        casesInAll: textOf(cases.case_num),
        certificates: rowsOf(qiye_list).map(readNamed),
        team: rowsOf(team.tuandui_list).map(readNamed),
        teamInAll: textOf(team.tuandui_num),
        goods: rowsOf(goods_list).map(readGoods),
        articles: rowsOf(article_list).map((row) => ({ title: textOf(row.title), picture: textOf(row.pic), to: articleRoute(row) })),
      }
    },
  })

/**
 * Fits a store's review to the record that goods reviews use. There is one set of pictures, so it
 * serves as thumbnails and as full pictures alike, and `answer` is left empty because the type
 * asks for it.
 */
const readReview = (row: Fields): Review => ({
  author: textOf(row.member),
  avatar: textOf(row.avatar),
  score: numberOf(row.scores),
  date: textOf(row.time),
  text: textOf(row.message),
  thumbnails: picturesOf(row.message_image),
  pictures: picturesOf(row.message_image),
  answer: '',
})

export const reviewsPage = (storeId: string, page: number) =>
  guestRequest('service/store_comments_goods', { s_id: storeId }, {
    page,
    // The summary is read from the same reply as the reviews, so it comes anew with every page and
    // a caller that appends pages should append `reviews` alone.
    read: (datas) => {
      const { store_eva_info, goodsevallist } = fieldsOf(datas)
      const sums = fieldsOf(store_eva_info)
      return {
        reviews: rowsOf(goodsevallist).map(readReview),
        summary: {
          average: textOf(sums.credit_average),
          reviewers: textOf(sums.goods_count),
          description: textOf(sums.desccredit),
          service: textOf(sums.servicecredit),
          delivery: textOf(sums.deliverycredit),
        },
      }
    },
  })

export const storeCasesPage = (storeId: string, page: number) =>
  guestRequest('service/show_store_case', { s_id: storeId }, {
    page,
    // `inAll` is the count the back end gives, not the length of this page's rows.
    read: (datas) => ({
      inAll: textOf(fieldsOf(datas).count),
      cases: rowsOf(fieldsOf(datas).store_prcture).map((row) => ({ id: textOf(row.id), picture: textOf(row.image), title: textOf(row.title) })),
    }),
  })

export const storeNewsPage = (storeId: string, page: number) =>
  guestRequest('service/show_store_news', { s_id: storeId }, {
    page,
    read: listOf('article_list', (row) => ({
      id: textOf(row.id),
      picture: textOf(row.image),
      title: textOf(row.title),
      summary: textOf(row.abstract_title),
      date: textOf(row.time),
      to: articleRoute(row),
    })),
  })

export const creditCertificate = (storeId: string) =>
  guestRequest('service/show_store_credit', { s_id: storeId }, {
    // The figures stay text for display, except `average`, which is made a number. Of the badges,
    // the deposit one is met only when its field reads exactly "2", so "1" leaves it unmet; the
    // other three go by `flagOf`. Changing them to one common test would alter what the
    // certificate claims.
    read: (datas) => {
      const info = fieldsOf(fieldsOf(datas).info)
      return {
        picture: textOf(info.bgimage),
        avatar: textOf(info.avatar),
        name: textOf(info.storename),
        average: numberOf(info.credit_average),
        score: textOf(info.store_number),
        updated: textOf(info.update_time),
        grade: textOf(info.store_grade),
        turnover: textOf(info.total_amount),
        wonBids: textOf(info.zhongbaiocount),
        refunds: textOf(info.tuikuan),
        disputes: textOf(info.jiufen),
        proofs: [
          { label: '交易安全：', badges: [{ text: '诚信保证金', met: textOf(info.store_baozhengjin) === '2' }] },
          { label: '真实身份：', badges: [{ text: '企业认证', met: flagOf(info.store_renzheng) }] },
          { label: '联系可用：', badges: [{ text: '手机认证', met: flagOf(info.mobile_bind) }, { text: '邮箱认证', met: flagOf(info.email_bind) }] },
        ],
      }
    },
  })
