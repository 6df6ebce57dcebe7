/*
 * Requests for the video pages: classes, the feed of a class, one store's video and one piece of
 * news. Each hands its answer to a reader, so pages get records instead of raw fields.
 */
import { guestRequest, memberRequest } from '@/common/app'
import { listOf, textOf } from '@/common/fields'
import { readStorage } from '@/platform/storage'
import { readFeed, readNews, readStoreVideo } from './records'

export const videoClasses = () =>
  guestRequest('video_list/cate_list', {}, { read: listOf('cate_list', (row) => ({ id: textOf(row.id), name: textOf(row.name) })) })

/**
 * Read anew for each request, so a change of the stored id counts from the next call on.
 */
const userid = () => textOf(readStorage('userid'))

/** The first hundred of a class: there are no further pages. */
export const videoFeed = (classId: string) =>
  memberRequest('video_list/index', { id: classId, userid: userid() }, { page: 1, pageSize: 100, read: readFeed })

export const storeVideo = (id: string) => memberRequest('video_demand/index', { id, userid: userid() }, { read: readStoreVideo })

export const videoNews = (id: string) => memberRequest('video_news/index', { id }, { read: readNews })
