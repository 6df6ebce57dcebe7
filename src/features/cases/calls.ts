/*
 * Asks the back end for cases as a guest: one page of the list together with the classes to filter
 * it by, or a single case in full. Each request passes a `read` function that picks the needed
 * fields out of the reply and gives them the names used here.
 */
import { guestRequest } from '@/common/app'
import { fieldsOf, picturesOf, rowsOf, textOf, type Fields } from '@/common/fields'

export type CaseClass = ReturnType<typeof readClass>

const readListed = (row: Fields) => ({
  id: textOf(row.picture_id),
  title: textOf(row.title),
  store: textOf(row.form_mer),
  picture: textOf(row.image),
  text: textOf(row.content),
})

const readClass = (row: Fields) => ({ id: textOf(row.class_id), name: textOf(row.menu_title), picture: textOf(row.image) })

export const casesPage = (page: number, classId: string) =>
  guestRequest('service/picture_list', { class_id: classId }, {
    method: 'GET',
    page,
    // One reply carries both lists, so cases and classes come from the same request.
    read: (datas) => ({ cases: rowsOf(fieldsOf(datas).list).map(readListed), classes: rowsOf(fieldsOf(datas).menu).map(readClass) }),
  })

export const fullCase = (id: string) =>
  guestRequest('default/case_details', { id }, {
    read: (datas) => {
      const { picture_info } = fieldsOf(datas)
      // A reply without `picture_info` gives undefined instead of a record of blanks, so callers
      // must handle that before using any field.
      if (!picture_info) return undefined
      const one = fieldsOf(picture_info)
      return {
        title: textOf(one.title),
        text: textOf(one.content),
        pictures: picturesOf(rowsOf(one.images).map(({ image }) => image)),
        storeId: textOf(one.store_id),
        storeLogo: textOf(one.store_logo),
        storeName: textOf(one.store_name),
        contactId: textOf(one.member_id),
        /** Under this number members comment on it. */
        subjectId: textOf(one.case_id),
        comments: textOf(one.comment_count),
      }
    },
  })
