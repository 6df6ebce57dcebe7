import { refuse, type Controller } from '../frame/controller'
import { fileAt } from '../frame/files'
import { homeBlocks } from '../rows/blocks'

export default {
  index: ({ world }) => homeBlocks(world),
  base64EncodeImage({ world, data }) {
    const file = fileAt(world, data.img ?? '') ?? refuse('图片不存在')
    return `data:${file.type};base64,${Buffer.from(file.bytes).toString('base64')}`
  },
} satisfies Controller
