import type { Controller } from '../frame/controller'

export default {
  index_class: ({ world }) => ({ list: world.videoClasses.map(({ id, name, title, picture }) => ({ id, name, title, pic: picture })) }),
} satisfies Controller
