/*
 * Lists the video classes and, for one class, a mixed page of shop videos and news. Both kinds
 * become rows of one list, told apart by `identity`, and the page is cut only after they are
 * merged.
 */
import { page, type Controller } from '../frame/controller'
import { pictureAddress } from '../frame/addresses'
import { only, rowOf } from '../frame/lookup'
import { dateText } from '../rows/dates'
import { recommended, videoStore } from '../rows/videos'

export default {
  index_class: ({ world }) => ({ list: world.videoClasses.map(({ id, name, title, picture }) => ({ id, name, title, pic: picture })) }),
  cate_list: ({ world }) => ({ cate_list: world.videoClasses.map(({ id, name }) => ({ id, name })) }),
  index({ world, data, visitor }) {
    const classId = Number(data.id)
    const demands = world.videos
      .filter((video) => video.classId === classId)
      .map((video) => {
        const store = rowOf(world.stores, video.storeId)
        return {
          identity: 'demand',
          video_id: video.id,
          ...videoStore(world, store, visitor),
          promote_video: video.address,
          recommend_goods: recommended(world, store, video.variantId, 'price').map((goods) => only(goods, 'id', 'image_url', 'name', 'price')),
        }
      })
    const news = world.videoNews
      .filter((one) => one.classId === classId)
      .map((one) => ({
        identity: 'news',
        video_id: one.id,
        new_title: one.title,
        new_time: dateText(one.at),
        new_pic: one.picture,
        new_count: one.views,
      }))
    // The first shop video leads, then come all the news, then the other videos: three videos and
    // two news items give video, news, news, video, video. With no videos the news simply starts
    // the list.
    const { rows } = page([...demands.slice(0, 1), ...news, ...demands.slice(1)], data)
    // Two banners per class, with numbers that don't overlap between classes: class 2 gets 7 and
    // 8, class 3 gets 10 and 11.
    const focus_list = [1, 2].map((place) => ({ adv_id: place, adv_image_url: pictureAddress('banner', classId * 3 + place) }))
    return { lists: rows, focus_list }
  },
} satisfies Controller
