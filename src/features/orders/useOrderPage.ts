import { useSide, type Reply } from '@/common/app'
import { useSection, type Section } from '@/common/sections'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'

/** The order that the page's query names, as it is whenever its buyer or seller comes to the page. `leave` is for an unusable id. */
export function useOrderPage<Data>(name: string, ask: (id: string) => Promise<Reply<Data>>, leave: () => void, side = useSide()): Section<Data> {
  const id = usePage().query[name] ?? ''
  const order = useSection(() => ask(id))
  const isUsable = Number(id) > 0

  async function renew(): Promise<void> {
    await order.load()
    if (order.data && order.refusal) toast(order.refusal)
  }
  side.useGate(isUsable ? order.restart : leave, isUsable ? renew : undefined, 'orders')
  return order
}
