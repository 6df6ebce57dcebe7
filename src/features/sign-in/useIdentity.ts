import { useToastThenBack } from '@/common/leave'
import { onLoad, usePage } from '@/platform/pages'
import { identityFrom, type Identity } from './identity'

/** The identity that this page was opened with; a page without one says so and leaves. */
export function useIdentity(text = usePage().query.param): Identity | undefined {
  const leave = useToastThenBack()
  const identity = identityFrom(text)
  onLoad(() => {
    if (!identity) leave('授权信息已失效，请重新登录')
  })
  return identity
}
