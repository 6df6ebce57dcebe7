export type { BadReply, GoodReply, Reply } from './reply'
export { zebopt, type FieldValue, type RequestOptions } from './request'
