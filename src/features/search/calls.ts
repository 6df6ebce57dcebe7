import { actionPath, zebopt } from '@/common/app'
import { fieldsOf, textOf } from '@/common/fields'

/** The word of the moment: `name` invites to search, `value` is what is then searched for. Both may be empty. */
export async function hotWord(): Promise<{ name: string; value: string }> {
  const { datas } = await zebopt({ url: actionPath('index/search_hot_info'), visible: false })
  const { name, value } = fieldsOf(fieldsOf(datas).hot_info)
  return { name: textOf(name), value: textOf(value) }
}

export async function hotWords(): Promise<string[]> {
  const { datas } = await zebopt({ url: actionPath('index/search_key_list'), visible: false })
  return textsOf(fieldsOf(datas).list)
}

/** Nothing after a refusal: what was suggested before may stay. */
export async function suggestions(term: string): Promise<string[] | undefined> {
  const reply = await zebopt({ url: actionPath('goods/auto_complete'), data: { term }, visible: false })
  return reply.ok ? textsOf(fieldsOf(reply.datas).list) : undefined
}

const textsOf = (list: unknown): string[] => Object.values(fieldsOf(list)).map(textOf).filter(Boolean)
