import { guestRequest } from '@/common/app'
import { fieldsOf, textOf } from '@/common/fields'
import { readBlocks } from './records'

/** A page that the editors have composed; one without a title doesn't exist. */
export const topicPage = (id: string) =>
  guestRequest('index/special', { special_id: id }, {
    method: 'GET',
    read: (datas) => ({
      title: textOf(fieldsOf(datas).special_desc),
      // Cases stand on the home page alone.
      blocks: readBlocks(fieldsOf(datas).list).filter(({ kind }) => kind !== 'hot_picture_list'),
    }),
  })
