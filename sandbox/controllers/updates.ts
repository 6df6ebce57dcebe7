/*
 * Answers an update query with status '0', whatever the request holds.
 */
import type { Controller } from '../frame/controller'

export default {
  appupdate: () => ({ status: '0' }),
} satisfies Controller
