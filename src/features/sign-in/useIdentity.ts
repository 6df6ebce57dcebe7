import { useToastThenBack } from '@/common/leave'
import { onLoad, pageCount, usePage } from '@/platform/pages'
import { identityFrom, type Identity } from './identity'
import { providerOf } from './providers'

/**
 * The identity that this page was opened with; a page without one says so and leaves. Only the landing of the web sign-in
 * (`landing`) takes it from its address, as the first page of a visit; all others get it from a page of ours beneath them.
 */
export function useIdentity({ landing = false } = {}): Identity | undefined {
  const { id, query } = usePage()
  const leave = useToastThenBack()
  const isFirst = pageCount() === 1
  // A page around the landing could make people tap what they don't see.
  const isRefused = landing ? window.top !== window.self : isFirst
  const text = landing ? isFirst && JSON.stringify(query) : query.param
  const given = isRefused ? undefined : identityFrom(text || '', id)
  // Without the provider's own id for the person it is nobody's.
  const identity = given?.[providerOf(given.gettype ?? given.other).field] ? given : undefined
  onLoad(() => {
    if (!identity) leave('授权信息已失效，请重新登录')
  })
  return identity
}
