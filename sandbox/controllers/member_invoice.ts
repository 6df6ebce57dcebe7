/*
 * Keeps the invoice titles a member can choose from, with the list of contents offered for them.
 * Each one is stored with its member's id, by which listing and deleting are limited.
 */
import { refuse, type Controller } from '../frame/controller'
import { nextId } from '../frame/lookup'
import { latestFirst } from '../rows/sorting'

const contents = ['明细', '园林材料', '苗木花卉', '办公用品']

export default {
  invoice_content_list: () => ({ invoice_content_list: contents }),
  invoice_list: ({ world, member }) => ({
    invoice_list: latestFirst(world, world.invoices.filter((one) => one.memberId === member.id))
      .map(({ id, title, code, content }) => ({ inv_id: id, inv_title: title, inv_code: code, inv_content: content })),
  }),
  invoice_add({ world, member, data }) {
    const title = data.inv_title ?? ''
    const content = data.inv_content ?? ''
    if (!title || !content) refuse('请填写完整的发票信息')
    // The tax number is required for companies only; for others it is stored if sent, else as an
    // empty string.
    if (data.inv_title_select === 'company' && !data.company_code) refuse('请输入纳税人识别号')
    const invoice = { id: nextId(world.invoices), memberId: member.id, title, code: data.company_code ?? '', content }
    world.invoices.push(invoice)
    return { inv_id: invoice.id }
  },
  invoice_del({ world, member, data }) {
    const place = world.invoices.findIndex((one) => one.memberId === member.id && one.id === Number(data.inv_id))
    // Place 0 is a valid find, so the test must be for a negative number. Another member's invoice
    // gives -1 as well.
    if (place < 0) refuse('发票不存在')
    world.invoices.splice(place, 1)
  },
} satisfies Controller
