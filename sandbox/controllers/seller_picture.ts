/*
 * Lets a seller publish a case. `add_picture` gives the classes and tags to choose from,
 * `image_upload` takes the photos one by one, and `picture_save` turns the posted form, whose
 * `file` rows name those photos, into a new case.
 */
import { now } from '../data/random'
import { skillTags } from '../data/services'
import { refuse, type Controller } from '../frame/controller'
import { nextId } from '../frame/lookup'
import { keepPhoto, photosIn, rowsIn } from '../rows/photos'

/** Cases, as stores publish them. */
export default {
  add_picture: ({ world, seller }) => ({
    class_list: seller && world.caseClasses.map(({ id, name }) => ({ class_id: String(id), menu_title: name })),
    tag_list: skillTags.map(({ id, name }) => ({ tid: String(id), title: name })),
  }),
  image_upload: keepPhoto,
  image_delete: ({ world, seller, data }) => (seller && world.files.delete(data.image_name ?? '') ? 1 : refuse('图片不存在')),
  picture_save({ world, seller, data }) {
    const title = data.title?.trim() ?? ''
    const classId = Number(data.class_id)
    const cover = rowsIn(data, 'file').findIndex(({ is_default }) => is_default === '1')
    const photos = photosIn(data, 'file')
    if (!world.caseClasses.some(({ id }) => id === classId)) refuse('请选择发布分类')
    if (!title) refuse('请填写案例标题')
    if (!photos.length) refuse('请上传案例图片')
    // Puts the photo marked as default first, because the case lists show `pictures[0]`. With
    // `cover` 2, photos a, b, c become c, a, b; 0 is already first and -1 means none was marked.
    // It must happen before `pictures` and `captions` are drawn from the same array, which keeps
    // the two in step.
    if (cover > 0) photos.unshift(...photos.splice(cover, 1))
    // Added at the front, so the newest case leads wherever the array is read in order.
    world.cases.unshift({
      id: nextId(world.cases),
      subjectId: Math.max(...world.cases.map(({ subjectId }) => subjectId)) + 1,
      classId,
      storeId: seller.storeId,
      title,
      text: data.desc ?? '',
      pictures: photos.map(({ url }) => url),
      captions: photos.map(({ caption }) => caption),
      tagIds: (data['tag[]'] ?? '').split(',').filter(Boolean).map(Number),
      views: 0,
      at: now(),
    })
    return 1
  },
} satisfies Controller
