import { day, now } from './random'

/** What a member wrote about an article or a case ("picture"). */
/** What a member says about something. */
export interface Remark {
  id: number
  memberId: number
  text: string
  at: number
  /** Members who agree. */
  upBy: number[]
  /** The remark that this one answers. */
  answersId?: number
}

interface MediaComment extends Remark {
  about: 'article' | 'picture'
  /** An article's id, or a case's `subjectId`. */
  aboutId: number
}

const texts = [
  '正好下周要移一棵桂花，收藏了。',
  '去年就是没做支撑，一场风全倒了。',
  '请问土球要留多大？',
  '胸径的八到十倍比较稳妥。',
  '草绳要不要拆？',
  '能降解的可以不拆，塑料的一定要拆掉。',
  '浇透水之后三天内不要再浇。',
  '北方还要加一层防寒布。',
  '讲得很清楚，希望多出一些这样的文章。',
  '修剪量有点大，我一般只去三分之一。',
  '文章里的支撑架在哪里能买到？',
  '商城里搜“支撑架”就有。',
]
const answers = new Map([[4, 3], [6, 5], [12, 11]])

export const comments = (): MediaComment[] => [
  ...texts.map((text, place): MediaComment => ({
    id: place + 1,
    about: 'article',
    aboutId: 1,
    memberId: (place % 2) + 1,
    text,
    at: now() - (texts.length - place) * 0.2 * day,
    upBy: place % 3 ? [] : [2],
    answersId: answers.get(place + 1),
  })),
  { id: 21, about: 'picture', aboutId: 501, memberId: 2, text: '这棵造型松选得真好，请问是哪里的树？', at: now() - 2 * day, upBy: [] },
  { id: 22, about: 'picture', aboutId: 501, memberId: 1, text: '水景晚上有灯光吗？', at: now() - day, upBy: [2] },
]
