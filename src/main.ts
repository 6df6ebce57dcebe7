import { createApp } from 'vue'
import App from './App.vue'
import { prepareFirstPages, setUpPages } from './pages'
import { startApp } from '@/common/app'
import { forgetEarly } from '@/platform/http'
import { knowInert } from '@/platform/inert'
import { painted } from '@/platform/paint'
import { firstPageDrawn, isFirstPage, listPages, startHistory, topPage } from '@/platform/pages'
import { drawRpx } from '@/platform/rpx'
import { guardTaps } from '@/platform/taps'
// Before our own styles: a control that is loaded later must not bring its colours over ours.
import 'vant/es/style/base.css'
import '@/styles/index.css'

if (__SANDBOX__) (await import('@/platform/native/sandbox')).playNativeApp()

knowInert()
setUpPages()
// An address without a page opens the home tab. Whether it has one is told by the list, whose loss the page itself reports.
if (!isFirstPage(location.pathname.replace(/^\/m\b/, ''))) await listPages().catch(() => {})
startHistory('/m')
guardTaps()
// The page's file says where its bars stand: drawn without it, they would move.
await topPage.value?.load()

const app = createApp(App)
app.config.globalProperties.$rpx = drawRpx
app.mount('#app')
void firstPageDrawn.then(async () => {
  document.getElementById('launch')?.remove()
  await painted()
  forgetEarly()
  startApp()
  // A tap before that fetches them as well.
  listPages().catch(() => {}).finally(prepareFirstPages)
})
