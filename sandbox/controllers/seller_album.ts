/*
 * Takes a seller's picture and answers with its two names.
 */
import { refuse, type Controller } from '../frame/controller'
import { only } from '../frame/lookup'

export default {
  image_upload2: ({ seller, files }) => only((seller && files.file) ?? refuse('没有收到图片'), 'name', 'thumb_name'),
} satisfies Controller
