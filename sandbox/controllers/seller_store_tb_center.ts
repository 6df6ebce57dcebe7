/*
 * Serves the store's side of bidding: the tabs of demands and bids, the form for a new bid, and
 * reading or changing a bid already placed. `rowsFor` takes the lists from `biddingTabs` and hands
 * them to the row builder that fits. A placed bid is reached through its demand: `ownBid` looks
 * among the bids on the demand for that of the calling store. New and edited bids share the checks
 * in `offerIn` and `termsIn`, while attachments travel apart from the offer.
 */
import type { Attachment, Bid, Demand, Instalment, PaymentTerms } from '../data/demands'
import { pictureAddress } from '../frame/addresses'
import { list, page, refuse, type Call, type Controller, type Fields } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import { yuan } from '../rows/amounts'
import { attachmentRows, dropAttachment } from '../rows/projects/attachments'
import { biddingTabs, finishedParts } from '../rows/projects/biddingTabs'
import { timeText } from '../rows/dates'
import { classPath, stageOf } from '../rows/projects/demands'
import { rowsIn } from '../rows/photos'
import { awards, bidsOn, checkPlace, instalmentsOf, instalmentStates, placeBid, type Offer } from '../rows/projects/projects'
import { areaText } from '../rows/regions'
import type { World } from '../world'

const publisherOf = (world: World, { memberId }: Demand) => rowOf(world.members, memberId)

/**
 * The id is the demand's, in rows of bids too, because later calls find the bid by it.
 */
const head = (demand: Demand) => ({ id: demand.id, status: stageOf(demand).status, name: demand.title })

const demandRow = (world: World, demand: Demand) => ({
  ...head(demand),
  user_name: publisherOf(world, demand).name,
  user_id: demand.memberId,
  areatext: areaText(world, demand.areaId),
  fabu_tpye: classPath(world, demand.classId).map(({ name }) => name).join(' / '),
  fabu_endtime: demand.closesAt,
  fabu_demand: demand.text,
  canyu_nums: bidsOn(world, demand).length,
})

function bidRow(world: World, bid: Bid) {
  const demand = rowOf(world.demands, bid.demandId)
  return {
    ...head(demand),
    is_zb: awards[bid.state],
    total_price: yuan(bid.price),
    day: bid.days,
    tb_time: timeText(bid.at),
    describe: bid.text,
    user_id: demand.memberId,
  }
}

const published = (world: World, demand: Demand) => ({ fabu_name: publisherOf(world, demand).name, fabu_time: timeText(demand.publishedAt) })

/** A part says how its work stands, or whether its buyer can still be evaluated. */
const taskRow = (partsOf: typeof instalmentsOf, more: (one: Instalment) => object) => (world: World, bid: Bid) => {
  const demand = rowOf(world.demands, bid.demandId)
  return {
    ...head(demand),
    ...published(world, demand),
    list: partsOf(world, bid).map((one) => ({
      id: one.id,
      pay_fangshi: one.name,
      total_amount: yuan(one.amount),
      order_sn: one.number,
      pay_sn: one.payNumber,
      ...more(one),
    })),
  }
}

/**
 * The two kinds of row differ in which parts of the bid they list and in the one field added to
 * each part.
 */
const underwayRow = taskRow(instalmentsOf, ({ state }) => ({ statetext: instalmentStates[state].text }))
const finishedRow = taskRow(finishedParts, ({ storeReview }) => ({ is_evaluation: storeReview ? '' : 'checked' }))

/**
 * Chooses the list by `state_type`. '1' gives demands, the other tabs give bids. Whatever is not
 * '1', '2' or '3' falls through to the last tab, where bids still to be reviewed stand before the
 * reviewed ones; `index` has answered '5' before it gets here.
 */
function rowsFor({ world, seller, data }: Call): object[] {
  const { toBid, bids, underway, toReview, reviewed } = biddingTabs(world, seller.storeId)
  if (data.state_type === '1') return toBid.map((demand) => demandRow(world, demand))
  if (data.state_type === '2') return bids.map((bid) => bidRow(world, bid))
  if (data.state_type === '3') return underway.map((bid) => underwayRow(world, bid))
  return [...toReview, ...reviewed].map((bid) => finishedRow(world, bid))
}

const kinds = ['whole', 'deposit', 'instalments'] as const

/**
 * Reads the payment terms from the form. `pay_type` counts from 1, so 2 is 'deposit'; a missing or
 * unknown number finds no entry in `kinds` and is refused.
 */
function termsIn(data: Fields): PaymentTerms {
  const kind = kinds[Number(data.pay_type) - 1] ?? refuse('请选择付款方式')
  // The kind decides which shares are read at all: none for 'whole', one for 'deposit', two or
  // three for 'instalments'. `payselect` matters just for the last, where anything but '3' means
  // two.
  const names = { whole: [], deposit: ['one_bili'], instalments: ['one_bili', 'two_bili', ...(data.payselect === '3' ? ['three_bili'] : [])] }[kind]
  const shares = names.map((name) => Number(data[name]))
  // Rounded to six decimals, since fractions add up inexactly: 0.1 + 0.2 gives
  // 0.30000000000000004, which becomes 0.3. Without this, shares that make 100 on paper could fail
  // the comparison below.
  const sum = Math.round(shares.reduce((one, other) => one + other, 0) * 1e6) / 1e6
  // The range is tested as a negated whole so that NaN, which a missing share becomes, is refused
  // as well; `share < 0 || share > 100` would let it through. Instalments must make up 100, so 30
  // and 70 pass and 30 and 60 do not. A deposit has only to lie in the range.
  if (shares.some((share) => !(share >= 0 && share <= 100)) || (kind === 'instalments' && sum !== 100)) refuse('付款比例不正确')
  return { kind, shares }
}

