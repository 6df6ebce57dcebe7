/*
 * Describes three kinds of evaluation as data: which action lists the goods, which one saves, and
 * how to learn afterwards whether saving worked. Each `load` is built by `ask`, which sends the
 * order's id and turns the reply into `Subjects`. Each `isSaved` is built by `isGone`, which reads
 * the order again and looks at one flag.
 */
import { asFailure, memberRequest, type Reply } from '@/common/app'
import { fieldsOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { orderFields } from '@/features/orders/calls'

/** Something that is evaluated. */
interface Subject {
  /** Names its fields in the form. */
  key: string
  name: string
  picture: string
  /** What the buyer wrote before. */
  earlier?: string
}

export interface Subjects {
  goods: Subject[]
  /** Stores of the platform itself are not rated. */
  ratesStore?: boolean
}

/** What the three evaluations don't share. */
export interface EvaluationKind {
  load: (orderId: string) => Promise<Reply<Subjects>>
  /** The action that saves it. */
  save: string
  /**
   * True once the order's flag is falsy or absent, false while it is set, undefined when there is
   * no order to judge by.
   */
  isSaved: (orderId: string) => Promise<boolean | undefined>
  hasScore: boolean
  hasPictures: boolean
}

const ask = (action: string, read: (datas: Fields) => Subjects) => async (order_id: string): Promise<Reply<Subjects>> => {
  const reply = await memberRequest(action, { order_id }, { method: 'GET', read: (datas) => read(fieldsOf(datas)) })
  // One goods with a key is enough to pass the reply on. An empty list, or one whose keys are all
  // empty, turns a successful reply into a refusal; a failed reply passes unchanged.
  return !reply.ok || reply.datas.goods.some(({ key }) => key) ? reply : asFailure(reply, 'refused', '没有可以评价的商品')
}

/** The order then no longer offers it. */
const isGone = (controller: string, flag: string) => async (orderId: string) => {
  const order = await orderFields(controller, orderId)
  return order && !order[flag]
}

const readGoods = (key: string) => (row: Fields): Subject => ({
  key: textOf(row[key]),
  name: textOf(row.goods_name),
  picture: textOf(row.goods_image_url),
})

/**
 * The key here is the id of the earlier evaluation, not that of an order row.
 */
const readEarlier = (row: Fields): Subject => ({
  key: textOf(row.geval_id),
  name: textOf(row.geval_goodsname),
  picture: textOf(row.geval_goodsimage),
  earlier: textOf(row.geval_content),
})

/**
 * `satisfies` checks each entry but keeps the exact names as keys.
 */
export const evaluationKinds = {
  order: {
    load: ask('member_evaluate/index', ({ order_goods, store_info }) => ({
      goods: rowsOf(order_goods).map(readGoods('rec_id')),
      ratesStore: textOf(fieldsOf(store_info).is_own_mall) !== '1',
    })),
    save: 'member_evaluate/save',
    isSaved: isGone('member_order', 'if_evaluation'),
    hasScore: true,
    hasPictures: true,
  },
  again: {
    load: ask('member_evaluate/again', ({ evaluate_goods }) => ({ goods: rowsOf(evaluate_goods).map(readEarlier) })),
    save: 'member_evaluate/save_again',
    isSaved: isGone('member_order', 'if_evaluation_again'),
    hasScore: false,
    hasPictures: true,
  },
  redeem: {
    load: ask('member_evaluate/vr', ({ order_info }) => ({ goods: [order_info].map(fieldsOf).map(readGoods('goods_id')) })),
    save: 'member_evaluate/save_vr',
    isSaved: isGone('member_vr_order', 'if_evaluation'),
    hasScore: true,
    hasPictures: false,
  },
} satisfies Record<string, EvaluationKind>
