import { useToastThenBack } from '@/common/leave'
import { onLoad, usePage } from '@/platform/pages'
import { identityFrom, type Identity } from './identity'
import { providerOf } from './providers'

/** The identity that this page was opened with; a page without one says so and leaves. */
export function useIdentity(text = usePage().query.param): Identity | undefined {
  const leave = useToastThenBack()
  const given = identityFrom(text)
  // Without the provider's own id for the person it is nobody's.
  const identity = given?.[providerOf(given.gettype ?? given.other).field] ? given : undefined
  onLoad(() => {
    if (!identity) leave('授权信息已失效，请重新登录')
  })
  return identity
}