/**
 * Checks the posted offer and returns it without attachments, because a new bid takes them from
 * the form while an edited bid keeps those it has.
 */
function offerIn({ world, data }: Call): Omit<Offer, 'attachments'> {
  const [days, price] = [Number(data.day), Number(data.bao_price)]
  if (!Number.isInteger(days) || days < 1) refuse('请填写正确的项目周期')
  if (!Number.isInteger(price) || price < 1 || price > 9_999_999) refuse('价格必须是1-9999999之间的整数')
  // The price is posted in whole units and kept in hundredths: 500 is stored as 50000, and
  // `search_mytb` divides by 100 to show it again.
  return { days, price: price * 100, terms: termsIn(data), text: data.desc ?? '', areaId: rowOf(world.regions, data.area_id, '请选择正确的地区').id }
}

const demandOf = ({ world, data }: Call): Demand => rowOf(world.demands, data.id, '需求不存在')
/** The client knows a bid by its demand. */
const ownBid = (call: Call): Bid => bidsOn(call.world, demandOf(call)).find(({ storeId }) => storeId === call.seller.storeId) ?? refuse('投标不存在')

/**
 * `city_id` is the region directly above the area.
 */
const region = (world: World, areaId: number) => ({ area_info: areaText(world, areaId), area_id: areaId, city_id: rowOf(world.regions, areaId).parentId })

const stored = (name: string): Attachment => ({ name, address: `/mo_bile/file/${name}`, isPicture: true })

export default {
  index(call) {
    // '5' asks for a banner instead of a list and has to be caught here, or `rowsFor` would treat
    // it as the last tab.
    if (call.data.state_type === '5') return call.seller && { advpic: pictureAddress('banner', 6) }
    const { rows, more } = page(rowsFor(call), call.data)
    return list({ list: rows }, more)
  },
  search_publish(call) {
    const { world, seller } = call
    const demand = demandOf(call)
    checkPlace(world, demand, seller.storeId)
    return { fabu_name: publisherOf(world, demand).name, name: demand.title, ...region(world, demand.areaId) }
  },
  fileupload: ({ seller, files }) => only((seller && files.file_upload) ?? refuse('没有收到图片'), 'file_name', 'file_path'),
  // Answers 1 or 0, where the other delete actions of sellers refuse an unknown name.
  deletefile: ({ world, seller, data }) => Number(Boolean(seller) && world.files.delete(data.file_name ?? '')),
  mytb_save(call) {
    const attachments = rowsIn(call.data, 'file').map(({ file_name = '' }) => stored(file_name))
    // The arguments are worked out first, so an unknown demand or a faulty offer is refused before
    // `placeBid` runs.
    placeBid(call.world, demandOf(call), call.seller.storeId, { ...offerIn(call), attachments })
  },
  search_mytb(call) {
    const { world } = call
    const demand = demandOf(call)
    const bid = ownBid(call)
    // Turns the stored terms back into the form's fields, the reverse of `termsIn`. A bid with no
    // share or one still reports `payselect` 2, and shares it does not have are sent as ''.
    const { kind, shares } = bid.terms
    // Rate and text describe the demand, whereas `status` in the answer is the state of the bid
    // itself.
    const { status_rate, status: statustxt } = stageOf(demand)
    return {
      fabu_name: publisherOf(world, demand).name,
      name: demand.title,
      status_rate,
      statustxt,
      status: bid.state,
      day: bid.days,
      price: bid.price / 100,
      ...region(world, bid.areaId),
      pay_fangshi: {
        pay_type: kinds.indexOf(kind) + 1,
        payselect: Math.max(2, shares.length),
        one_bili: shares[0] ?? '',
        two_bili: shares[1] ?? '',
        three_bili: shares[2] ?? '',
      },
      desc: bid.text,
      file: attachmentRows(bid),
    }
  },
  // Attaches the file to the bid straight away; `mytb_edit` need not be called for it to stay.
  editupload_file(call) {
    const file = call.files.file_upload ?? refuse('没有收到图片')
    ownBid(call).attachments.push(stored(file.file_name))
    return only(file, 'file_name', 'file_path')
  },
  file_delete: (call) => dropAttachment(ownBid(call), call.data.file_name),
  // Open only while the demand is in the state 'toubiaozhong'. The assignment overwrites the
  // fields of the offer and leaves the bid's attachments alone, as `offerIn` returns none.
  mytb_edit(call) {
    const bid = ownBid(call)
    if (demandOf(call).state !== 'toubiaozhong') refuse('该需求已截止投标')
    Object.assign(bid, offerIn(call))
  },
} satisfies Controller
