import { memberRequest, quiet, type Reply } from '@/common/app'
import { fieldsOf, numberOf, textOf } from '@/common/fields'
import { toCents } from '@/common/money'
import { byNumber } from '@/common/status'
import { readGoods } from '@/features/goods/records'
import { guestLines } from '@/features/guest-cart/guestCart'
import { guestCart, readCart, type Cart } from './records'

export const memberCart = (): Promise<Reply<Cart>> => memberRequest('member_cart/cart_list', {}, { read: readCart })

export const editQuantity = (id: string, quantity: number): Promise<Reply<{ quantity: number; total: number }>> =>
  memberRequest('member_cart/cart_edit_quantity', { cart_id: id, quantity }, {
    ...quiet, // after a lost reply the cart is loaded anew, and says so
    read: (datas) => {
      const answer = fieldsOf(datas)
      return { quantity: numberOf(answer.quantity), total: toCents(textOf(answer.total_price)) }
    },
  })

export const deleteLine = async (id: string): Promise<Reply> => byNumber(await memberRequest('member_cart/cart_del', { cart_id: id }, quiet), '删除失败，请稍后重试')

/** The goods that a guest has put aside, each from its own page's record. Nothing when the connection is lost. */
export async function loadGuestCart(): Promise<Cart | undefined> {
  const found = await Promise.all(
    guestLines().map(async (line) => ({
      line,
      reply: await memberRequest('goods/goods_detail', { goods_id: line.goodsId }, { method: 'GET', read: readGoods }),
    })),
  )
  const cart = guestCart(found)
  return !cart.stores.length && found.some(({ reply }) => reply.lost) ? undefined : cart
}
