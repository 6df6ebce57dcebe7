export type { BadReply, GoodReply, Reply } from './reply'
