import { pictureAddress } from '../frame/addresses'
import { day, now } from './random'

/** What members tell of themselves, beside what they sign in with. */
export interface Profile {
  memberId: number
  trueName: string
  /** 1 man, 2 woman, 3 not told. */
  sex: string
  birthday: string
  qq: string
  ww: string
  shopName: string
  shopText: string
  shopPicture: string
  /** How far the check of the identity card has come. */
  identity: 'none' | 'waiting' | 'verified'
}

export const profile = (memberId: number): Profile => ({
  memberId,
  trueName: '',
  sex: '3',
  birthday: '',
  qq: '',
  ww: '',
  shopName: '',
  shopText: '',
  shopPicture: '',
  identity: 'none',
})

export const profiles = (): Profile[] => [
  {
    ...profile(1),
    trueName: '张园',
    sex: '1',
    birthday: '1990-05-12',
    qq: '10001000',
    ww: '园艺小张',
    shopName: '小张的园艺铺子',
    shopText: '苗木、石材、灯具，做院子的都来看看',
    shopPicture: pictureAddress('courtyard', 3),
  },
  profile(2),
]

export interface FavouriteStore {
  memberId: number
  storeId: number
}

export const favouriteStores = (): FavouriteStore[] => [1, 2, 5, 10].map((storeId) => ({ memberId: 1, storeId }))

/** A goods that a member has looked at, by its variant. */
export interface Glance {
  memberId: number
  variantId: number
  at: number
}

/** Enough for a second page. */
export const glances = (): Glance[] =>
  Array.from({ length: 14 }, (_, place) => ({ memberId: 1, variantId: (place + 1) * 100 + 1, at: now() - place * (day / 3) - 600 }))

/** What a member has proved by SMS code or password, until it has served. */
export interface Proof {
  memberId: number
  /** What for: "修改密码" … */
  purpose: string
  phone: string
  isGood: boolean
}
