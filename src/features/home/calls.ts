import { guestRequest } from '@/common/app'
import { listOf, textOf } from '@/common/fields'
import { readBlocks } from '@/features/blocks/records'

export const homeBlocks = () => guestRequest('index', {}, { method: 'GET', silent: true, read: readBlocks })

export interface VideoClass {
  id: string
  name: string
  title: string
  picture: string
}

export const videoClasses = () =>
  guestRequest('video_list/index_class', {}, {
    silent: true,
    read: listOf('list', (row): VideoClass => ({ id: textOf(row.id), name: textOf(row.name), title: textOf(row.title), picture: textOf(row.pic) })),
  })
