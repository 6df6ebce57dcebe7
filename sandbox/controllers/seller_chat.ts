import { rowOf } from '../frame/lookup'
import { chatActions } from '../rows/chat'

/** A seller speaks as the contact of his store. */
export default chatActions(({ world, seller }) => rowOf(world.members, rowOf(world.stores, seller.storeId).contactId))
