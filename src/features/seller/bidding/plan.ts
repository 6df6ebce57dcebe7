import type { BidDraft } from './records'

type Plan = Pick<BidDraft, 'payType' | 'instalments' | 'shares'>

/** The shares that a plan asks for, with the names of their fields. */
export function sharesOf({ payType, instalments }: Pick<Plan, 'payType' | 'instalments'>) {
  const all = [
    { share: 'one', field: 'one_bili', text: payType === '2' ? '定金比例' : '一期比例' },
    { share: 'two', field: 'two_bili', text: '二期比例' },
    { share: 'three', field: 'three_bili', text: '三期比例' },
  ] as const
  return all.slice(0, payType === '1' ? 0 : payType === '2' ? 1 : Number(instalments))
}

/** What is wrong with the shares, in words. */
export function wrongIn(plan: Plan): string | undefined {
  const sum = sharesOf(plan).reduce((before, { share }) => before + Number(plan.shares[share]), 0)
  if (plan.payType === '2' && sum > 100) return '定金比例不得大于100'
  // Shares such as 1.1, 66.1 and 32.8 miss it by a hair.
  if (plan.payType === '3' && !(Math.abs(sum - 100) < 1e-9)) return '分期比例相加需要等于100'
}
