/*
 * Builds the class tree and the shelves from the catalogue as the module loads, then makes goods
 * and their variants on demand. createGoods takes the hand-written samples first and then fills
 * each shelf, and both ways end in variantsOf. Ids follow from position, so the order of samples,
 * catalogue entries and sizes decides what other data refers to by number.
 */
import { pictureAddress } from '../frame/addresses'
import type { Kind } from '../pictures'
import type { Brand, Commitment, Goods, GoodsClass, GoodsVariant, Specification } from '../records'
import { brandNames, catalogue, sizes, type Leaf, type Size } from './catalogue'
import { colourOf } from './looks'
import { day, dice, now } from './random'
import { samples } from './samples'
import { sellersOf } from './stores'

export const brands: Brand[] = brandNames.map((name, place) => ({ id: place + 1, name, picture: pictureAddress('brand', place + 1) }))

/**
 * The colours hold a #, which would cut a data address short as a fragment, so the drawing is
 * encoded.
 */
const shield = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24"><path fill="#ff0036" d="M12 1l9 4v7c0 5-4 9-9 11-5-2-9-6-9-11V5z"/><path fill="none" stroke="#fff" stroke-width="2.4" d="M7.5 12l3.2 3.2 6-6.4"/></svg>',
)}`
export const commitments: Commitment[] = ['七天退换', '正品保障', '破损包赔', '成活保障'].map((name, place) => ({ id: place + 1, name, picture: shield }))

/** Goods with what their pictures are drawn as. */
export interface DrawnGoods extends Goods {
  kind: Kind
}

/**
 * A leaf class with what createGoods needs to fill it, kept so that the catalogue is walked once.
 */
interface Shelf {
  classId: number
  topName: string
  praise: string[]
  leaf: Leaf
}

const goodsClasses: GoodsClass[] = []
const shelves: Shelf[] = []

/**
 * The id is the new length of the list, so a parent has to be added before its children can name
 * it.
 */
function addClass(parentId: number, name: string, kind: Kind): number {
  const id = goodsClasses.length + 1
  goodsClasses.push({ id, parentId, name, picture: pictureAddress(kind, id) })
  return id
}

// Top classes and groups borrow the picture kind of their first leaf, so a group without leaves
// would throw here. Ids run depth first: top 1, its first group 2, that group's first leaf 3.
for (const { name: topName, praise, groups } of catalogue) {
  const rows = Object.entries(groups)
  const topId = addClass(0, topName, rows[0]![1][0]![1])
  for (const [groupName, leaves] of rows) {
    const groupId = addClass(topId, groupName, leaves[0]![1])
    for (const leaf of leaves) shelves.push({ classId: addClass(groupId, leaf[0], leaf[1]), topName, praise, leaf })
  }
}

export { goodsClasses }

/**
 * Value ids start at 1 for the first specification, 10 for the second and 100 for the third. They
 * stay unique within the goods while the first has at most 9 values and the second at most 90.
 */
const specificationsOf = (size: Size): Specification[] =>
  Object.entries<string[]>(sizes[size]).map(([name, values], place) => ({
    id: place + 1,
    name,
    values: values.map((value, order) => ({ id: 10 ** place + order, name: value })),
  }))

/**
 * The last specification varies fastest: values 1, 2 and 10, 11 give [1,10], [1,11], [2,10],
 * [2,11]. Without specifications one empty row remains, so such goods still get one variant.
 */
const combinations = (specifications: Specification[]): number[][] =>
  specifications.reduce<number[][]>((rows, { values }) => rows.flatMap((row) => values.map(({ id }) => [...row, id])), [[]])

/** Whole yuan from ten yuan on. */
const rounded = (cents: number) => (cents < 1000 ? Math.round(cents / 10) * 10 : Math.round(cents / 100) * 100)

export function describe(name: string, kind: Kind, seed: number): string {
  const pictures = [0, 1].map((more) => `<p><img src="${pictureAddress(kind, seed * 10 + 5 + more, colourOf(name))}" alt="${name}"></p>`)
  return `<h3>${name}</h3><p>现货实拍，下单后 48 小时内发出。大件由专车配送，请提前确认卸货条件。</p>${pictures.join('')}
