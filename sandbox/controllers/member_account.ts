/*
 * Manages a member's own account: phone, passwords, profile, picture and identity. Phone and
 * password changes run in steps: `askForProof` sends a code and stores an open proof, `prove`
 * marks it good, and the last step uses it. The proofs lie in `world.proofs`, so the steps have to
 * come in that order. Profile data lives in a separate record that `profileOf` creates on first
 * use.
 */
import { profile as newProfile, type Profile } from '../data/accounts'
import { refuse, type Action, type Call, type Controller } from '../frame/controller'
import { keepFile } from '../frame/files'
import { only } from '../frame/lookup'
import { checkCaptcha, checkSms, sendSms } from '../frame/proofs'
import type { Member } from '../records'
import { checkPayPassword } from '../rows/orders/payments'
import type { World } from '../world'

type Purpose = '绑定手机' | '解绑手机' | '修改密码' | '设置支付密码'

/**
 * A new profile is pushed before it is returned, so callers may change the result and the change
 * stays.
 */
function profileOf(world: World, member: Member): Profile {
  const known = world.profiles.find((one) => one.memberId === member.id)
  if (known) return known
  const profile = newProfile(member.id)
  world.profiles.push(profile)
  return profile
}

/** Sends a code to a phone; one proof at a time for each member. */
function askForProof({ world, member, data }: Call, purpose: Purpose, phone: string) {
  // The captcha stands before the sending, so a wrong one costs no message.
  checkCaptcha(world, data.codekey, data.captcha)
  sendSms(world, phone, purpose)
  // Replaces any proof the member had, whatever its purpose. Asking for a new code therefore also
  // voids a proof that was already good.
  world.proofs = [...world.proofs.filter((one) => one.memberId !== member.id), { memberId: member.id, purpose, phone, isGood: false }]
}

function prove({ world, member, data }: Call, purpose: Purpose) {
  // The purpose must match, so a code asked for a password can't release a phone.
  const proof = world.proofs.find((one) => one.memberId === member.id && one.purpose === purpose) ?? refuse('请先获取短信验证码')
  // Checked against the phone kept in the proof, not one from the request. `isGood` is set
  // afterwards, so a refused code leaves the proof open.
  checkSms(world, proof.phone, data.auth_code, purpose)
  proof.isGood = true
  return proof
}

/**
 * An unbound phone is an empty string, hence `||` and not `??`.
 */
const bound = ({ member }: Call) => member.phone || refuse('您还没有绑定手机')

const sendTo =
  (purpose: Purpose): Action =>
  (call) =>
    askForProof(call, purpose, bound(call))

/** These two say themselves when the next code can be had. */
const sendInTime =
  (purpose: Purpose): Action =>
  (call) => {
    askForProof(call, purpose, bound(call))
    return { sms_time: '60' }
  }

/**
 * Only marks the proof; the password itself follows in a later request, handled by `savePassword`.
 */
const check =
  (purpose: Purpose): Action =>
  (call) => {
    prove(call, purpose)
  }

/** A phone that was bound a moment ago is proof enough as well. */
const savePassword =
  (purpose: Purpose, name: 'password' | 'payPassword'): Action =>
  ({ world, member, data: { password = '', password1 } }) => {
    // Looks for a good proof of this member; one that was only asked for doesn't count.
    const proof = world.proofs.find((one) => one.memberId === member.id && one.isGood && [purpose, '绑定手机'].includes(one.purpose))
    if (!proof) refuse('请先通过手机验证')
    // At least six characters, and both entries equal. A refusal here keeps the proof, so the
    // member can try again.
    if (password.length < 6 || password !== password1) refuse('两次输入的密码不同，请重新输入')
    member[name] = password
    // The proof is used up, so a second change needs a new code.
    world.proofs = world.proofs.filter((one) => one !== proof)
  }

/** Request fields of the settings, by the profile's own names. */
const settings = {
  member_truename: 'trueName',
  member_sex: 'sex',
  member_birthday: 'birthday',
  member_qq: 'qq',
  member_ww: 'ww',
  mshop_name: 'shopName',
  mshop_info: 'shopText',
} as const

