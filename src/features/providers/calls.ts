/*
 * Lists service stores page by page, narrowed by service and name, and fetches the picture of the
 * banner, both as guest requests.
 */
import { guestRequest } from '@/common/app'
import { fieldsOf, listOf, numberOf, textOf, type Fields } from '@/common/fields'

/** A store that offers services. */
export type Provider = ReturnType<typeof readProvider>
const readProvider = (row: Fields) => ({
  id: numberOf(row.store_id),
  name: textOf(row.store_name),
  logo: textOf(row.mer_logo),
  description: textOf(row.store_description),
  cases: numberOf(row.store_picture_sum),
  goods: numberOf(row.store_goods_sum),
})

/**
 * An empty `service` is sent as the number 0, since `||` replaces the empty string; "0" is not
 * empty and goes out as it is.
 */
export const providersPage = (page: number, { service, name }: { service: string; name: string }) =>
  guestRequest('service/index', { jiaose_type: service || 0, gc_id: 0, store_name: name }, {
    method: 'GET',
    page,
    read: listOf('store_list', readProvider),
  })

export const providersBanner = () =>
  guestRequest('service/class_adv', {}, { method: 'GET', silent: true, read: (datas) => textOf(fieldsOf(fieldsOf(datas).adv).adv_pic) })
