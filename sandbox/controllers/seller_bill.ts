/*
 * Lists a store's settlements through settlements, called with false.
 */
import type { Controller } from '../frame/controller'
import { settlements } from '../rows/settlements'

export default { list: (call) => settlements(call, false) } satisfies Controller
