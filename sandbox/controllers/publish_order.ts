/*
 * Serves the buyer's side of projects: the lists of demands, bids and tasks, the choice of a bid,
 * the acceptance of work and the editing of a demand. Every change starts from the member's own
 * projects or instalments. The field id names a demand in the editing actions but a bid in
 * myselecttb.
 */
import type { Bid, Demand } from '../data/demands'
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { pictureAddress } from '../frame/addresses'
import { yuan } from '../rows/amounts'
import { attachmentRows, dropAttachment } from '../rows/projects/attachments'
import { dateText, timeText } from '../rows/dates'
import { classPath, stageOf } from '../rows/projects/demands'
import { acceptWork, awards, bidsOn, chooseBid, instalmentsOf, instalmentStates, ownInstalment, ownProjects, planText } from '../rows/projects/projects'
import { areaText } from '../rows/regions'
import type { World } from '../world'

const projectRow = (world: World, demand: Demand) => ({
  id: demand.id,
  ...stageOf(demand),
  fabu_name: demand.title,
  servicename: bidsOn(world, demand).map(({ storeId }) => ({ name: rowOf(world.stores, storeId).name })),
  fabu_times: timeText(demand.publishedAt),
  fabu_endtime: timeText(demand.closesAt),
})

const bidRow = (world: World, bid: Bid) => {
  const store = rowOf(world.stores, bid.storeId)
  return {
    id: bid.id,
    store_id: store.id,
    store_logo: store.logo,
    store_name: store.name,
    total_price: yuan(bid.price),
    is_zhongbaio: awards[bid.state],
    pay_fangshi: planText(bid),
    tb_time: timeText(bid.at),
  }
}

/**
 * Shows one bid with all its instalments, under the state of the current one.
 */
function taskRow(world: World, bid: Bid) {
  const parts = instalmentsOf(world, bid)
  // The current part is the first that is neither accepted nor done: of done, unpaid and waiting
  // it is the unpaid one. When all are finished, the last stands in. There must be at least one
  // part, which holds because rowsFor passes on only bids with a matching instalment.
  const current = parts.find(({ state }) => state !== 'accepted' && state !== 'done') ?? parts.at(-1)!
  return {
    order_name: rowOf(world.demands, bid.demandId).title,
    store_name: rowOf(world.stores, bid.storeId).name,
    order_state: instalmentStates[current.state].text,
    list: parts.map((one) => ({
      id: one.id,
      pay_fangshi: one.name,
      total_amount: yuan(one.amount),
      order_sn: one.number,
      pay_sn: one.payNumber,
      state: instalmentStates[one.state].state,
    })),
  }
}

/**
 * The shape of the rows depends on state_type: 1 gives demands, 2 gives demands with their bids,
 * and other numbers give bids with their instalments.
 */
function rowsFor(call: Call): object[] {
  const { world, data } = call
  const projects = ownProjects(call)
  const wanted = Number(data.state_type)
  if (wanted === 1) return projects.map((demand) => projectRow(world, demand))
  // Demands without bids drop out here, so they appear only in the list for 1.
  const bids = projects.map((demand) => ({ demand, bids: bidsOn(world, demand) })).filter((one) => one.bids.length)
  if (wanted === 2) {
    return bids.map((one) => ({ status: stageOf(one.demand).status, tb_name: one.demand.title, list: one.bids.map((bid) => bidRow(world, bid)) }))
  }
  // One matching instalment is enough, so a bid can appear under several states. A state_type that
  // is not a number matches none and gives an empty list.
  return bids
    .flatMap((one) => one.bids)
    .filter((bid) => instalmentsOf(world, bid).some(({ state }) => instalmentStates[state].state === wanted))
    .map((bid) => taskRow(world, bid))
}

const ownProject = (call: Call) => rowOf(ownProjects(call), call.data.id, '项目不存在')

export default {
  publishorder_list(call) {
    // This value asks for a picture instead of rows, so it is answered before rowsFor.
    if (call.data.state_type === '4') return call.member && { advpic: pictureAddress('banner', 4) }
    const { rows, more } = page(rowsFor(call), call.data)
    return list({ list: rows }, more)
  },
  order_confirmoktask(call) {
    acceptWork(call.world, ownInstalment(call, call.data.order_id))
  },
  myselecttb(call) {
    const { world, data } = call
    // The bid is sought only among those on the member's own demands, so an id from elsewhere is
    // refused.
    const own = ownProjects(call).flatMap((demand) => bidsOn(world, demand))
    chooseBid(world, rowOf(own, data.id, '投标不存在'))
  },
  // The closing time is split into a date and, from characters 11 to 15 of timeText, an hour with
  // minutes. updatefabuproject joins the two again.
  searchfabuinfo(call) {
    const { world } = call
    const demand = ownProject(call)
    return {
      name: demand.title,
      type: classPath(world, demand.classId).map(({ name }) => name).join(' / '),
      start_time: timeText(demand.publishedAt),
      contacts: demand.contact,
      phone: demand.phone,
      address: demand.address,
      demand: demand.text,
      area_info: areaText(world, demand.areaId),
      area_id: demand.areaId,
      city_id: rowOf(world.regions, demand.areaId).parentId,
      end_time_date: dateText(demand.closesAt),
      end_time_hour: timeText(demand.closesAt).slice(11, 16),
      file: attachmentRows(demand),
    }
  },
  updatefabuproject(call) {
    const { world, data } = call
    const demand = ownProject(call)
    // Read at the fixed offset of +08:00, so 18:30 means 10:30 UTC, and divided by 1000 because
    // times are kept in seconds. A malformed date or hour gives NaN, which is refused below.
    const closesAt = Date.parse(`${data.end_time_date}T${data.end_time_hour}:00+08:00`) / 1000
    if (!data.name || !data.contacts || !data.demand) refuse('请填写完整的项目信息')
    if (!/^1\d{10}$/.test(data.phone ?? '')) refuse('请输入正确的手机号')
    if (!closesAt) refuse('请选择正确的结束时间')
    // The area is looked up while this object is being built, so an unknown one is refused before
    // any field has changed.
    Object.assign(demand, {
      title: data.name,
      contact: data.contacts,
      phone: data.phone,
      address: data.address ?? '',
      areaId: rowOf(world.regions, data.area_id, '请选择正确的地区').id,
      closesAt,
    })
    // The html belongs to the old text and is dropped only when the text really changes; saving
    // other fields leaves it in place.
    if (data.demand !== demand.text) Object.assign(demand, { text: data.demand, html: undefined })
  },
  delete_file: (call) => dropAttachment(ownProject(call), call.data.file_name),
} satisfies Controller
