import { memberRequest, quietList, unheard } from '@/common/app'
import { deed } from '@/common/deed'
import { outletVouchersPage, storeVouchersPage } from './calls'
import { newCard } from './newCard'
import type { Voucher } from './records'

/** Gets the member one of a store's or an outlet's free vouchers. Some can be had again and again. */
export const claimFree = (voucher: Voucher, ofOutlet = false) =>
  deed({
    name: `claim of ${ofOutlet ? "an outlet's" : "a store's"} voucher ${voucher.id}`,
    send: () => memberRequest(ofOutlet ? 'chain/get_voucher' : 'member_voucher/voucher_freeex', { tid: voucher.id }, unheard),
    ...newCard((page) => (ofOutlet ? outletVouchersPage : storeVouchersPage)(page, '1', quietList), voucher),
    changes: 'cards',
  })