<p>签收时请当面验货，如有破损请拍照并在 24 小时内联系客服。</p>`
}

/** Every combination of values is a variant; each step up makes it dearer. */
function variantsOf(goods: DrawnGoods, price: number, stock: (place: number) => number): GoodsVariant[] {
  const roll = dice(goods.id)
  return combinations(goods.specifications).map((valueIds, place) => {
    // Taking 10 ** order from the id gives the value's place. A step in the first specification
    // adds 55 percent, in a later one 15: ids [3, 11] add 1.25, so 10000 cents become 22500.
    const steps = valueIds.reduce((sum, id, order) => sum + (id - 10 ** order) * (order ? 0.15 : 0.55), 0)
    const cents = rounded(price * (1 + steps))
    // This searches the values of all specifications together, which works because no two share an
    // id.
    const values = goods.specifications.flatMap((one) => one.values).filter(({ id }) => valueIds.includes(id))
    // The chosen values go before the goods' name, so a colour the buyer picks wins over one in
    // the name.
    const look = colourOf(...values.map(({ name }) => name), goods.name)
    // Ids have room for 99 variants of one goods; a hundredth would run into the ids of the next.
    return {
      id: goods.id * 100 + place + 1,
      goodsId: goods.id,
      valueIds,
      price: cents,
      marketPrice: rounded(cents * 1.25),
      stock: stock(place),
      sold: roll.between(0, 400),
      pictures: [0, 1, 2, 3].map((more) => pictureAddress(goods.kind, goods.id * 10 + ((place + more) % 9), look)),
    }
  })
}

/** What the first store has that isn't on sale. */
const away: Partial<Record<number, Goods['away']>> = { 224: 'stored', 244: 'stored', 232: 'locked', 236: 'waiting' }

export function createGoods(): { goods: DrawnGoods[]; variants: GoodsVariant[] } {
  const goods: DrawnGoods[] = []
  const variants: GoodsVariant[] = []
  for (const { price, stock = 88, ...sample } of samples(now())) {
    // The first class of that name counts, and a sample whose class isn't in the catalogue throws.
    const classId = goodsClasses.find((one) => one.name === sample.className)!.id
    const specifications = specificationsOf(sample.size)
    // What stands above the spread is a default that a sample may replace; what stands below it
    // can't be replaced that way.
    const row: DrawnGoods = {
      id: goods.length + 1,
      classId,
      brandId: 1,
      commitmentIds: [1, 2],
      popularity: 900 - goods.length,
      addedAt: now() - day,
      description: describe(sample.name, sample.kind, goods.length + 1),
      ...sample.goods,
      storeId: sample.storeId,
      name: sample.name,
      jingle: sample.jingle,
      kind: sample.kind,
      specifications,
    }
    goods.push(row)
    variants.push(...variantsOf(row, price * 100, () => stock))
  }

  // Ids from 100 on leave room for samples.
  let id = 100
  // The id is raised before use, so these goods start at 101. Each variety yields two goods with
  // consecutive ids, and sellers take turns by id.
  for (const { classId, topName, praise, leaf } of shelves) {
    const [, kind, price, size, names] = leaf
    const sellers = sellersOf(topName)
    for (const variety of names.split(' ')) {
      for (let copy = 0; copy < 2; copy++) {
        const roll = dice(++id)
        // From the first copy to the second the index moves on by two: with three words of praise,
        // id 101 takes place 2 and id 102 place 1.
        const name = `${variety} ${praise[(id + copy) % praise.length]}`
        const row: DrawnGoods = {
          id,
          storeId: sellers[id % sellers.length]!,
          classId,
          brandId: roll.chance(60) ? roll.pick(brands).id : undefined,
          name,
          jingle: roll.chance(60) ? roll.pick(['满额包邮，量大从优', '现货当天发', '老客户回购款', '支持开专票', '可看实物视频']) : '',
          kind,
          specifications: specificationsOf(size),
          description: describe(name, kind, id),
          commitmentIds: commitments.filter(() => roll.chance(50)).map((one) => one.id),
          popularity: roll.between(10, 800),
          addedAt: now() - roll.between(1, 300) * day,
          away: away[id],
        }
        if (roll.chance(8)) row.offer = { type: 'xianshi', title: '限时折扣', percent: roll.between(7, 9) * 10, endsAt: now() + roll.between(1, 5) * day, atLeast: 0, atMost: 0 }
        if (row.storeId === 2 && roll.chance(40)) row.outletIds = [1, 2]
        goods.push(row)
        // The catalogue's price is in yuan, hence the 100. Stock is rolled anew for each variant,
        // whereas a sample's variants all get the same.
        variants.push(...variantsOf(row, price * 100 * (0.9 + roll.between(0, 4) / 10), () => (roll.chance(4) ? 0 : roll.between(5, 500))))
      }
    }
  }
  return { goods, variants }
}
