import { guestRequest } from '@/common/app'
import { textOf } from '@/common/fields'

/** A picture as a data address, which a canvas may draw and still be exported. */
export const pictureData = (url: string) =>
  guestRequest('index/base64EncodeImage', { img: url }, { method: 'GET', text: true, silent: true, read: textOf })
