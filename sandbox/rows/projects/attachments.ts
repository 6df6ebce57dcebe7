/*
 * Turns an owner's attachments into rows for the client and drops one by name.
 */
import type { Attachment } from '../../data/demands'
import { refuse } from '../../frame/controller'

export const attachmentRows = ({ attachments }: { attachments: Attachment[] }) =>
  attachments.map(({ name, address, isPicture }) => ({ type: isPicture ? 1 : 2, name: address, file_name: name }))

export function dropAttachment(owner: { attachments: Attachment[] }, dropped: string | undefined) {
  const kept = owner.attachments.filter(({ name }) => name !== dropped)
  // Equal lengths mean that no name matched; attachments sharing the name go together.
  if (kept.length === owner.attachments.length) refuse('附件不存在')
  owner.attachments = kept
}
