/*
 * Supplies voucher and red packet templates, the ones member 1 already holds, and the codes that
 * can be typed in. Held vouchers and codes point to a voucher template by `templateId`, so
 * template ids must stay in step across the lists. Red packets carry their own value and end
 * instead. The rows cover running, ended, used up and restricted cases, with ends counted from the
 * time of the call.
 */
import type { RedPacket, RedPacketTemplate, Voucher, VoucherTemplate } from '../records'
import { goodsClasses } from './goods'
import { day, now } from './random'

/** Printed on a card; whoever types it first gets what it stands for. */
interface CardCode {
  /**
   * Kept as text because twenty digits are more than a number can hold exactly.
   */
  code: string
  templateId?: number
  redPacket?: Pick<RedPacket, 'value' | 'from' | 'endsAt'>
}

/**
 * The name must exist among the goods classes; otherwise reading `id` of undefined throws when the
 * templates are built.
 */
const classNamed = (name: string): number => goodsClasses.find((one) => one.name === name)!.id

export const voucherTemplates = (): VoucherTemplate[] => {
  const endsAt = now() + 45 * day
  const free = { endsAt, points: 0, total: 500, given: 37, each: 1 }
  // Takes over the end, total and count from `free`, but is marked as given by code and has `each`
  // set to 0.
  const coded = { ...free, byCode: true, each: 0 }
  // Fields after a spread replace the shared ones, so their place in the row matters: template 3
  // has `each` 3, and template 9 ended ten days ago. Template 6 has given 40 of 40. The generated
  // rows run from id 18 to 26 for stores 1 to 9, with points from 150 to 550.
  return [
    { id: 1, storeId: 1, value: 2000, from: 20000, ...free },
    { id: 2, storeId: 1, value: 10000, from: 80000, ...free },
    { id: 3, storeId: 2, value: 500, from: 5000, ...free, each: 3 },
    { id: 4, storeId: 2, value: 3000, from: 30000, ...free, points: 300 },
    { id: 5, storeId: 5, value: 1000, from: 9900, ...free },
    { id: 6, storeId: 10, value: 5000, from: 50000, ...free, total: 40, given: 40 },
    { id: 7, storeId: 13, value: 800, from: 8000, ...free },
    { id: 8, storeId: 1, value: 6000, from: 30000, ...coded },
    { id: 9, storeId: 2, value: 1500, from: 12000, ...coded, endsAt: now() - 10 * day },
    { id: 10, storeId: 10, value: 2500, from: 20000, ...coded, classIds: ['庭院灯', '草坪灯'].map(classNamed) },
    { id: 11, storeId: 5, value: 600, from: 0, ...coded, goodsIds: [2, 15] },
    { id: 12, storeId: 2, value: 1000, from: 3900, ...coded, outletId: 1 },
    { id: 13, storeId: 2, value: 500, from: 3000, ...free, outletId: 1 },
    { id: 14, storeId: 2, value: 2000, from: 20000, ...free, outletId: 1 },
    { id: 15, storeId: 1, value: 1000, from: 9900, ...free, points: 100, each: 0 },
    { id: 16, storeId: 5, value: 5000, from: 30000, ...free, points: 480, grade: 3 },
    { id: 17, storeId: 10, value: 2000, from: 15000, ...free, points: 200, total: 60, given: 60 },
    ...Array.from({ length: 9 }, (_, place) => ({ id: 18 + place, storeId: 1 + place, value: 1500 + place * 500, from: 20000, ...free, points: 150 + place * 50, given: 40 * place })),
  ]
}

/** The first is free and stands on the home page. */
export const redPacketTemplates = (): RedPacketTemplate[] => {
  // Shared by all five rows; what follows the spread replaces it, as in packet 4, where 80 of 80
  // are given.
  const usual = { endsAt: now() + 45 * day, total: 300, given: 100, each: 1 }
  return [
    { id: 1, title: '春季造园红包', value: 1500, from: 19900, ...usual, points: 0 },
    { id: 2, title: '老友回馈红包', value: 2000, from: 20000, ...usual, points: 200, each: 0 },
    { id: 3, title: '高级会员红包', value: 8000, from: 50000, ...usual, points: 600, grade: 2 },
    { id: 4, title: '园艺节红包', value: 500, from: 3000, ...usual, points: 50, total: 80, given: 80 },
    { id: 5, title: '大额采购红包', value: 50000, from: 500000, ...usual, points: 9000 },
  ]
}

/**
 * Vouchers 6 and 7 were never used and their template 9 has ended. The twelve generated ones, ids
 * 8 to 19, were used 40 down to 29 days ago, before that template ended.
 */
export const vouchers = (): Voucher[] => [
  { id: 1, memberId: 1, templateId: 1 },
  { id: 2, memberId: 1, templateId: 3 },
  { id: 3, memberId: 1, templateId: 10 },
  { id: 4, memberId: 1, templateId: 11 },
  { id: 5, memberId: 1, templateId: 12 },
  { id: 6, memberId: 1, templateId: 9 },
  { id: 7, memberId: 1, templateId: 9 },
  ...Array.from({ length: 12 }, (_, place) => ({ id: 8 + place, memberId: 1, templateId: 9, usedAt: now() - (40 - place) * day })),
]

/**
 * One packet each of four kinds: open, ended yesterday, limited to goods 4 and 11, and used two
 * days ago.
 */
export const redPackets = (): RedPacket[] => [
  { id: 1, memberId: 1, value: 1000, from: 10000, endsAt: now() + 20 * day },
  { id: 2, memberId: 1, value: 5000, from: 100000, endsAt: now() - day },
  { id: 3, memberId: 1, value: 800, from: 0, endsAt: now() + 30 * day, goodsIds: [4, 11] },
  { id: 4, memberId: 1, value: 500, from: 3000, endsAt: now() + 5 * day, usedAt: now() - 2 * day },
]

/**
 * The first two codes name templates made with `coded`; the third carries its red packet itself.
 */
export const cardCodes = (): CardCode[] => [
  { code: '88660000000000000001', templateId: 8 },
  { code: '88660000000000000002', templateId: 10 },
  { code: '66880000000001', redPacket: { value: 3000, from: 20000, endsAt: now() + 30 * day } },
]
