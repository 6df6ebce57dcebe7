/*
 * Fetches articles for reading and passes on a member's approval of one. The value of a class goes
 * into articlesPage as its filter, and the id of a listed article into fullArticle and
 * agreeWithArticle. Reading is asked for as a guest; only the approval is a member's request.
 */
import { guestRequest, memberRequest, unheard } from '@/common/app'
import { fieldsOf, listOf, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { byStatus } from '@/common/status'

interface ArticleClass {
  value: string
  text: string
}

/**
 * Put before the classes of the reply, so there is one to choose even when the reply lists none.
 */
const allArticles: ArticleClass = { value: '0', text: '全部' }

export const articleClasses = () =>
  guestRequest('tzx/class_list', {}, {
    method: 'GET',
    read: (datas) => [
      allArticles,
      ...rowsOf(fieldsOf(datas).article_class_list).map((row): ArticleClass => ({ value: textOf(row.class_id), text: textOf(row.class_name) })),
    ],
  })

const readListed = (row: Fields) => ({
  id: textOf(row.article_id),
  title: textOf(row.article_title),
  summary: textOf(row.article_abstract),
  picture: textOf(row.img),
  time: textOf(row.time),
  className: textOf(row.class_name),
})

export const articlesPage = (page: number, classId: string) =>
  guestRequest('tzx/article_list', { class_id: classId }, { method: 'GET', page, read: listOf('article_list', readListed) })

export const fullArticle = (id: string) =>
  guestRequest('tzx/tzx_show', { article_id: id }, {
    method: 'GET',
    read: (datas) => {
      const article = fieldsOf(datas)
      // The article's fields stand in the datas themselves. Only `ups` becomes a number; the other
      // counts stay texts.
      return {
        title: textOf(article.article_title),
        time: textOf(article.article_time),
        author: textOf(article.article_author),
        reads: textOf(article.article_click),
        html: textOf(article.article_content),
        comments: textOf(article.article_comment_count),
        ups: numberOf(article.article_attitude_1),
      }
    },
  })

export const agreeWithArticle = async (id: string) => byStatus(await memberRequest('tzx/article_up', { article_id: id }, unheard))
