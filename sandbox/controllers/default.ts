/*
 * Serves the public pages about projects and stores: cases, the trees of service and trade
 * classes, the market of demands and a store's front. The trade classes are asked for level by
 * level, each answer giving the ids for the next call, and the chosen ids finally narrow the list
 * of demands.
 */
import { pictureAddress } from '../frame/addresses'
import { list, page, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { classesBelow, classPath, marketRow, publicDemands } from '../rows/projects/demands'
import { frontHome } from '../rows/projects/providers'

export default {
  case_details({ world, data }) {
    // Comments belong to the case's `subjectId`, not to its own `id`; that is why `case_id` and
    // the comment count use it.
    const one = rowOf(world.cases, data.id, '案例不存在')
    const store = rowOf(world.stores, one.storeId)
    return {
      picture_info: {
        title: one.title,
        images: one.pictures.map((image) => ({ image })),
        store_id: store.id,
        store_logo: store.logo,
        store_name: store.name,
        member_id: store.contactId,
        content: one.text,
        case_id: one.subjectId,
        comment_count: world.comments.filter(({ about, aboutId }) => about === 'picture' && aboutId === one.subjectId).length,
      },
    }
  },
  servicebigclass: ({ world }) => ({
    list: world.serviceClasses.map(({ id, name, colour, picture }) => ({ cate_id: id, cate_name: name, i_color: colour, pic: picture })),
  }),
  servicecenterlist: () => ({ advpic: pictureAddress('banner', 5) }),
  // The answer is the bare array, without the `list` around it that the trade classes have.
  smallclass: ({ world, data }) =>
    world.services.filter((one) => one.classId === Number(data.id)).map(({ id, name, picture }) => ({ id, name, pic: picture })),
  tradebigclass: ({ world }) => ({
    list: classesBelow(world, 0).map(({ id, name, picture }) => ({ cate_id: id, cate_name: name, pic: picture })),
  }),
  // The second and third levels differ only in what they read and write: here `cate_id` gives
  // `id`, below `id` gives `subid`. `tradesdemandlist` takes all three names.
  tradesmallclass: ({ world, data }) => ({ list: classesBelow(world, Number(data.cate_id)).map(({ id, name }) => ({ id, name })) }),
  tradesthreeclass: ({ world, data }) => ({ list: classesBelow(world, Number(data.id)).map(({ id, name }) => ({ subid: id, name })) }),
  tradesdemandlist({ world, data }) {
    // The narrowest class given wins. Missing fields become NaN and empty ones 0, and `find` skips
    // both: with an empty `subid`, `id` 12 and `cate_id` 3, it is 12. With none of them, all
    // public demands are listed.
    const wanted = [data.subid, data.id, data.cate_id].map(Number).find(Boolean)
    // Looking along the whole class path lets a wide class also find the demands filed in the
    // classes below it.
    const found = publicDemands(world).filter(({ classId }) => !wanted || classPath(world, classId).some(({ id }) => id === wanted))
    const { rows, more } = page(found, data)
    return list({ order_list: rows.map((demand) => marketRow(world, demand)) }, more)
  },
  tradeinfo: ({ world }) => ({ list: world.stores.slice(0, 8).map((store) => ({ storename: store.name })) }),
  store_slide({ world, data }) {
    const store = rowOf(world.stores, data.id, '店铺不存在')
    // Slides without a picture vanish, since `flatMap` flattens the empty array to nothing. Menu
    // ids count from 1 in the order written.
    return {
      slide_list: { slide_list: store.slides.flatMap(({ url }) => url || []), store_phone: store.phone },
      menu_list: ['首页', '产品', '口碑', '案例', '信用', '资讯'].map((name, place) => ({ id: String(place + 1), name })),
    }
  },
  store_index: ({ world, data }) => frontHome(world, rowOf(world.stores, data.id, '店铺不存在')),
} satisfies Controller
