/*
 * Provides the shared chat actions, with the signed-in member as the party.
 */
import { chatActions } from '../rows/chat'

export default chatActions(({ member }) => member)
