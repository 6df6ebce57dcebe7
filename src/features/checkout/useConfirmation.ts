import { ref, shallowRef } from 'vue'
import { buyerSession, type Reply } from '@/common/app'
import { countChanges } from '@/common/changes'
import { useLatest } from '@/common/latest'
import { useToastThenBack } from '@/common/leave'
import { takeAdded } from '@/features/addresses/added'
import type { Address } from '@/features/addresses/records'
import { modal } from '@/platform/dialogs'
import { goBack, pushPage, usePage } from '@/platform/pages'

interface Plan<Confirmed> {
  /** Confirms the purchase for an address; without one for that which the back end prefers. */
  ask: (addressId: string) => Promise<Reply<Confirmed>>
  /** Where the buyer's choice is kept over a reload. */
  kept: { addressId: string }
  accepted?: (record: Confirmed) => void
  needsAddress?: () => boolean
  /** What has been sent is confirmed no more. */
  isSent: () => boolean
}

/** So long an answer counts for who orders, if nothing has changed since. */
const lastingFor = 30_000

/**
 * What a purchase comes to, and the address that it goes to. Only the latest confirmation counts: `state` is 'confirmed'
 * when that is what the page shows, and only then anything may be ordered.
 */
export function useConfirmation<Confirmed extends { address?: Address }>({ ask, kept, accepted, needsAddress = () => true, isSent }: Plan<Confirmed>) {
  const page = usePage()
  const latest = useLatest()
  const leave = useToastThenBack()
  const record = shallowRef<Confirmed>()
  const address = shallowRef<Address>()
  const state = ref<'confirming' | 'confirmed' | 'failed'>('confirming')
  /** When the present answer was asked for, and how much had changed by then. */
  let asked = { at: 0, changes: 0 }

  async function confirm(): Promise<void> {
    if (isSent()) return
    state.value = 'confirming'
    asked = { at: Date.now(), changes: countChanges() }
    const reply = await latest(ask(address.value?.id ?? kept.addressId))
    if (!reply || isSent()) return
    // What can't be bought so leaves the page as it is until it closes.
    if (reply.outcome === 'refused' && !buyerSession.sentToLogin(reply) && page.shown.value) return leave(reply.error)
    state.value = reply.ok ? 'confirmed' : 'failed'
    if (!reply.ok) return void buyerSession.sentToLogin(reply)
    record.value = reply.datas
    address.value = reply.datas.address
    accepted?.(reply.datas)
    if (page.shown.value && needsAddress() && !address.value) void askForAddress()
  }

  function choose(chosen: Address): Promise<void> {
    address.value = chosen
    kept.addressId = chosen.id
    return confirm()
  }

  async function askForAddress(): Promise<void> {
    if (await modal({ title: '提示', text: '请先添加收货地址~' })) addAddress()
    else if (page.shown.value) goBack()
  }

  const addAddress = () => void pushPage('/pages/my/addressadd')

  /** An address that the buyer has added meanwhile is the one that is wanted. */
  async function comeBack(): Promise<void> {
    if (isSent()) return
    state.value = 'confirming'
    const found = await latest(takeAdded(page.path).then((added) => ({ added })))
    if (found) await (found.added ? choose(found.added) : confirm())
  }

  const isFresh = () => Date.now() - asked.at < lastingFor && countChanges() === asked.changes

  return { record, address, state, isFresh, confirm, choose, addAddress, comeBack }
}
