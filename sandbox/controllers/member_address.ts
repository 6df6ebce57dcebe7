/*
 * Provides the shared address actions, working on the buyers' book.
 */
import { addressActions, buyersBook } from '../rows/addresses'

export default addressActions(buyersBook)
