import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import { addressRow } from '../rows/addresses'

const own = ({ world, member }: Call) => world.addresses.filter((one) => one.memberId === member.id)

/** The form's fields as a record; the first address, and whichever is made so, is the only default one. */
function readForm(call: Call, id: number) {
  const { world, member, data } = call
  if (!data.true_name || !data.address) refuse('请填写完整的收货信息')
  const area = rowOf(world.regions, data.area_id, '请选择正确的收货地区')
  const isDefault = data.is_default === '1'
  if (isDefault) own(call).forEach((one) => void (one.isDefault = false))
  return { id, memberId: member.id, name: data.true_name, phone: data.mob_phone ?? '', areaId: area.id, address: data.address, isDefault }
}

export default {
  address_list(call) {
    const all = own(call)
    // A checkout asks for all of them at once.
    const { rows, more } = page(all, { page: String(all.length), ...call.data })
    return list({ address_list: rows.map((one) => addressRow(call.world, one)) }, more)
  },
  address_info: (call) => ({ address_info: addressRow(call.world, rowOf(own(call), call.data.address_id, '地址不存在')) }),
  address_add(call) {
    call.world.addresses.push(readForm(call, nextId(call.world.addresses)))
    return 1
  },
  address_edit(call) {
    const address = rowOf(own(call), call.data.address_id, '地址不存在')
    Object.assign(address, readForm(call, address.id))
    return 1
  },
  address_del(call) {
    const address = rowOf(own(call), call.data.address_id, '地址不存在')
    call.world.addresses = call.world.addresses.filter((one) => one !== address)
    return 1
  },
} satisfies Controller
