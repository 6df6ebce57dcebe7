import type { Member, Seller, Session } from '../records'
import type { World } from '../world'
import { Refusal } from './controller'

const day = 86_400

function open(world: World, kind: Session['kind'], owner: number) {
  const session = { kind, owner, key: `${kind}-${crypto.randomUUID()}`, refreshToken: crypto.randomUUID(), expired: false }
  world.sessions.set(session.key, session)
  return { key: session.key, refresh_token: session.refreshToken, expire_time: Math.floor(Date.now() / 1000) + day }
}

/** Signs a buyer in. The result is the `datas` of every buyer sign-in. */
export const openBuyerSession = (world: World, member: Member) => ({
  ...open(world, 'buyer', member.id),
  username: member.name,
  userid: member.id,
  user_type: 1,
})

export const openSellerSession = (world: World, seller: Seller) => ({
  ...open(world, 'seller', seller.id),
  seller_name: seller.name,
  store_name: world.stores.find((store) => store.id === seller.storeId)?.name ?? '',
  seller_type: 2,
})

/** A refresh token serves once; the key that it renews stays expired. */
export function renew(world: World, kind: Session['kind'], refreshToken: string | undefined) {
  const session = [...world.sessions.values()].find((one) => one.kind === kind && one.refreshToken === refreshToken)
  if (!session) throw new Refusal({ code: 200, login: '-2', datas: { error: '登录已失效，请重新登录' } })
  session.expired = true
  session.refreshToken = ''
  return { ok: true, ...open(world, kind, session.owner) }
}

/** The owner that a key stands for: none without a key, else the request ends when the key is no longer good. */
export function ownerOf(world: World, kind: Session['kind'], key: string | undefined): number {
  if (!key) throw new Refusal({ code: 200, login: 0, datas: { error: '请登录' } })
  const session = world.sessions.get(key)
  if (session?.kind !== kind) throw new Refusal({ code: 200, login: '-2', datas: { error: '登录已失效，请重新登录' } })
  if (session.expired) throw new Refusal({ code: 200, login: '-1', datas: { error: '登录已过期' } })
  return session.owner
}
