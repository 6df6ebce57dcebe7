import { pictureAddress } from '../frame/addresses'
import { inviters } from './promoters'
import type { Address, BoundAccount, Invoice, Member, Seller, SenderAddress, Store } from '../records'

const password = 'garden123'

/** Who may sign in; the ids 1 and 2 own addresses, vouchers and orders. */
export const buyers = [
  { id: 1, name: '园艺小张', phone: '13800000001', password, payPassword: '123456' },
  { id: 2, name: '庭院李姐', phone: '13800000002', password, payPassword: '' },
]

const reviewers = ['老王爱种花', '阳台党小陈', '半亩花田', '南山居士', '春风十里', '小院日记', '设计师阿木', '工地老赵', '绿手指', '木子', '听雨轩', '桃花源记', '多肉控', '三分地', '苏州阿姨', '青石巷', '向日葵', '采菊东篱']

/** Names that tell whose face they go with. */
const faceOf = (name: string) => (/姐|阿姨/.test(name) ? 'woman' : /小张|老王|老赵|居士/.test(name) ? 'man' : '')

export const member = (id: number, name: string): Member => ({
  id,
  name,
  phone: `139${String(id).padStart(8, '0')}`,
  password,
  avatar: pictureAddress('avatar', id, faceOf(name)),
  payPassword: '',
  inviterId: inviters.get(id),
})

/** Buyers, people who wrote reviews, and the contacts of the stores. */
export const members = (stores: Store[]): Member[] => [
  ...buyers.map((buyer) => ({ ...member(buyer.id, buyer.name), ...buyer })),
  ...reviewers.map((name, place) => member(place + 3, name)),
  ...stores.map((store) => member(store.contactId, `${store.name}客服`)),
]

/** The people whom the client's sandbox providers offer as bound. */
export const boundAccounts = (): BoundAccount[] => [
  { provider: 'qq', id: 'sandbox-qq-bound', memberId: 1 },
  { provider: 'weixin', id: 'sandbox-union-weixin-bound', memberId: 1 },
  { provider: 'weibo', id: 'sandbox-sinaweibo-bound', memberId: 1 },
]

/** Every store's account bears its name, and belongs to whom answers its chats. */
export const sellers = (stores: Store[]): Seller[] => stores.map(({ id, name, contactId }) => ({ id, name, memberId: contactId, storeId: id }))

export const addresses = (): Address[] => [
  { id: 1, memberId: 1, name: '张园', phone: '13800000001', areaId: 330106, address: '西溪花园9幢101室', isDefault: true },
  { id: 2, memberId: 1, name: '张园', phone: '13800000001', areaId: 310115, address: '世纪大道1500号东方大厦12楼', isDefault: false },
  { id: 4, memberId: 1, name: '扎西', phone: '13800000001', areaId: 540102, address: '北京中路59号', isDefault: false },
  { id: 3, memberId: 2, name: '李梅', phone: '13800000002', areaId: 441900, address: '南城街道鸿福路200号', isDefault: true },
]

/** Every store sends from its own address; the first one has some more. */
export const senderAddresses = (stores: Store[]): SenderAddress[] => [
  ...stores.map(({ id, name, areaId, address }) => ({ id, storeId: id, name, phone: `1370000${String(id).padStart(4, '0')}`, areaId, address, isDefault: true })),
  ...Array.from({ length: 12 }, (_, place) => ({
    id: stores.length + place + 1,
    storeId: 1,
    name: `${place + 1}号苗圃`,
    phone: `1370001${String(place + 1).padStart(4, '0')}`,
    areaId: place % 2 ? 330109 : 330106,
    address: `苗木基地${place + 1}区`,
    isDefault: false,
  })),
]

export const invoices = (): Invoice[] => [
  { id: 1, memberId: 1, title: '个人', code: '', content: '明细' },
  { id: 2, memberId: 1, title: '杭州小院园艺有限公司', code: '91330106MA2SANDBOX', content: '园林材料' },
]
