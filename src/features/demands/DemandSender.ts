import { defineComponent, type PropType } from 'vue'
import { memberRequest, showMemberError, unheard } from '@/common/app'
import type { useDraft } from '@/common/draft'
import { useDeed } from '@/common/useDeed'
import { notice } from '@/platform/dialogs'

type Draft = ReturnType<typeof useDraft<{ title: string; phone: string }>>

/** Publishes what stands in the form around it. Shows nothing: it is a component so that it can come later than the form. */
export const DemandSender = defineComponent({
  props: { draft: { type: Object as PropType<Draft>, required: true } },
  setup({ draft }) {
    const { run, busy } = useDeed({
      name: ({ title, phone }) => `demand by ${phone}: ${title}`,
      what: '需求',
      draft,
      stays: true,
      changes: 'projects',
      send: ({ title, phone }) => memberRequest('publish/fabu', { title: title.trim(), phone: phone.trim() }, unheard),
      failed: (reply) => (reply.outcome === 'signedOut' ? showMemberError(reply) : notice(reply.error)),
      list: '/pages/my/publist',
      // The text stays in sight; only what is typed from now on is a draft again.
      done: () => notice('发布成功'),
    })
    return { run, busy }
  },
  render: () => undefined,
})
