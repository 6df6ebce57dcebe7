import { failureOf, nativeApp, type PayResult, type PayWay } from './native'

export type { PayResult, PayWay } from './native'

export const canPay = (way: PayWay): boolean => Boolean(nativeApp().payments?.[way])

/** Hands the back end's parameters to the payment app. Only "paid" means that money has moved. */
export async function pay(way: PayWay, parameters: unknown): Promise<PayResult> {
  const start = nativeApp().payments?.[way]
  return start ? start(parameters).catch(failureOf) : { failed: '当前浏览器无法支付，请在 App 内完成付款' }
}
