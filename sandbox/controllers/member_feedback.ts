/*
 * Refuses feedback without a member or text, and otherwise answers nothing.
 */
import { refuse, type Controller } from '../frame/controller'

export default {
  feedback_add({ member, data }) {
    if (!member || !data.feedback) refuse('请填写反馈内容')
  },
} satisfies Controller
