/*
 * Signs buyers in by password and renews their sessions. A member is found by name or by phone,
 * and a wrong name gets the same refusal as a wrong password.
 */
import { refuse, type Controller } from '../frame/controller'
import { openBuyerSession, renew } from '../frame/sessions'

export default {
  index({ world, data }) {
    const member = world.members.find((one) => one.name === data.username || one.phone === data.username)
    if (!member || member.password !== data.password) refuse('用户名或密码错误')
    return openBuyerSession(world, member)
  },
  refreshtoken: ({ world, data }) => renew(world, 'buyer', data.refresh_token),
} satisfies Controller
