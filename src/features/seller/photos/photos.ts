import type { FormFields } from '@/common/app'
import { textOf, type Fields } from '@/common/fields'

/** A stored picture with a caption: a certificate, somebody of the team, a part of a case. */
export type Photo = ReturnType<typeof readPhoto>

export const readPhoto = (row: Fields) => ({ name: textOf(row.file_name), url: textOf(row.file_url), path: textOf(row.file_path), caption: textOf(row.file_desc) })
export const photoFields = ({ name, url, path, caption }: Photo) => ({ file_url: url, file_desc: caption, file_name: name, file_path: path })

/** The back end may give a stored picture another address in each reply. Names may be missing: then its place tells which one it is. */
export const withUrlsOf = <Picture extends { name: string; url: string }>(now: Picture[], pictures: Picture[]): Picture[] =>
  pictures.map((picture, place) => ({ ...picture, url: [now[place], ...now].find((one) => one?.name === picture.name)?.url ?? picture.url }))

/** "slide_list[0][href]" …: the back end reads them as lists. */
export const listFields = (list: string, rows: FormFields[]): FormFields =>
  Object.fromEntries(rows.flatMap((row, place) => Object.entries(row).map(([name, value]) => [`${list}[${place}][${name}]`, value])))
