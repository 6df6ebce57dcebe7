/*
 * Makes up three reviews for each store that lives from services, with ready texts by role;
 * suppliers get none. Dates count back from the present, while writers, scores and pictures are
 * the same at every start.
 */
import { pictureAddress } from '../frame/addresses'
import type { Kind } from '../pictures'
import type { Review, Store } from '../records'
import { day, dice, now } from './random'

/** What a client says of a store's work, where no goods was bought. */
interface StoreReview extends Pick<Review, 'id' | 'memberId' | 'score' | 'text' | 'at' | 'pictures' | 'isAnonymous'> {
  storeId: number
}

const said: Record<Exclude<Store['role'], 'supplier'>, [text: string, kind: Kind][]> = {
  engineering: [['工期排得很准，说哪天完工就哪天完工。', 'park'], ['现场收拾得干净，邻居没有一句怨言。', 'site'], ['苗木成活率很高，过了一个夏天都好好的。', 'street']],
  design: [['方案改了两轮就定了，很懂我们想要什么。', 'courtyard'], ['图纸画得细，施工队拿到就能干。', 'plan'], ['预算控制得住，没有乱加东西。', 'villa']],
  construction: [['铺装缝隙对得很齐，师傅手艺没话说。', 'site'], ['水池一年了没有漏过。', 'lake'], ['有小问题当天就来修了。', 'courtyard']],
  maintenance: [['草坪比交给他们之前好看多了。', 'turf'], ['每次来都会发照片，放心。', 'villa'], ['喷灌修好以后省了不少水。', 'sprinkler']],
  geomancy: [['讲得明白，不吓唬人。', 'courtyard'], ['大树换了位置，院子一下子亮了。', 'villa'], ['有书面方案，施工时照着做就行。', 'bamboo']],
}

export function storeReviews(stores: Store[]): StoreReview[] {
  const rows = stores.flatMap(({ id: storeId, role }) => {
    // Each store has dice of its own, so a new store leaves the scores and ages of the others
    // alone. The order of the rolls counts too: score, age, picture.
    const roll = dice(storeId * 17)
    // Store 15 gets the members 12, 13 and 14, as 45 % 18 is 9.
    return (role === 'supplier' ? [] : said[role]).map(([text, kind], place) => ({
      storeId,
      memberId: 3 + ((storeId * 3 + place) % 18),
      score: roll.pick([5, 5, 5, 4]),
      text,
      at: now() - (place * 40 + roll.between(5, 40)) * day,
      pictures: roll.chance(60) ? [pictureAddress(kind, storeId + place)] : [],
    }))
  })
  return rows.map((row, place) => ({ id: place + 1, ...row }))
}
