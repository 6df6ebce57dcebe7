import type { Page } from '@/platform/pages'
import { hotWord } from './calls'

/** Invites to the word of the moment in the page's search box. Gives what is searched for when nothing is typed. */
export async function inviteToSearch({ window }: Page): Promise<string> {
  const { name, value } = await hotWord()
  if (name) window.search!.placeholder = name
  return value
}
