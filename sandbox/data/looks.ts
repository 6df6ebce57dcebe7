/**
 * What a name says of the colour; the first word that it holds counts. What the buyer chose comes before the goods.
 */
const colours: [word: string, colour: string][] = [
  ['陶土红', '#c66f48'], ['水泥灰', '#8d9396'], ['象牙白', '#ece6d8'], ['原木色', '#c99a64'], ['胡桃色', '#7a5238'],
  ['红陶', '#c66f48'], ['耐候钢', '#a8573a'],
  ['金桂', '#ffb829'], ['丹桂', '#ff7a2b'], ['银桂', '#ffe9a8'], ['四季桂', '#fff0b8'],
  ['白玉兰', '#fffaf0'], ['广玉兰', '#fffaf0'], ['紫玉兰', '#b0609c'], ['二乔玉兰', '#e8a3c4'],
  ['石榴', '#d92e2e'], ['杨梅', '#a8283a'], ['柿子', '#ff8a1f'], ['香泡', '#f4cf2c'], ['枇杷', '#f5b13d'],
  ['鸡爪槭', '#d98a25'], ['枫', '#cf3a28'],
  ['无尽夏', '#b79be6'], ['圆锥绣球', '#f3efe0'], ['木绣球', '#dfe8d8'], ['花手鞠', '#e58bb5'],
  ['红叶石楠', '#c2473c'], ['海桐球', '#4c9440'], ['枸骨球', '#2f7a4c'], ['女贞球', '#8fae36'], ['冬青球', '#4c9440'], ['篱', '#3f8a3f'], ['盆景', '#3f7d45'],
  ['芝麻灰', '#a5a9aa'], ['芝麻黑', '#4c5154'], ['芝麻白', '#dcdcd6'], ['黄锈石', '#cfa777'],
]

/** The main colour of a picture that goes with these words, where they name one. */
export const colourOf = (...texts: string[]): string | undefined =>
  texts.map((text) => colours.find(([word]) => text.includes(word))?.[1]).find(Boolean)
