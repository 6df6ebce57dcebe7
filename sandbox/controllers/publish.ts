import { refuse, type Controller } from '../frame/controller'
import { nextId } from '../frame/lookup'
import { day, now } from '../data/random'

export default {
  /** A short demand, for which the platform looks for providers itself. */
  fabu({ world, member, data }) {
    if (!data.title || !data.phone) refuse('请填写需求和手机号')
    world.demands.push({
      id: nextId(world.demands),
      memberId: member.id,
      classId: 1,
      title: data.title,
      text: '',
      phone: data.phone,
      areaId: world.regions[0]!.id,
      budget: 0,
      state: 'daishenhe',
      publishedAt: now(),
      closesAt: now() + 14 * day,
      bidderIds: [],
    })
    return { ok: 1 }
  },
} satisfies Controller
