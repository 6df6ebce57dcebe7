import type { Component } from 'vue'
import { configurePages } from '@/platform/pages'
import { staticFile } from '@/platform/staticFile'

type PageFiles = Record<string, () => Promise<{ default: Component }>>

/** Every file below `pages` is a page, at its own path; those of `dev` stay out of a deployed build. */
const files: PageFiles = {
  ...import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!./pages/dev/**']),
  ...(__SANDBOX__ ? import.meta.glob<{ default: Component }>('./pages/dev/*.vue') : {}),
}

const tab = (path: string, text: string, icon: string, selectedIcon: string) => ({
  path: `pages/${path}`,
  text,
  icon: staticFile(`${icon}.png`),
  selectedIcon: staticFile(`${selectedIcon}.png`),
})

export const setUpPages = (): void =>
  configurePages({
    pages: Object.fromEntries(Object.entries(files).map(([file, load]) => [file.slice(2, -4), load])),
    tabs: [
      tab('index', '首页', 'icon_01_y', 'icon_01_n'),
      tab('service', '工程中心', 'icon_02_y', 'icon_02_n'),
      tab('videoBuy', '视频直采', 'videoBuy', 'videoBuyGreen'),
      tab('trading', '需求市场', 'icon_04_y', 'icon_04_n'),
      tab('member', '我的', 'icon_05_y', 'icon_05_n'),
    ],
    privateQuery: {
      'pages/member': ['key', 'username', 'userid'],
      'pages/seller/index': ['key', 'seller_name', 'store_name'],
      // Who somebody is at QQ, WeChat or Weibo.
      'pages/main/oauthLogin': true,
      'pages/web/otherLogin': true,
      'pages/web/bindPhone': true,
      'pages/web/bindAccount': true,
      'pages/web/h5BindPhone': true,
      'pages/web/h5BindAccount': true,
    },
  })
