/*
 * Opens a seller's session by name and password and renews it by refresh token. The password
 * belongs to the member behind the seller.
 */
import { refuse, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { openSellerSession, renew } from '../frame/sessions'

export default {
  index({ world, data }) {
    const seller = world.sellers.find((one) => one.name === data.seller_name)
    // An unknown name and a wrong password get the same answer.
    if (!seller || rowOf(world.members, seller.memberId).password !== data.password) refuse('商家账号或密码错误')
    return openSellerSession(world, seller)
  },
  refreshtoken: ({ world, data }) => renew(world, 'seller', data.refresh_token),
} satisfies Controller
