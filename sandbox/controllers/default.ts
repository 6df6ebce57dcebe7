import type { Controller } from '../frame/controller'

export default {
  tradeinfo: ({ world }) => ({ list: world.stores.slice(0, 8).map((store) => ({ storename: store.name })) }),
} satisfies Controller
