/** Why a store cancels an order: one of `reasons`, and what was typed for the last of them. */
export interface Reason {
  kind: string
  words: string
}
export const otherReason = '其他原因'
export const reasons = ['无法备齐货物', '不是有效订单', '买家主动要求', otherReason]
export const reasonText = ({ kind, words }: Reason): string => (kind === otherReason ? `${kind}(${words})` : kind)

export const noReason: Reason = { kind: '', words: '' }
