/*
 * Answers the name and address of an uploaded picture, or `err` when none arrived.
 */
import type { Controller } from '../frame/controller'
import { only } from '../frame/lookup'

export default {
  file_upload: ({ member, files }) => (member && files.file ? only(files.file, 'file_name', 'file_url') : { err: '上传失败' }),
} satisfies Controller
