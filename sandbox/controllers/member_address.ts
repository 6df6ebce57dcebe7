import type { Controller } from '../frame/controller'
import { addressRow } from '../rows/addresses'

export default {
  address_list: ({ world, member }) => ({
    address_list: world.addresses.filter((one) => one.memberId === member.id).map((one) => addressRow(world, one)),
  }),
} satisfies Controller
