/** A picture that people write as a code. */
interface Smiley {
  code: string
  file: string
  name: string
}

const names = {
  smile: '微笑', sad: '难过', biggrin: '呲牙', cry: '大哭', huffy: '发怒', shocked: '惊讶', tongue: '调皮', shy: '害羞',
  titter: '偷笑', sweat: '流汗', mad: '抓狂', lol: '阴险', loveliness: '可爱', funk: '惊恐', curse: '咒骂', dizzy: '晕',
  shutup: '闭嘴', sleepy: '睡', hug: '拥抱', victory: '胜利', sun: '太阳', moon: '月亮', kiss: '示爱', handshake: '握手',
}

export const smilies: readonly Smiley[] = Object.entries(names).map(([word, name]) => ({ code: `:${word}:`, file: `${word}.gif`, name }))

/** Words and pictures in turn. Where two codes share a colon, the one that stands first in the table counts. */
export function messageParts(text: string): (string | Smiley)[] {
  let parts: (string | Smiley)[] = [text]
  for (const smiley of smilies) {
    parts = parts.flatMap((part) =>
      typeof part === 'string' ? part.split(smiley.code).flatMap((words, place) => (place ? [smiley, words] : [words])) : [part],
    )
  }
  return parts.filter((part) => part !== '')
}
