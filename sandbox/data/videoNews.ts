/*
 * Gives two ready articles for the video channel, the newer first, each a run of blocks to be
 * shown in order. Ages are counted from the moment of the call, so the first is two days old
 * whenever it is asked for. The variant ids lean on the order of the entries in samples.ts.
 */
import { pictureAddress, videoAddress } from '../frame/addresses'
import { day, now } from './random'

/** An article of the video channel, made of texts, videos and pictures. */
interface VideoNews {
  id: number
  classId: number
  title: string
  picture: string
  views: number
  at: number
  /**
   * `value` is the words themselves for a text, and an address for a video or an image.
   */
  blocks: { type: 'text' | 'video' | 'image'; value: string }[]
  variantIds: number[]
}

export const videoNews = (): VideoNews[] => [
  {
    id: 1,
    classId: 2,
    title: '一棵桂花树从起苗到上车的十二个小时',
    picture: pictureAddress('video', 3),
    views: 3260,
    at: now() - 2 * day,
    blocks: [
      { type: 'text', value: '凌晨四点，萧山的苗圃里已经亮起了灯。起苗师傅先用草绳绕树干，再沿着土球边线下锹。' },
      { type: 'video', value: videoAddress('osmanthus.mp4') },
      { type: 'text', value: '土球直径按胸径的 8 倍留足（胸径 > 15 厘米的留 10 倍），裹布、打腰箍、吊装，一步都不能急。' },
      { type: 'image', value: pictureAddress('osmanthus', 4) },
      { type: 'text', value: '下午四点，货车出发。第二天一早，它会站在新院子里。' },
    ],
    variantIds: [101, 1001, 201],
  },
  {
    id: 2,
    classId: 3,
    title: '走进太湖西山：石头是怎样挑出来的',
    picture: pictureAddress('video', 7),
    views: 1870,
    at: now() - 6 * day,
    blocks: [
      { type: 'text', value: '瘦、皱、漏、透，说的是形，挑石师傅先看的却是纹路和底座。' },
      { type: 'image', value: pictureAddress('boulder', 3) },
    ],
    variantIds: [601],
  },
]
