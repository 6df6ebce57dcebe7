import { pictureAddress } from '../frame/addresses'
import type { Controller } from '../frame/controller'

export default {
  servicebigclass: ({ world }) => ({
    list: world.serviceClasses.map(({ id, name, colour, picture }) => ({ cate_id: id, cate_name: name, i_color: colour, pic: picture })),
  }),
  servicecenterlist: () => ({ advpic: pictureAddress('banner', 5) }),
  smallclass: ({ world, data }) =>
    world.services.filter((one) => one.classId === Number(data.id)).map(({ id, name, picture }) => ({ id, name, pic: picture })),
  tradeinfo: ({ world }) => ({ list: world.stores.slice(0, 8).map((store) => ({ storename: store.name })) }),
} satisfies Controller
