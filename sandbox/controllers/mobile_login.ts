/*
 * Logs a member in by phone: checkSms comes first, and a number that no member has is refused, not
 * registered.
 */
import { refuse, type Controller } from '../frame/controller'
import { checkSms } from '../frame/proofs'
import { openBuyerSession } from '../frame/sessions'

export default {
  login({ world, data }) {
    checkSms(world, data.phone, data.code, '登录')
    return openBuyerSession(world, world.members.find((member) => member.phone === data.phone) ?? refuse('该手机号尚未注册'))
  },
} satisfies Controller
