import { guestRequest, type FormFields, type Reply } from '@/common/app'
import { readActivities, readActivity, readFlash, readFlashes, readSpike, readSpikes, type CampaignPage, type ListedCampaign } from './records'

/** Campaigns are listed and shown alike; this is what makes the difference. */
export interface CampaignKind {
  list: (page: number, state: string) => Promise<Reply<ListedCampaign[]>>
  /** By which the list is parted, and the one that is open first. */
  tabs: { value: string; text: string }[]
  first: string
  emptyTitle: string
  emptyHint?: string
  /** A page of the goods of one campaign. */
  goods: (page: number, id: string) => Promise<Reply<CampaignPage>>
  /** What is said when the page's address names none. */
  missing: string
}

const ask = <Data>(action: string, fields: FormFields, page: number | undefined, read: (datas: unknown) => Data) =>
  guestRequest(action, fields, { method: 'GET', page, read })

export const spikes: CampaignKind = {
  list: (page, state) => ask('spike/spike_list', { state }, page, readSpikes),
  tabs: [
    { value: 'spiking', text: '最后疯抢' },
    { value: 'unspike', text: '活动预告' },
  ],
  first: 'spiking',
  emptyTitle: '未查询到秒杀活动',
  goods: (page, id) => ask('spike/spike_brands', { brand_id: id }, page, readSpike),
  missing: '数据不存在或错误',
}

export const flashes: CampaignKind = {
  list: (page, state) => ask('flash/flash_list', { state }, page, readFlashes),
  tabs: [
    { value: '', text: '今日上新' },
    { value: 'oldflash', text: '最后疯抢' },
    { value: 'unflash', text: '活动预告' },
  ],
  first: 'oldflash',
  emptyTitle: '未查询到闪购活动',
  goods: (page, id) => ask('flash/flash_detial', { flash_id: id }, page, readFlash),
  missing: '数据不存在或错误',
}

export const activities: CampaignKind = {
  list: (page) => ask('activity/list', {}, page, readActivities),
  tabs: [],
  first: '',
  emptyTitle: '未查询到相关活动',
  emptyHint: '您可以浏览其他页面信息',
  goods: (_, id) => ask('activity/index', { activity_id: id }, undefined, readActivity),
  missing: '活动ID不存在',
}
