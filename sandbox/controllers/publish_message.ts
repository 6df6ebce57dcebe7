/*
 * Keeps the remarks below demands, leaving paging, saving and approval to the shared remark
 * functions. What is particular here is the demandId and the field names.
 */
import type { Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { addRemark, agree, remarksPage } from '../rows/remarks'

const names = { id: 'message_id', text: 'message_content', ups: 'message_up' }

export default {
  demand_lists(call) {
    const all = call.world.demandMessages
    return remarksPage(call, all, all.filter(({ demandId }) => demandId === Number(call.data.demand_id)), names)
  },
  demand_save(call) {
    const { world, data } = call
    const { id: demandId } = rowOf(world.demands, data.demand_id, '需求不存在')
    // The callback ties the remark to its demand; without demandId, demand_lists would not find
    // it.
    return addRemark(call, world.demandMessages, data.content, data.message_id, (remark) => ({ ...remark, demandId }))
  },
  comment_up: (call) => agree(call, rowOf(call.world.demandMessages, call.data.id, '留言不存在')),
} satisfies Controller
