import { buyerName } from '@/common/app'
import { modal } from '@/platform/dialogs'

/** What is left to somebody whose account has no phone. */
export const waysWithoutPhone = (): string => `请用用户名“${buyerName()}”和密码登录。没有手机号，忘记密码将无法找回。`

/** Before a phone is taken away, which also signs its owner in. */
export const mayUnbind = (): Promise<boolean> =>
  modal({ title: '解绑手机号', text: `解绑后不能再用这个手机号登录，${waysWithoutPhone()}请随后绑定新手机号。`, cancelText: '暂不解绑', confirmText: '解绑' })
