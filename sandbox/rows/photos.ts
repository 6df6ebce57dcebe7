/*
 * Rebuilds rows from a form's flat, bracketed field names and maps them to captioned photos; a
 * single uploaded file goes another way, reduced to three fields.
 */
import { refuse, type Call, type Fields } from '../frame/controller'
import { only } from '../frame/lookup'
import type { CaptionedPhoto } from '../records'

/** The rows that a form sends as "slide_list[0][href]". */
export function rowsIn(data: Fields, list: string): Record<string, string>[] {
  const rows: Record<string, string>[] = []
  for (const [name, value = ''] of Object.entries(data)) {
    const [, place, field] = new RegExp(`^${list}\\[(\\d+)\\]\\[(\\w+)\\]$`).exec(name) ?? []
    // The number in the name picks the row, whatever order the fields arrive in:
    // `slide_list[1][file_url]` sets `file_url` of the second row.
    if (field) (rows[Number(place)] ??= {})[field] = value
  }
  return rows
}

export const keepPhoto = ({ seller, files }: Call) => only((seller && files.file) ?? refuse('没有收到图片'), 'file_name', 'file_url', 'file_path')

export const photosIn = (data: Fields, list: string): CaptionedPhoto[] =>
  rowsIn(data, list).map(({ file_name = '', file_url = '', file_path = '', file_desc = '' }) => ({ name: file_name, url: file_url, path: file_path, caption: file_desc }))
