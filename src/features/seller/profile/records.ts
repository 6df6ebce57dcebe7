/*
 * Translates the store's profile between the back end's fields and the form. `readProfile` splits
 * a reply into what is only shown or chosen from and the `draft` that the seller edits;
 * `profileFields` turns such a draft back into fields for saving. A field that is added to the
 * draft therefore needs its place in both.
 */
import type { FormFields } from '@/common/app'
import { fieldsOf, rowsOf, textOf } from '@/common/fields'
import { readClasses } from '@/features/store-classes/classes'
import { listFields, photoFields, readPhoto } from '../photos/photos'

/** A place for a picture on the store's front; the back end decides how many there are. */
export interface Slide {
  name: string
  url: string
  href: string
}

/** Texts as the form shows them, by the names of their fields. */
const textFields = ['store_name', 'store_jieshao', 'store_qq', 'store_ww', 'store_phone', 'store_keywords', 'store_description'] as const

const readOptions = (list: unknown) => rowsOf(list).map((row) => ({ id: textOf(row.id), name: textOf(row.name), isChosen: Boolean(row.checked) }))
/**
 * Keeps the ids of the ticked options, in the back end's order: of 3 (ticked), 5 and 8 (ticked)
 * remain ['3', '8']. The empty array makes `flatMap` drop an option.
 */
const chosen = (options: ReturnType<typeof readOptions>) => options.flatMap(({ id, isChosen }) => (isChosen ? id : []))

/**
 * Throws where the profile is missing; any single field that is missing just goes through `textOf`
 * or `rowsOf`.
 */
export function readProfile(datas: unknown) {
  const { store_info } = fieldsOf(datas)
  // A form without it would empty the store.
  if (!store_info) throw new Error('The reply holds no profile.')
  const store = fieldsOf(store_info)
  // The full options are needed twice: as the choices on offer, and for the ids that the draft
  // starts with.
  const services = readOptions(store.service_list)
  const tags = readOptions(store.tag_list)
  return {
    logo: { url: textOf(store.store_avatar) },
    services,
    tags,
    classes: readClasses(store.product_list),
    /** What the seller can change. */
    draft: {
      texts: Object.fromEntries(textFields.map((name) => [name, textOf(store[name])])) as Record<(typeof textFields)[number], string>,
      services: chosen(services),
      tags: chosen(tags),
      slides: rowsOf(store.slide_list).map((row): Slide => ({ name: textOf(row.file_name), url: textOf(row.file_url), href: textOf(row.href) })),
      certificates: rowsOf(store.zizhi_list).map(readPhoto),
      team: rowsOf(store.tuandui_list).map(readPhoto),
    },
  }
}

export type Profile = ReturnType<typeof readProfile>
export type ProfileDraft = Profile['draft']

/**
 * Ids are joined by commas, so ['3', '8'] is sent as "3,8" and no choice as an empty text.
 * Pictures become numbered fields such as "slide_list[0][file_url]"; an empty list adds no field
 * at all.
 */
export const profileFields = ({ texts, services, tags, slides, certificates, team }: ProfileDraft): FormFields => ({
  ...texts,
  service: services.join(','),
  tag: tags.join(','),
  ...listFields('slide_list', slides.map(({ name, url, href }) => ({ file_url: url, file_name: name, href }))),
  ...listFields('zizhi_list', certificates.map(photoFields)),
  ...listFields('tuandui_list', team.map(photoFields)),
})
