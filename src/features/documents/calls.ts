import { guestRequest } from '@/common/app'
import { fieldsOf, listOf, textOf } from '@/common/fields'
import { linkRoute } from '@/common/links'
import { route } from '@/platform/pages'

/** A text of the back end's editors. */
export interface EditedText {
  title: string
  html: string
}

const readText = (title: string, html: string) => (datas: unknown): EditedText => ({ title: textOf(fieldsOf(datas)[title]), html: textOf(fieldsOf(datas)[html]) })

/** Agreements and rules, by the code under which they are kept. */
export const documentText = (code: string) =>
  guestRequest('document/agreement', { code }, { method: 'GET', read: readText('doc_title', 'doc_content') })

export const helpText = (id: string) =>
  guestRequest('index/tzx_show', { article_id: id }, { method: 'GET', read: readText('article_title', 'article_content') })

/** The questions of the help centre, with the page that answers each: ours, or one elsewhere. */
export const helpList = () =>
  guestRequest('document/list', { ac_id: 11 }, {
    method: 'GET',
    read: listOf('artice_list', (row) => {
      const elsewhere = textOf(row.article_url)
      return { title: textOf(row.article_title), to: elsewhere ? linkRoute(elsewhere) : route('/pages/main/newsinfo', { newid: textOf(row.article_id) }) }
    }),
  })
