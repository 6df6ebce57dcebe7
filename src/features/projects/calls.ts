import { memberRequest } from '@/common/app'
import { fieldsOf, textOf } from '@/common/fields'
import { readBidGroups, readInstalmentInfo, readProjectRecord, readProjectRows, type InstalmentNames, type ProjectDraft } from './records'

/** One action answers all lists of the project area; its `state_type` says which. */
const listAction = 'publish_order/publishorder_list'

export const projectRows = (page: number, state: string) =>
  memberRequest(listAction, { state_type: state }, { page, indicator: false, read: readProjectRows(state) })

export const receivedBids = (page: number) =>
  memberRequest(listAction, { state_type: 2 }, { page, indicator: false, read: readBidGroups })

export const projectBanner = () =>
  memberRequest(listAction, { state_type: 4 }, { visible: false, read: (datas) => textOf(fieldsOf(datas).advpic) })

export const acceptWork = (order_id: string) => memberRequest('publish_order/order_confirmoktask', { order_id })
export const chooseBid = (id: string) => memberRequest('publish_order/myselecttb', { id })

export const loadProject = (id: string) =>
  memberRequest('publish_order/searchfabuinfo', { id }, { indicator: false, read: readProjectRecord })

export const removeAttachment = (id: string, file_name: string) => memberRequest('publish_order/delete_file', { id, file_name })

export const saveProject = (id: string, type: string, draft: ProjectDraft) =>
  memberRequest('publish_order/updatefabuproject', {
    name: draft.name,
    type,
    contacts: draft.contacts,
    phone: draft.phone,
    address: draft.address,
    demand: draft.demand,
    area_id: draft.areaId,
    city_id: draft.cityId,
    area_info: draft.area,
    end_time_date: draft.endDate,
    end_time_hour: draft.endHour,
    id,
  })

export const instalmentInfo = (names: InstalmentNames) =>
  memberRequest('publish_member_orderpayment/publish_orderinfo', { ...names }, { indicator: false, read: readInstalmentInfo })
