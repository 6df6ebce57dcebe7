/*
 * Requests `member_index` for the member and has the reply turned into a record by
 * `readMemberInfo`.
 */
import { memberRequest } from '@/common/app'
import { readMemberInfo } from './records'

export const memberInfo = () => memberRequest('member_index', {}, { read: readMemberInfo })
