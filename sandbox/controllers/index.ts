/*
 * Answers the home page, topic pages, articles and search hints, and turns invitations and stored
 * files into data addresses. The methods are independent of each other and change nothing in the
 * world; unknown ids end in a refusal.
 */
import { toString as drawCode } from 'qrcode'
import { refuse, type Controller } from '../frame/controller'
import { fileAt } from '../frame/files'
import { rowOf } from '../frame/lookup'
import { homeBlocks, topics } from '../rows/blocks'
import { regionsBelow } from '../rows/regions'

export default {
  index: ({ world }) => homeBlocks(world),
  // `topics` yields a map by id, so a missing id is looked up as '' and refused if no topic has
  // it.
  special: ({ world, data }) => topics(world).get(data.special_id ?? '') ?? refuse('专题不存在'),
  tzx_show({ world, data }) {
    const { title, body } = rowOf(world.helpArticles, data.article_id, '文章不存在')
    return { article_title: title, article_content: body }
  },
  search_hot_info: ({ world }) => ({ hot_info: { name: `大家都在搜：${world.hotWords[0]}`, value: world.hotWords[0] } }),
  search_key_list: ({ world }) => ({ list: world.hotWords }),
  search_adv: ({ world }) => ({
    area_list: regionsBelow(world, 0),
    contract_list: world.commitments.map(({ id, name }) => ({ id, name })),
  }),
  // The member is looked up first, so no code is drawn for an unknown inviter. The SVG is
  // percent-encoded because signs such as # would cut a data address short.
  async get_invite_wx_code({ world, site, data }) {
    const { id } = rowOf(world.members, data.invite_id, '会员不存在')
    const code = await drawCode(`${site}/m/pages/web/register?invite=${id}`, { type: 'svg', margin: 2 })
    return { img: `data:image/svg+xml,${encodeURIComponent(code)}` }
  },
  // Bytes are sent as base64 together with the file's own type, so the result can stand directly
  // as an image source.
  base64EncodeImage({ world, data }) {
    const file = fileAt(world, data.img ?? '') ?? refuse('图片不存在')
    return `data:${file.type};base64,${Buffer.from(file.bytes).toString('base64')}`
  },
} satisfies Controller
