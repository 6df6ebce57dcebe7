import type { MediaComment } from '../data/comments'
import { now } from '../data/random'
import { list, page, type Call, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import { timeText } from '../rows/dates'
import { done, refused } from '../rows/status'

const missing = '文章不存在'

const commentsOn = ({ world }: Call, about: MediaComment['about'], id: string | undefined) =>
  world.comments.filter((one) => one.about === about && one.aboutId === Number(id))

function commentsPage(call: Call) {
  const { world, data } = call
  const about = (id: number) => {
    const { memberId, text } = rowOf(world.comments, id)
    return { member_name: rowOf(world.members, memberId).name, comment_message: text }
  }
  const { rows, more } = page(commentsOn(call, data.type === 'picture' ? 'picture' : 'article', data.comment_object_id).toReversed(), data)
  const comment_list = rows.map(({ id, memberId, at, upBy, answersId }) => ({
    comment_id: id,
    member_avatar: rowOf(world.members, memberId).avatar,
    time: timeText(at),
    comment_up: String(upBy.length),
    ...about(id),
    item: answersId ? [about(answersId)] : [],
  }))
  return list({ comment_list }, more)
}

function agree({ member }: Call, { upBy }: { upBy: number[] }) {
  if (upBy.includes(member.id)) return refused('您已经顶过了')
  upBy.push(member.id)
  return done('点赞成功')
}

export default {
  class_list: ({ world }) => ({ article_class_list: world.articleClasses.map(({ id, name }) => ({ class_id: id, class_name: name })) }),
  article_list({ world, data }) {
    const wanted = Number(data.class_id)
    const { rows, more } = page(world.articles.filter(({ classId }) => !wanted || classId === wanted), data)
    const article_list = rows.map((article) => ({
      article_id: article.id,
      article_title: article.title,
      article_abstract: article.summary,
      img: article.picture,
      time: timeText(article.at).slice(0, 10),
      class_name: rowOf(world.articleClasses, article.classId).name,
    }))
    return list({ article_list }, more)
  },
  tzx_show(call) {
    const article = rowOf(call.world.articles, call.data.article_id, missing)
    return {
      article_title: article.title,
      article_time: timeText(article.at).slice(0, 10),
      article_author: article.author,
      article_click: ++article.views,
      article_content: article.body,
      article_comment_count: commentsOn(call, 'article', call.data.article_id).length,
      article_attitude_1: String(article.upBy.length),
    }
  },
  article_up: (call) => agree(call, rowOf(call.world.articles, call.data.article_id, missing)),
  comment_list: commentsPage,
  comment_lists: commentsPage,
  comment_save({ world, member, data }) {
    const about = data.comment_type === 'picture' ? 'picture' : 'article'
    const subjects = about === 'picture' ? world.cases.map(({ subjectId }) => ({ id: subjectId })) : world.articles
    const { id: aboutId } = rowOf(subjects, data.comment_object_id, '评论的内容不存在')
    const text = (data.comment_message ?? '').trim()
    if (!text) return refused('请填写评论内容')
    const answersId = data.comment_id ? rowOf(world.comments, data.comment_id, '评论不存在').id : undefined
    world.comments.push({ id: nextId(world.comments), about, aboutId, memberId: member.id, text, at: now(), upBy: [], answersId })
    return done('评论成功')
  },
  comment_up: (call) => agree(call, rowOf(call.world.comments, call.data.comment_id, '评论不存在')),
} satisfies Controller
