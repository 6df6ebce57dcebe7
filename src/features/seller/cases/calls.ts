/*
 * Loads the classes and tags for a new case, deletes its photos by name and publishes the finished
 * draft. The draft keeps its cover as a photo's name, and only `publishCase` turns that into a
 * mark on each photo.
 */
import { sellerRequest, unheard } from '@/common/app'
import { fieldsOf, rowsOf, textOf } from '@/common/fields'
import { listFields, photoFields, type Photo } from '../photos/photos'

interface CaseDraft {
  classIds: string[]
  title: string
  summary: string
  photos: Photo[]
  /** The name of the picture that stands for the case. */
  cover: string
  tagIds: string[]
}
/**
 * A function, so that each draft gets arrays of its own.
 */
export const blankCase = (): CaseDraft => ({ classIds: [], title: '', summary: '', photos: [], cover: '', tagIds: [] })

const readChoices = (list: unknown, id: string, name: string) => rowsOf(list).map((row) => ({ id: textOf(row[id]), name: textOf(row[name]) }))

/** What a new case can be said to be. */
export const caseChoices = () =>
  sellerRequest('seller_picture/add_picture', {}, {
    read(datas) {
      const { class_list, tag_list } = fieldsOf(datas)
      return { classes: readChoices(class_list, 'class_id', 'menu_title'), tags: readChoices(tag_list, 'tid', 'title') }
    },
  })

export const removeCasePhoto = (name: string) => sellerRequest('seller_picture/image_delete', { image_name: name }, { indicator: true })

/**
 * With photos `a.jpg` and `b.jpg` and the cover `b.jpg`, `is_default` is 0 and 1; a cover that
 * matches no photo leaves them all at 0. Only the first of `classIds` is sent, or 0 when there is
 * none.
 */
export const publishCase = ({ classIds, title, summary, photos, cover, tagIds }: CaseDraft) =>
  sellerRequest(
    'seller_picture/picture_save',
    {
      title,
      desc: summary,
      ...listFields('file', photos.map((photo) => ({ ...photoFields(photo), is_default: Number(photo.name === cover) }))),
      'tag[]': tagIds.length ? tagIds : undefined,
      class_id: classIds[0] ?? 0,
    },
    unheard,
  )
