import { buyerSession, getChatCount, sellerSession } from '@/common/app'
import { modal } from '@/platform/dialogs'
import { onShow, onTitleButton, pushPage, usePage } from '@/platform/pages'
import { readStorage } from '@/platform/storage'

/** Whoever is signed in as a store, and not as a buyer, talks as that store. */
export const isOnlyStore = () => !buyerSession.key() && Boolean(sellerSession.key())

/** The conversations of whoever is signed in; nothing for a guest. */
export const chatList = () => (isOnlyStore() ? '/pages/seller/chatlist' : buyerSession.key() && '/pages/my/chatlist')

/** The dot on the title bar's button to the conversations: something is unread. */
export function useChatDot(place = 0): void {
  const { window } = usePage()
  onShow(async () => {
    await getChatCount()
    window.buttons![place]!.dot = isOnlyStore() ? Boolean(await (await import('./calls')).hasStoreNews()) : Number(readStorage('chat_count')) > 0
  })
}

/** The same with the button itself, which asks guests to sign in. */
export function useChatButton(place = 0): void {
  useChatDot(place)
  onTitleButton(async (index) => {
    if (index !== place) return
    const list = chatList()
    if (list) return pushPage(list)
    const signIn = await modal({ title: '提示', text: '您还没有登入,请先登入后操作', cancelText: '取消', confirmText: '登入' })
    if (signIn) buyerSession.openLogin()
  })
}
