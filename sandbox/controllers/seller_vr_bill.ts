/*
 * Lists settlements through `settlements`, with its second argument set to `true`.
 */
import type { Controller } from '../frame/controller'
import { settlements } from '../rows/orders/settlements'

export default { list: (call) => settlements(call, true) } satisfies Controller
