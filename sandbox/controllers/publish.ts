/*
 * Files a demand from just a title and a phone number. The title doubles as the text, the member's
 * name as the contact, and the demand closes 14 days after it is published.
 */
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
      text: data.title,
      contact: member.name,
      phone: data.phone,
      areaId: 330106,
      address: '',
      state: 'daishenhe',
      publishedAt: now(),
      closesAt: now() + 14 * day,
      attachments: [],
    })
  },
} satisfies Controller
