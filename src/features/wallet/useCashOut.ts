import { computed, ref } from 'vue'
import { learn, quiet, type Reply } from '@/common/app'
import { onChangedRecords } from '@/common/changes'
import { useDraft } from '@/common/draft'
import { useToastThenBack } from '@/common/leave'
import { toCents } from '@/common/money'
import { newRow } from '@/common/newRow'
import { useSection } from '@/common/sections'
import { useDeed } from '@/common/useDeed'
import { hasPayPassword } from '@/features/account/calls'
import type { LogRow } from '@/features/money-log/log'
import { toast } from '@/platform/dialogs'
import type { CashOut } from './records'

interface CashOutPlan<Form> {
  /** Whatever it is taken from has a name of its own: "cash-out". */
  name: string
  blank: () => Form
  /** Where the account that gets it can be chosen, paid to another it is another cash-out: what the form says, and a filed one. */
  to?: { account: (form: Form) => string; filed: (id: string) => Promise<Reply<CashOut>> }
  /** Those that have been filed, page by page. */
  log: (page: number) => Promise<Reply<LogRow[]>>
  send: (form: Form & { password: string }) => Promise<Reply>
  /** The page that lists them. */
  list: string
}

/** Whether a filed cash-out goes there. The back end may show stars for a part of the number; stars alone tell nothing. */
export function isPaidTo(account: string, shown: string): boolean | undefined {
  const [start = '', ...parts] = shown.split(/\*+/)
  const end = parts.at(-1)
  if (end === undefined) return shown === account
  return account.startsWith(start) && account.endsWith(end) && (Boolean(start + end) || undefined)
}

/** A form that asks for money to be paid out: never for more than there is, and once. `open` belongs into the page's load. */
export function useCashOut<Form extends { amount: string }>({ name, blank, to, log, send, list }: CashOutPlan<Form>) {
  const draft = useDraft(name, blank)
  // Never kept.
  const password = ref('')
  const leave = useToastThenBack()
  const payPassword = useSection(() => hasPayPassword(quiet))
  onChangedRecords('account', payPassword.load)

  const filed = (form: Form) =>
    newRow(log, async ({ id, amount }) => {
      const difference = toCents(amount) - toCents(form.amount)
      if (Number.isNaN(difference)) return undefined
      if (difference || !to) return !difference
      return learn(to.filed(id), ({ account }) => isPaidTo(to.account(form).trim(), account))
    })

  const { run, busy, label } = useDeed({
    name: (form: Form) => `${name} of ${toCents(form.amount)} cents to ${to?.account(form) ?? ''}`,
    what: '提现申请',
    draft,
    changes: 'money',
    repeats: true,
    mark: (form) => filed(form).mark(),
    send: (sent) => send({ ...sent, password: password.value }),
    isThere: (earlier, form) => filed(form).isThere(earlier),
    list,
    done: () => leave('提现成功'),
  })

  return {
    form: draft.values,
    password,
    isReady: computed(() => Boolean(draft.values.amount && password.value) && !busy.value),
    label,
    /** The member has none to type. */
    lacksPassword: computed(() => payPassword.data === false),
    open(): void {
      draft.open()
      password.value = ''
      void payPassword.restart()
    },
    /** `most` is what there is to take. */
    submit(most: string | undefined): void {
      if (most && toCents(draft.values.amount) > toCents(most)) toast('可用提现金额不足，请重新输入')
      else void run()
    },
  }
}
