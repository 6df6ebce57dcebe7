import type { Component } from 'vue'
import { byPath } from './pagePaths'
import { configurePages, preparePage } from '@/platform/pages'
import { idle } from '@/platform/paint'

/** The pages that most visits begin with. The list of all others is a file of its own, so that the first screen stays light. */
const firstPages = import.meta.glob<{ default: Component }>(['./pages/index.vue', './pages/main/item.vue'])

const icons = import.meta.glob<string>('./styles/pictures/{icon_0,videoBuy}*.svg', { eager: true, query: '?inline', import: 'default' })
const iconOf = (name: string) => icons[`./styles/pictures/${name}.svg`]!

const tab = (path: string, text: string, icon: string, selectedIcon: string) => ({
  path: `pages/${path}`,
  text,
  icon: iconOf(icon),
  selectedIcon: iconOf(selectedIcon),
})
const tabs = [
  tab('index', '首页', 'icon_01_y', 'icon_01_n'),
  tab('service', '工程中心', 'icon_02_y', 'icon_02_n'),
  tab('videoBuy', '视频直采', 'videoBuy', 'videoBuyGreen'),
  tab('trading', '需求市场', 'icon_04_y', 'icon_04_n'),
  tab('member', '我的', 'icon_05_y', 'icon_05_n'),
]

export const setUpPages = (): void =>
  configurePages({
    pages: byPath(firstPages),
    otherPages: async () => (await import('./otherPages')).otherPages,
    tabs,
    privateQuery: {
      'pages/member': ['key', 'username', 'userid'],
      'pages/seller/index': ['key', 'seller_name', 'store_name'],
      'pages/web/findpwd': ['phone'],
      'pages/web/register': ['phone'],
      // Who somebody is at QQ, WeChat or Weibo. A link that named it would sign in, or bind, whomever its author wants.
      'pages/main/oauthLogin': true,
      'pages/web/otherLogin': true,
      'pages/web/bindPhone': true,
      'pages/web/bindAccount': true,
      'pages/web/h5BindPhone': true,
      'pages/web/h5BindAccount': true,
    },
  })

/** Fetches the code of the tabs and the goods page while the browser has nothing else to do. */
export async function prepareFirstPages(): Promise<void> {
  for (const path of ['pages/main/item', ...tabs.map((tab) => tab.path)]) {
    await idle()
    await preparePage(`/${path}`)
  }
}
