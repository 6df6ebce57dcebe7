import type { Controller } from '../frame/controller'

export default {
  get_msg_count: ({ world, member }) => world.unread.get(member.id) ?? 0,
} satisfies Controller
