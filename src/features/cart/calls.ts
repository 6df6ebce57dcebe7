import { actionPath, memberRequest, zebopt, type FormFields, type Reply } from '@/common/app'
import { fieldsOf, numberOf, readDatas, textOf } from '@/common/fields'
import { looseEqual } from '@/common/looseEqual'
import { toCents } from '@/common/money'
import { readGoods } from '@/features/goods/records'
import { guestLines } from './guestCart'
import { guestCart, readCart, type Cart } from './records'

const send = (action: string, fields?: FormFields) => memberRequest(`member_cart/${action}`, fields, { indicator: false })

export const memberCart = async (): Promise<Reply<Cart>> => readDatas(await send('cart_list'), readCart)

export async function editQuantity(id: string, quantity: number): Promise<Reply<{ quantity: number; total: number }>> {
  const reply = await send('cart_edit_quantity', { cart_id: id, quantity })
  return readDatas(reply, (datas) => {
    const answer = fieldsOf(datas)
    return { quantity: numberOf(answer.quantity), total: toCents(textOf(answer.total_price)) }
  })
}

export async function deleteLine(id: string): Promise<Reply> {
  const reply = await send('cart_del', { cart_id: id })
  return !reply.ok || looseEqual(reply.datas, 1) ? reply : { ...reply, ok: false, error: '删除失败，请稍后重试' }
}

/** The goods that a guest has put aside, each from its own page's record. Nothing when the connection is lost. */
export async function loadGuestCart(): Promise<Cart | undefined> {
  const found = await Promise.all(
    guestLines().map(async (line) => {
      const reply = await zebopt({ url: actionPath('goods/goods_detail'), data: { goods_id: line.goodsId }, indicator: false })
      return { line, reply: readDatas(reply, readGoods) }
    }),
  )
  const cart = guestCart(found)
  return !cart.stores.length && found.some(({ reply }) => reply.lost) ? undefined : cart
}
