/*
 * Fetches as a guest the blocks of the index and the classes of videos, turning each reply into
 * records on arrival.
 */
import { guestRequest } from '@/common/app'
import { listOf, textOf, type Fields } from '@/common/fields'
import { readBlocks } from '@/features/blocks/records'

export const homeBlocks = () => guestRequest('index', {}, { method: 'GET', silent: true, read: readBlocks })

/**
 * Taken from the reader, so a field added there is in the type too.
 */
export type VideoClass = ReturnType<typeof readVideoClass>
const readVideoClass = (row: Fields) => ({ id: textOf(row.id), name: textOf(row.name), title: textOf(row.title), picture: textOf(row.pic) })

export const videoClasses = () =>
  guestRequest('video_list/index_class', {}, {
    silent: true,
    read: listOf('list', readVideoClass),
  })
