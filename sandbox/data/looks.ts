/**
 * What a name says of the colour; the first word that it holds counts. What the buyer chose comes before the goods.
 */
const colours: [word: string, colour: string][] = [
  ['陶土红', '#c66f48'], ['水泥灰', '#8d9396'], ['象牙白', '#ece6d8'], ['红陶', '#c66f48'], ['原木色', '#c99a64'], ['胡桃色', '#7a5238'],
  ['金桂', '#ffb829'], ['丹桂', '#ff7a2b'], ['银桂', '#ffe9a8'], ['四季桂', '#fff0b8'], ['八月桂', '#ffcf5a'],
  ['染井吉野', '#f7c9d4'], ['关山', '#e56b9a'], ['大岛樱', '#fbeef0'], ['河津', '#ee85a8'], ['金叶', '#f0b51f'],
  ['白玉兰', '#fffaf0'], ['广玉兰', '#fffaf0'], ['紫玉兰', '#b0609c'], ['二乔玉兰', '#e8a3c4'],
  ['石榴', '#d92e2e'], ['杨梅', '#a8283a'], ['柿子', '#ff8a1f'], ['香泡', '#f4cf2c'], ['枇杷', '#f5b13d'],
  ['鸡爪槭', '#d98a25'], ['枫', '#cf3a28'],
  ['无尽夏', '#b79be6'], ['圆锥绣球', '#f3efe0'], ['木绣球', '#dfe8d8'], ['花手鞠', '#e58bb5'],
  ['红叶石楠', '#c2473c'], ['海桐球', '#4c9440'], ['枸骨球', '#2f7a4c'], ['女贞球', '#8fae36'], ['冬青球', '#4c9440'], ['篱', '#3f8a3f'], ['盆景', '#3f7d45'],
  ['芝麻灰', '#a5a9aa'], ['芝麻黑', '#4c5154'], ['芝麻白', '#dcdcd6'], ['黄锈石', '#cfa777'],
  ['紫竹', '#4f4550'], ['刚竹', '#7fb04a'], ['早园竹', '#7fb04a'], ['琴丝竹', '#d0b245'],
  ['玫红', '#e5427f'], ['紫花', '#c65bc0'], ['红色月季', '#dc3a52'],
  ['粉黛', '#e79ab5'], ['细叶芒', '#dcb98a'], ['狼尾草', '#cfb392'], ['蒲苇', '#f6efdf'],
  ['仿石', '#a2a7a8'], ['陶土烧结', '#bd6250'], ['青砖', '#828b90'], ['青石', '#7c858a'], ['泰山石', '#9b9a92'], ['黄蜡石', '#cf9f58'],
  // Full of holes, whatever its colour.
  ['太湖石', '太湖石'], ['灵璧石', '太湖石'],
  ['防腐木栅栏', '#b98050'], ['深棕色', '#7b4f35'], ['灰色', '#6b767d'], ['黑色', '#4b5359'], ['白色', '#f3f0e8'], ['粉色', '#f08fb4'], ['黄色', '#eec25c'], ['紫色', '#b694e4'],
]

/** The main colour of a picture that goes with these words, where they name one. */
export const colourOf = (...texts: string[]): string | undefined =>
  texts.map((text) => colours.find(([word]) => text.includes(word))?.[1]).find(Boolean)
