const pictures = import.meta.glob<string>('@/styles/pictures/{app/*,app-icon-bg,gouwuche,xiaoxi,fabu,dingdan}.svg', {
  eager: true,
  query: '?inline',
  import: 'default',
})

/** A small picture of the home tab, as an address that holds it: as files they would be some twenty ways to the server. */
export const homePicture = (name: string): string => pictures[`/src/styles/pictures/${name}.svg`]!
