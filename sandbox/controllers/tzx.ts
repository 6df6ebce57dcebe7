/*
 * Serves articles and the comments on articles and pictures. Handlers read and change the `world`
 * that comes with each call, so a view, a saved comment or an agreement shows in later answers.
 * Articles and comments are both agreed to through `agree`, and both comment lists run through one
 * function. A comment belongs to its subject by the pair `about` and `aboutId`, which saving
 * writes and listing filters on.
 */
import { list, page, type Call, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { dateText } from '../rows/dates'
import { addRemark, agree, remarksPage } from '../rows/remarks'

const missing = '文章不存在'
const names = { id: 'comment_id', text: 'comment_message', ups: 'comment_up' }

/** Cases are pictures to this controller. */
const kindOf = (type: string | undefined) => (type === 'picture' ? 'picture' : 'article')

/**
 * An absent id becomes NaN, which equals nothing, so the result is then empty. The kind must match
 * along with the number, since an article and a picture may share one.
 */
const commentsOn = ({ world }: Call, type: string | undefined, id: string | undefined) =>
  world.comments.filter(({ about, aboutId }) => about === kindOf(type) && aboutId === Number(id))

const commentsPage = (call: Call) =>
  remarksPage(call, call.world.comments, commentsOn(call, call.data.type, call.data.comment_object_id), names)

export default {
  class_list: ({ world }) => ({ article_class_list: world.articleClasses.map(({ id, name }) => ({ class_id: id, class_name: name })) }),
  article_list({ world, data }) {
    // An absent or zero class gives NaN or 0, both falsy, and then articles of every class pass
    // the filter.
    const wanted = Number(data.class_id)
    const { rows, more } = page(world.articles.filter(({ classId }) => !wanted || classId === wanted), data)
    const article_list = rows.map((article) => ({
      article_id: article.id,
      article_title: article.title,
      article_abstract: article.summary,
      img: article.picture,
      time: dateText(article.at),
      class_name: rowOf(world.articleClasses, article.classId).name,
    }))
    return list({ article_list }, more)
  },
  tzx_show(call) {
    const article = rowOf(call.world.articles, call.data.article_id, missing)
    // Showing an article changes it: `++` stands before `article.views`, so the number sent
    // already counts this visit.
    return {
      article_title: article.title,
      article_time: dateText(article.at),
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
  comment_save(call) {
    const { world, data } = call
    const about = kindOf(data.comment_type)
    // A picture is known by its case's `subjectId`, not the case's own `id`; the first case has id
    // 1 but subject 501. Mapping it to `id` lets one lookup serve both kinds.
    const subjects = about === 'picture' ? world.cases.map(({ subjectId }) => ({ id: subjectId })) : world.articles
    const { id: aboutId } = rowOf(subjects, data.comment_object_id, '评论的内容不存在')
    // The callback adds the subject to the new remark; without both fields `commentsOn` would not
    // find it again.
    return addRemark(call, world.comments, data.comment_message, data.comment_id, (remark) => ({ ...remark, about, aboutId }))
  },
  comment_up: (call) => agree(call, rowOf(call.world.comments, call.data.comment_id, '评论不存在')),
} satisfies Controller
