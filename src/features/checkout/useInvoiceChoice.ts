import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { useAction } from '@/common/action'
import { asFailure, showMemberError } from '@/common/app'
import { useDraft } from '@/common/draft'
import { modal, toast } from '@/platform/dialogs'
import { addInvoice, deleteInvoice, invoiceContents, memberInvoices, type Invoice } from './calls'

/** What the order's invoice row says, and the invoice that is sent; 0 for none. */
export interface ChosenInvoice {
  id: number
  text: string
}

const noInvoice: ChosenInvoice = { id: 0, text: '不需要发票' }
const chosenInvoice = ({ id, title, code, content }: Invoice): ChosenInvoice => ({
  id,
  text: [title, code, content].filter(Boolean).join(' '),
})

/** Choosing an invoice is a draft until it is confirmed. `invoice` is the one that the order has. */
export function useInvoiceChoice(invoice: Ref<ChosenInvoice | undefined>) {
  const wanted = ref<'no' | 'yes'>('no')
  /** A saved invoice, or 0 for a new one. */
  const savedId = ref(0)
  const invoices = shallowRef<Invoice[]>([])
  /** Nothing until they have loaded; there may be none. */
  const contents = shallowRef<string[]>()
  const { values: draft, open, forget } = useDraft('new invoice', () => ({
    kind: 'person' as 'person' | 'company',
    title: '',
    code: '',
    content: contents.value?.[0] ?? '',
  }))

  const isNew = computed(() => wanted.value === 'yes' && savedId.value === 0)

  async function loadContents(): Promise<void> {
    if (contents.value) return
    const reply = await invoiceContents()
    if (!reply.ok) return showMemberError(reply)
    contents.value = reply.datas
    draft.content ||= reply.datas[0] ?? ''
  }
  async function loadInvoices(): Promise<void> {
    const reply = await memberInvoices()
    if (reply.ok) invoices.value = reply.datas
    else showMemberError(reply)
  }
  watch(wanted, (now) => {
    if (now === 'yes') void Promise.all([loadContents(), loadInvoices()])
    else savedId.value = 0
  })

  /** Begins with what the order has. */
  function begin(): void {
    open()
    savedId.value = invoice.value?.id ?? 0
    wanted.value = savedId.value ? 'yes' : 'no'
  }

  async function keepNew(): Promise<boolean> {
    if (!contents.value) {
      await loadContents()
      // He has to see what he is to choose from.
      return false
    }
    const isCompany = draft.kind === 'company'
    const fault = isCompany && (!draft.title ? '请输入单位或企业名称' : !draft.code ? '请输入纳税人识别号' : '')
    if (fault) {
      toast(fault)
      return false
    }
    const fields = { title: isCompany ? draft.title : '个人', code: isCompany ? draft.code : '', content: draft.content }
    const known = new Set(invoices.value.map(({ id }) => id))
    const reply = await addInvoice(draft.kind, fields)
    if (reply.outcome === 'unknown') {
      // It may have been kept all the same: another one would be there twice.
      await loadInvoices()
      const { title, code, content } = fields
      const kept = invoices.value.find((one) => !known.has(one.id) && one.title === title && one.code === code && one.content === content)
      if (kept) {
        invoice.value = chosenInvoice(kept)
        return true
      }
    }
    if (!reply.ok || reply.datas < 1) {
      if (reply.ok) toast('发票保存失败，请重试')
      else showMemberError(asFailure(reply, reply.outcome, reply.error))
      return false
    }
    const row = { id: reply.datas, ...fields }
    invoices.value = [...invoices.value, row]
    invoice.value = chosenInvoice(row)
    return true
  }

  /** False when something is missing or could not be saved: the choice then stays open. */
  const { run: confirm } = useAction(async (): Promise<boolean> => {
    if (isNew.value) {
      const isKept = await keepNew()
      if (isKept) forget()
      return isKept
    }
    const saved = invoices.value.find(({ id }) => id === savedId.value)
    if (wanted.value === 'no') invoice.value = noInvoice
    else if (saved) invoice.value = chosenInvoice(saved)
    return true
  })

  const { run: remove } = useAction(async (id: number) => {
    if (!(await modal({ title: '提示', text: '确定要删除该发票信息吗？' }))) return
    const reply = await deleteInvoice(id)
    if (!reply.ok) return showMemberError(reply)
    invoices.value = invoices.value.filter((row) => row.id !== id)
    if (savedId.value === id) savedId.value = 0
    if (invoice.value?.id === id) invoice.value = noInvoice
  })

  return { wanted, savedId, isNew, draft, invoices, contents, begin, confirm, remove }
}
