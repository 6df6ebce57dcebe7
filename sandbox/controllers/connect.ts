/*
 * Registers members and signs them in by phone code or through an account at QQ, Weixin or Weibo.
 * Members are found by phone in `world.members`, and `world.boundAccounts` links a provider's id
 * to a member. Most flows take two calls: one sends a code for a purpose, and a later one checks
 * it for that same purpose before anything changes. The provider actions are made by `isBound`,
 * `signIn` and `bind`, so that the three providers differ only in the field that holds the id.
 */
import { member as createMember } from '../data/people'
import { refuse, type Action, type Controller, type Fields } from '../frame/controller'
import { nextId, only } from '../frame/lookup'
import { checkCaptcha, checkSms, sendSms } from '../frame/proofs'
import { openBuyerSession } from '../frame/sessions'
import type { Member } from '../records'
import type { World } from '../world'

/** The field that names the person at each provider. */
const identityFields = { qq: 'openid', weixin: 'unionid', weibo: 'id' } as const
type Provider = keyof typeof identityFields

const purposes: Partial<Record<string, string>> = { 1: '注册', 3: '找回密码' }
/**
 * A missing or unknown `type` is refused. `refuse` stands here in place of a value, so it has to
 * end the call and not return.
 */
const purposeOf = (data: Fields) => purposes[data.type ?? ''] ?? refuse('参数错误')

const withPhone = (world: World, phone?: string) => world.members.find((member) => member.phone === phone)

/**
 * Adds a member, unless the phone has one already. A phone ending in 1234 gives the name 园友1234.
 * Without a password a random one is set, which nobody is told, so such a member needs another way
 * in. An inviter who doesn't exist is dropped silently and doesn't stop the registration.
 */
function addMember(world: World, phone = '', inviterId?: string, password: string = crypto.randomUUID()): Member {
  if (withPhone(world, phone)) refuse('该手机号已注册')
  const id = nextId(world.members)
  const member = { ...createMember(id, `园友${phone.slice(-4)}`), phone, password, inviterId: world.members.find((one) => one.id === Number(inviterId))?.id }
  world.members.push(member)
  return member
}

/**
 * Goes from the provider's id to the bound account and from there to the member. An absent or
 * empty id is refused, while an id that isn't bound gives undefined, which the callers treat
 * differently.
 */
function accountOf(provider: Provider, { world, data }: { world: World; data: Fields }): Member | undefined {
  const id = data[identityFields[provider]] || refuse('授权信息缺失')
  const account = world.boundAccounts.find((one) => one.provider === provider && one.id === id)
  return world.members.find((member) => member.id === account?.memberId)
}

const isBound =
  (provider: Provider): Action =>
  (call) => {
    // Both fields carry the same answer, as text and not as a number.
    const bound = accountOf(provider, call) ? '1' : '0'
    return { user: bound, is_bind: bound }
  }

/** Only a password or an SMS code begins a session that can be renewed. */
const openPlainSession = (world: World, member: Member) => only(openBuyerSession(world, member), 'key', 'username', 'userid')

const signIn =
  (provider: Provider): Action =>
  (call) =>
    openPlainSession(call.world, accountOf(provider, call) ?? refuse('该账号尚未绑定'))

/** `type`: 1 opens an account for the phone, 0 binds to the phone's account, 2 only signs in to it. */
const bind =
  (provider: Provider): Action =>
  ({ world, data }) => {
    // The order matters: the code and the provider's id are both checked before `addMember` runs,
    // so a refused call leaves no member without its binding.
    checkSms(world, data.phone, data.code, '绑定手机')
    const id = data[identityFields[provider]] || refuse('授权信息缺失')
    // Only `1` creates a member; any other type needs one with this phone. For a phone that is
    // registered already, `1` is refused within `addMember`.
    const member = data.type === '1' ? addMember(world, data.phone, data.inviteid) : (withPhone(world, data.phone) ?? refuse('用户不存在'))
    if (data.type !== '2') world.boundAccounts.push({ provider, id, memberId: member.id })
    return openPlainSession(world, member)
  }

export default {
  get_sms_phone({ world, data }) {
    if (!withPhone(world, data.phone)) refuse('该手机号尚未注册')
    sendSms(world, data.phone, '登录')
  },
  get_sms_captcha({ world, data }) {
    // Registering needs a phone without a member, and a new password one with a member. The
    // captcha is checked before either answer tells whether the phone is known.
    const purpose = purposeOf(data)
    checkCaptcha(world, data.sec_key, data.sec_val)
    const isMember = Boolean(withPhone(world, data.phone))
    if (purpose === '注册' && isMember) refuse('该手机号已注册')
    if (purpose === '找回密码' && !isMember) refuse('该手机号尚未注册')
    sendSms(world, data.phone, purpose)
    return { sms_time: '60' }
  },
  // Lets the client check a code ahead of the next step. `sms_register` and `find_password` check
  // it again themselves, so neither relies on this call.
  check_sms_captcha({ world, data }) {
    checkSms(world, data.phone, data.captcha, purposeOf(data))
  },
  sms_register({ world, data }) {
    checkSms(world, data.phone, data.captcha, '注册')
    return openPlainSession(world, addMember(world, data.phone, data.inviteid, data.password))
  },
  find_password({ world, data }) {
    checkSms(world, data.phone, data.captcha, '找回密码')
    const member = withPhone(world, data.phone) ?? refuse('该手机号尚未注册')
    member.password = data.password ?? ''
    return only(openBuyerSession(world, member), 'key', 'username')
  },
  // The purpose must be the one that `bind` and `is_phonebind` check, or their codes would not
  // match.
  get_otherlogin_sms_phone({ world, data }) {
    sendSms(world, data.phone, '绑定手机')
  },
  // Tells whether the phone's member already has an account at this provider. Here `type` is the
  // provider's name, such as `weixin`, not a number as in `purposeOf`, and `is_bind` is a number.
  // A phone without a member gives an empty object and no refusal.
  is_phonebind({ world, data }) {
    checkSms(world, data.phone, data.code, '绑定手机')
    const member = withPhone(world, data.phone)
    if (!member) return {}
    const isTaken = world.boundAccounts.some((one) => one.provider === data.type && one.memberId === member.id)
    return { userid: member.id, username: member.name, is_bind: isTaken ? 1 : 0 }
  },
  is_qqbind: isBound('qq'),
  is_wxbind: isBound('weixin'),
  is_weibobind: isBound('weibo'),
  get_qq_vendalo: signIn('qq'),
  get_wx_vendalo: signIn('weixin'),
  get_sina_vendalo: signIn('weibo'),
  get_qqinfo_jump: signIn('qq'),
  get_weixininfo_jump: signIn('weixin'),
  get_sinainfo_jump: signIn('weibo'),
  is_bind_qq_phone: bind('qq'),
  is_bind_wx_phone: bind('weixin'),
  is_bind_weibo_phone: bind('weibo'),
  is_h5bind_qq_phone: bind('qq'),
  is_bind_h5wx_phone: bind('weixin'),
  is_h5bind_weibo_phone: bind('weibo'),
} satisfies Controller
