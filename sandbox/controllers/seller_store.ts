/*
 * Gives a seller the store's settings for editing and writes them back. `storeinfo` sends the
 * present values together with the services and tags to choose from, and `store_edit` overwrites
 * them on the store's own record. Photos go up one at a time through `keepPhoto`, and the form
 * then names them in its rows. Deleting a certificate or team photo takes effect at once, without
 * waiting for the form to be saved.
 */
import { skillTags } from '../data/services'
import { servicesFor } from '../data/stores'
import { refuse, type Call, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import type { CaptionedPhoto } from '../records'
import { keepPhoto, photosIn, rowsIn } from '../rows/photos'
import { productClasses } from '../rows/productClasses'

const own = ({ world, seller }: Call) => rowOf(world.stores, seller.storeId)

const photoRow = ({ name, url, path, caption }: CaptionedPhoto) => ({ file_name: name, file_url: url, file_path: path, file_desc: caption })

/**
 * Empty pieces go before the conversion, since `Number('')` is 0 and would pass for an id: '3,,7'
 * gives 3 and 7, and a missing field gives an empty list.
 */
const idsIn = (text = '') => text.split(',').filter(Boolean).map(Number)

/**
 * Makes the delete action for one of the two photo lists. A photo may be known to `world.files`,
 * to the store's list or to both, and the call is refused when neither has it. The first test
 * already deletes the file as it asks; the list is then filtered in either case.
 */
const remove = (list: 'certificates' | 'team') => (call: Call) => {
  const store = own(call)
  const { image_name: name = '' } = call.data
  if (!call.world.files.delete(name) && !store[list].some((photo) => photo.name === name)) refuse('图片不存在')
  store[list] = store[list].filter((photo) => photo.name !== name)
  return 1
}

export default {
  storeinfo(call) {
    const store = own(call)
    // Lists every choice, not just the chosen ones, and marks the chosen with 'checked'.
    const options = (all: readonly { id: number; name: string }[], chosen: number[]) =>
      all.map(({ id, name }) => ({ id: String(id), name, checked: chosen.includes(id) ? 'checked' : '' }))
    return {
      store_info: {
        slide_list: store.slides.map(({ name, url, href }) => ({ file_name: name, file_url: url, href })),
        store_name: store.name,
        store_jieshao: store.description,
        service_list: options(servicesFor(store.role), store.serviceIds),
        tag_list: options(skillTags, store.tagIds),
        store_qq: store.qq,
        store_ww: store.ww,
        store_phone: store.phone,
        store_keywords: store.keywords,
        store_description: store.searchText,
        store_avatar: store.logo,
        zizhi_list: store.certificates.map(photoRow),
        tuandui_list: store.team.map(photoRow),
        product_list: productClasses(call.world),
      },
    }
  },
  store_edit(call) {
    const { data, files } = call
    const store = own(call)
    const name = data.store_name?.trim()
    // Tested before anything is written, so a refused form changes nothing.
    if (!name) refuse('店铺名称不能为空')
    // A text field, service list or tag list that is not sent is saved as empty, so the client has
    // to post the whole form. The logo and the product classes are the exceptions and keep their
    // old value when absent. An empty `store_class_name` still counts as sent and clears the
    // classes, while 'a||b' gives a and b.
    Object.assign(store, {
      name,
      description: data.store_jieshao ?? '',
      qq: data.store_qq ?? '',
      ww: data.store_ww ?? '',
      phone: data.store_phone ?? '',
      keywords: data.store_keywords ?? '',
      searchText: data.store_description ?? '',
      serviceIds: idsIn(data.service),
      tagIds: idsIn(data.tag),
      slides: rowsIn(data, 'slide_list').map(({ file_name = '', file_url = '', href = '' }) => ({ name: file_name, url: file_url, href })),
      certificates: photosIn(data, 'zizhi_list'),
      team: photosIn(data, 'tuandui_list'),
      ...(files.store_avatar && { logo: files.store_avatar.file_url }),
      ...(data.store_class_name !== undefined && { productClasses: data.store_class_name.split('|').filter(Boolean) }),
    })
    return 1
  },
  search_productinfo: ({ world, data }) => ({ list: productClasses(world, Number(data.id)) }),
  silde_image_upload: (call) => only(keepPhoto(call), 'file_name', 'file_url'),
  gczizhi_upload: keepPhoto,
  tuandui_upload: keepPhoto,
  zizhi_delete: remove('certificates'),
  tuandui_delete: remove('team'),
} satisfies Controller
