import type { Member, Seller, Store } from '../world'

export const members: Member[] = [
  { id: 1, name: '园艺小张', phone: '13800000001', password: 'garden123' },
  { id: 2, name: '庭院李姐', phone: '13800000002', password: 'garden123' },
]

export const sellers: Seller[] = [{ id: 1, name: '青禾苗圃', password: 'garden123', storeId: 1 }]

export const stores: Store[] = [{ id: 1, name: '青禾苗圃' }]
