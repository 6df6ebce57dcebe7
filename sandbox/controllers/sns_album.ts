import { refuse, type Controller } from '../frame/controller'

export default {
  file_upload: ({ member, files }) => (member.id && files.file) || refuse('上传失败'),
} satisfies Controller
