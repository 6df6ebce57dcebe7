import { mapReply, memberRequest, unheard } from '@/common/app'
import { deed } from '@/common/deed'
import { outletVouchersPage, storeVouchersPage } from './calls'
import type { Voucher } from './records'

/** Gets the member one of a store's or an outlet's free vouchers. Some can be had again and again. */
export function claimFree({ id, value }: Voucher, ofOutlet = false) {
  const held = () => (ofOutlet ? outletVouchersPage : storeVouchersPage)(1, '1', 100)
  return deed({
    name: `claim of ${ofOutlet ? "an outlet's" : "a store's"} voucher ${id}`,
    mark: async () => mapReply(await held(), (cards) => cards.map((card) => card.id)),
    send: () => memberRequest(ofOutlet ? 'chain/get_voucher' : 'member_voucher/voucher_freeex', { tid: id }, unheard),
    async isThere(before) {
      const now = await held()
      return now.ok ? now.datas.some((card) => card.value === value && !before.includes(card.id)) : undefined
    },
    changes: 'cards',
  })
}
