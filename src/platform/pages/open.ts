import { toast } from '../dialogs'
import { pushPage } from './stack'

/** Opens a page that the user has asked for, or says that it can't be had. */
export function openPage(to: string): void {
  if (!pushPage(to)) toast('该功能暂未开放')
}
