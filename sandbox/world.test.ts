// @vitest-environment node
import { expect, test } from 'vitest'
import { goodsRow, shownVariant } from './rows/goods/goods'
import { createWorld } from './world'

/**
 * Shared by the tests below, so none of them may change it.
 */
const world = createWorld()

test('every id that a row names exists', () => {
  // A field is checked only if its name stands here; a new kind of reference needs its own entry.
  const tables = {
    areaId: world.regions,
    storeId: world.stores,
    classId: world.goodsClasses,
    classIds: world.goodsClasses,
    brandId: world.brands,
    commitmentIds: world.commitments,
    outletId: world.outlets,
    outletIds: world.outlets,
    serviceIds: world.services,
    demandId: world.demands,
    bidId: world.bids,
    answersId: world.demandMessages,
    upBy: world.members,
    contactId: world.members,
    memberId: world.members,
    inviterId: world.members,
    shopGoodsId: world.shopGoods,
    goodsId: world.goods,
    goodsIds: world.goods,
    variantId: world.variants,
    giftVariantId: world.variants,
    templateId: world.voucherTemplates,
    offerId: world.redPacketTemplates,
    giftId: world.gifts,
  }
  const ids = new Map(Object.entries(tables).map(([name, rows]) => [name, new Set<unknown>(rows.map((row) => row.id))]))
  const missing: string[] = []
  const check = (value: unknown, path: string, known: Map<string, Set<unknown>>) => {
    if (typeof value !== 'object' || value === null) return
    for (const [name, inner] of Object.entries(value)) {
      const table = known.get(name)
      // Wrapping and flattening lets a single id and a list of ids take the same way. An undefined
      // id passes as "none", but null or 0 is reported unless a row has it.
      if (table) for (const id of [inner].flat()) if (id !== undefined && !table.has(id)) missing.push(`${path}.${name} ${String(id)}`)
      // Goes down into lines and other nested rows. Indexes become part of the path, as in
      // `world.orders.0.lines.1.variantId`. Maps have no entries of this kind, so their contents
      // are not visited.
      check(inner, `${path}.${name}`, known)
    }
  }
  /** Where a name means other rows than usual. */
  const own: Partial<Record<keyof typeof world, Record<string, { id: number }[]>>> = {
    services: { classId: world.serviceClasses },
    demands: { classId: world.tradeClasses },
    videos: { classId: world.videoClasses },
    videoNews: { classId: world.videoClasses },
    articles: { classId: world.articleClasses },
    cases: { classId: world.caseClasses },
    comments: { answersId: world.comments },
  }
  for (const [name, rows] of Object.entries(world)) {
    const tablesHere = Object.entries(own[name as keyof typeof world] ?? {}).map(([field, others]) => [field, new Set(others.map(({ id }) => id))] as const)
    // Later entries of a Map replace earlier ones, so the tables of this list win over the usual
    // ones.
    check(rows, `world.${name}`, new Map<string, Set<unknown>>([...ids, ...tablesHere]))
  }
  expect(missing).toEqual([])
})

test('ids are unique', () => {
  const doubled = Object.entries(world).filter(([, rows]) => {
    // Rows without an id drop out, and anything but an array counts as having none.
    const ids = Array.isArray(rows) ? (rows as { id?: number }[]).flatMap((row) => row.id ?? []) : []
    return new Set(ids).size !== ids.length
  })
  expect(doubled.map(([name]) => name)).toEqual([])
})

test('all goods have a row for the lists, every time the same', () => {
  const rows = (one: typeof world) => one.goods.map((goods) => goodsRow(one, shownVariant(one, goods)))
  expect(rows(world).length).toBeGreaterThan(250)
  // A second world has to give equal rows, which fails if the data or the rows depend on chance or
  // on an earlier call.
  expect(rows(createWorld())).toEqual(rows(world))
})
