import { refuse, type Controller } from '../frame/controller'

export default {
  image_upload2: ({ seller, files }) => (seller && files.file) ?? refuse('没有收到图片'),
} satisfies Controller
