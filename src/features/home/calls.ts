import { actionPath, zebopt } from '@/common/app'
import { fieldsOf, readDatas, rowsOf, textOf } from '@/common/fields'
import { readBlocks } from '@/features/blocks/records'

export async function homeBlocks() {
  const reply = await zebopt({ url: actionPath('index'), visible: false })
  return readDatas(reply, readBlocks)
}

export interface VideoClass {
  id: string
  name: string
  title: string
  picture: string
}

export async function videoClasses() {
  const reply = await zebopt({ url: actionPath('video_list/index_class'), method: 'POST', visible: false })
  return readDatas(reply, (datas) =>
    rowsOf(fieldsOf(datas).list).map(
      (row): VideoClass => ({ id: textOf(row.id), name: textOf(row.name), title: textOf(row.title), picture: textOf(row.pic) }),
    ),
  )
}
