import { refuse, type Controller } from '../frame/controller'
import { assets } from '../rows/assets'

export default {
  /** Signs the member in on the device whose code was scanned: first the scan, then the consent. */
  goLogin({ member, data }) {
    if (!data.smUrl || (data.type !== '1' && data.type !== '2')) refuse('二维码已失效')
    return { member_id: member.id }
  },
  my_asset: assets,
} satisfies Controller
