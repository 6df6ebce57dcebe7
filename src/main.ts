import { createApp } from 'vue'
import App from './App.vue'
import { setUpPages } from './pages'
import { startApp } from '@/common/app'
import { letMouseSwipe } from '@/platform/mouse'
import { firstPageDrawn, startHistory, topPage } from '@/platform/pages'
import { tidyPhoneNumbers } from '@/platform/phoneNumbers'
import { drawRpx } from '@/platform/rpx'
// Before our own styles: a control that is loaded later must not bring its colours over ours.
import 'vant/es/style/base.css'
import '@/styles/index.css'

if (__SANDBOX__) (await import('@/platform/native/sandbox')).playNativeApp()

setUpPages()
startHistory('/m')
letMouseSwipe()
tidyPhoneNumbers()
// The page's file says where its bars stand: drawn without it, they would move.
await topPage.value?.load()

const app = createApp(App)
app.config.globalProperties.$rpx = drawRpx
app.mount('#app')
void firstPageDrawn.then(() => {
  document.getElementById('launch')?.remove()
  startApp()
})