export default {
  // Keeps three digits and hides the next four: 13800001234 becomes 138****1234.
  get_mobile_info: ({ member: { phone } }) => (phone ? { state: 'checked', mobile: phone.replace(/^(\d{3})\d{4}/, '$1****') } : { state: '' }),
  get_paypwd_info: ({ member }) => ({ state: member.payPassword ? 'checked' : null }),

  bind_mobile_step1(call) {
    const { mobile = '' } = call.data
    // A phone may belong to one account only, as `login` also finds members by phone.
    if (call.world.members.some((one) => one.phone === mobile)) refuse('该手机号已绑定其他账号')
    askForProof(call, '绑定手机', mobile)
  },
  bind_mobile_step2(call) {
    // Takes the phone from the proof, the one that received the code. The proof stays in the
    // world, where `savePassword` can still use it.
    call.member.phone = prove(call, '绑定手机').phone
  },
  modify_mobile_step2: sendInTime('解绑手机'),
  modify_mobile_step3(call) {
    prove(call, '解绑手机')
    call.member.phone = ''
  },
  // The second way to release a phone: the pay password takes the place of a code.
  check_paypwd({ world, member, data }) {
    checkCaptcha(world, data.codekey, data.captcha)
    checkPayPassword(member, data.password)
    member.phone = ''
  },
  modify_password_step2: sendTo('修改密码'),
  modify_password_step3: check('修改密码'),
  modify_password_step5: savePassword('修改密码', 'password'),
  modify_paypwd_step2: sendInTime('设置支付密码'),
  modify_paypwd_step3: check('设置支付密码'),
  modify_paypwd_step5: savePassword('设置支付密码', 'payPassword'),

  member_setting({ world, member }) {
    const { trueName, sex, birthday, qq, ww, shopName, shopText, shopPicture } = profileOf(world, member)
    return {
      member_info: {
        member_id: member.id,
        avatar: member.avatar,
        true_name: trueName,
        member_sex: sex,
        member_birthday: birthday,
        member_qq: qq,
        member_ww: ww,
        mshop_name: shopName,
        mshop_info: shopText,
        mshop_bg_image: shopPicture,
      },
    }
  },
  member_setting_sub({ world, member, data }) {
    const profile = profileOf(world, member)
    // Only fields present in the request are written, so a partial form leaves the rest alone,
    // while an empty value clears its field.
    for (const [field, name] of Object.entries(settings)) if (field in data) profile[name] = data[field as keyof typeof data] ?? ''
    if (data.mshop_bg_image) profile.shopPicture = `/mo_bile/file/${data.mshop_bg_image}`
  },
  // Answers with `err` where others refuse, for guests as well as for a missing file.
  ajax_upload_image: ({ member, files }) => (member && files.data ? only(files.data, 'file_name', 'file_url') : { err: '没有收到图片' }),
  /** The picture comes as a data address. */
  async ajax_member_image({ world, member, data }) {
    // The pattern gives type and base64 text; `slice(6)` removes 'image/', so image/png is stored
    // as avatar.png.
    const [, type = '', code = ''] = /^data:(image\/\w+);base64,(.+)$/.exec(data.img ?? '') ?? refuse('没有收到图片')
    const file = new File([Buffer.from(code, 'base64')], `avatar.${type.slice(6)}`, { type })
    member.avatar = (await keepFile(world, file)).file_url
  },

  // 'none' becomes undefined, which JSON leaves out of the reply.
  get_idcard_bind: ({ world, member }) => ({ yes: { none: undefined, waiting: '1', verified: '2' }[profileOf(world, member).identity] }),
  add_idcard({ world, member, data }) {
    if (!data.name || !data.pic1 || !data.pic2) refuse('请填写完整的认证信息')
    // Seventeen digits and a last place that is a digit or X; the check digit isn't calculated.
    if (!/^\d{17}[\dXx]$/.test(data.code ?? '')) refuse('身份证号码格式不正确')
    profileOf(world, member).identity = 'waiting'
  },
} satisfies Controller
