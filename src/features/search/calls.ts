import { guestRequest, learn, quiet } from '@/common/app'
import { fieldsOf, textOf } from '@/common/fields'

const quietly = { ...quiet, method: 'GET' } as const

/** The word of the moment: `name` invites to search, `value` is what is then searched for. Both may be empty. */
export async function hotWord(): Promise<{ name: string; value: string }> {
  const { datas } = await guestRequest('index/search_hot_info', {}, quietly)
  const { name, value } = fieldsOf(fieldsOf(datas).hot_info)
  return { name: textOf(name), value: textOf(value) }
}

export async function hotWords(): Promise<string[]> {
  const { datas } = await guestRequest('index/search_key_list', {}, quietly)
  return textsOf(fieldsOf(datas).list)
}

/** Nothing after a refusal: what was suggested before may stay. */
export const suggestions = (term: string) => learn(guestRequest('goods/auto_complete', { term }, quietly), (datas) => textsOf(fieldsOf(datas).list))

const textsOf = (list: unknown): string[] => Object.values(fieldsOf(list)).map(textOf).filter(Boolean)
