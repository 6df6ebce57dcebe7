import { fieldsOf, textOf } from '@/common/fields'

/** A new avatar may have the address of the old one: the time makes the browser ask for it again. */
const fresh = (address: string) => address && `${address}${address.includes('?') ? '&' : '?'}${Date.now()}`

/** What members tell of themselves, and the texts of their micro-shop; nothing when the reply tells of no member. */
export function readProfile(datas: unknown) {
  const { member_info } = fieldsOf(datas)
  if (!member_info) return undefined
  const row = fieldsOf(member_info)
  return {
    id: textOf(row.member_id),
    avatar: fresh(textOf(row.avatar)),
    trueName: textOf(row.true_name),
    sex: sexes.get(textOf(row.member_sex)) ?? '',
    birthday: textOf(row.member_birthday),
    qq: textOf(row.member_qq),
    ww: textOf(row.member_ww),
    shopName: textOf(row.mshop_name),
    shopText: textOf(row.mshop_info),
    shopPicture: textOf(row.mshop_bg_image),
  }
}

export const sexes = new Map([
  ['1', '男'],
  ['2', '女'],
  ['3', '保密'],
])

/** A setting with a form of its own. */
export interface Setting {
  name: 'trueName' | 'sex' | 'qq' | 'ww' | 'shopName' | 'shopText'
  text: string
  /** What the request calls it. */
  field: string
  placeholder: string
  /** Fewest characters, and what is said when there are fewer. */
  least: number
  fault: string
  most?: number
  numeric?: boolean
}

const trueName: Setting = {
  name: 'trueName', text: '真实姓名', field: 'member_truename', placeholder: '请输入真实姓名', least: 1, fault: '请输入真实姓名',
}
const sexSetting: Setting = { name: 'sex', text: '性别', field: 'member_sex', placeholder: '', least: 1, fault: '请选择性别' }

export const ownSettings: Setting[] = [
  trueName,
  sexSetting,
  { name: 'qq', text: 'QQ', field: 'member_qq', placeholder: '请输入常用QQ号', least: 5, fault: '请输入正确的QQ号', numeric: true },
  { name: 'ww', text: '阿里旺旺', field: 'member_ww', placeholder: '请输入常用阿里旺旺', least: 3, fault: '请输入正确的阿里旺旺' },
]

export const shopSettings: Setting[] = [
  trueName,
  { name: 'shopName', text: '小店名称', field: 'mshop_name', placeholder: '请输入小店名称', least: 1, fault: '请输入小店名称' },
  {
    name: 'shopText', text: '小店介绍', field: 'mshop_info', placeholder: '请输入小店介绍,60字内', least: 1, fault: '请输入小店介绍60字内', most: 60,
  },
]
