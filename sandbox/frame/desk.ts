/*
 * Answers the rooms of the tester's desk: `state` gives a snapshot of the world as JSON, while
 * `faults`, `payments` and `seller` change the world on the methods named here. Whatever matches
 * none of these, a GET of `faults` for instance, falls through to the HTML page. That page is
 * built anew from the world on each load, and its script posts back to the same rooms and then
 * reloads to show the result. Nothing is kept here between requests.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { logins } from '../data/logins'
import { now } from '../data/random'
import { samples } from '../data/samples'
import type { Payment } from '../records'
import { receivePayment } from '../rows/orders/payments'
import { sellerSteps } from '../rows/sellerSteps'
import type { World } from '../world'
import { readJson } from './body'
import { isFault } from './faults'

/** The tester's desk: codes that a phone would have received, the log of requests, and switches for faults. */
export async function desk(world: World, room: string, request: IncomingMessage, response: ServerResponse): Promise<void> {
  // Ends the response, so a status code other than 200 has to be set before this is called.
  const json = (value: unknown) => {
    response.setHeader('content-type', 'application/json; charset=utf-8')
    response.end(JSON.stringify(value))
  }
  if (room === 'state') return json(stateOf(world))
  if (room === 'faults' && request.method === 'DELETE') {
    world.faults = []
    return json(world.faults)
  }
  if (room === 'faults' && request.method === 'POST') {
    const fault = await readJson(request)
    // A body that is no fault leaves the list as it was; the reply is still the list, but with
    // status 400.
    if (isFault(fault)) world.faults.push(fault)
    else response.statusCode = 400
    return json(world.faults)
  }
  if (room === 'payments' && request.method === 'POST') {
    receivePayment(world, (await readJson(request)) as Payment)
    return json(world.payments)
  }
  if (room === 'seller' && request.method === 'POST') {
    const wanted = (await readJson(request)) as { id?: string }
    // The steps are worked out afresh for each request, so an id from a page loaded earlier may no
    // longer be among them. That gives 404 with `{}`, as JSON leaves out the undefined `done`.
    const step = sellerSteps(world).find(({ id }) => id === wanted.id)
    if (step) step.take()
    else response.statusCode = 404
    return json({ done: step?.text })
  }
  response.setHeader('content-type', 'text/html; charset=utf-8')
  response.end(deskPage(world))
}

/**
 * The captchas are a Map, which JSON would write as an empty object, hence the conversion.
 */
const stateOf = (world: World) => ({
  smsCodes: world.smsCodes,
  captchas: Object.fromEntries(world.captchas),
  requests: world.requests,
  cart: world.cart,
  orders: world.orders,
  refunds: world.refunds,
  cases: world.cases,
  ledger: world.ledger,
  payments: world.payments,
  faults: world.faults,
})

/**
 * Derived from the function, so the type follows when a field is added to the snapshot.
 */
export type SandboxState = ReturnType<typeof stateOf>

/**
 * Turns the four signs into numeric references, `<` into `&#60;` for example, so a value can also
 * stand inside a double-quoted attribute. Single quotes pass unchanged.
 */
const safe = (value: unknown) => String(value).replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/**
 * Only the cells are escaped; the title and the heads go in as they are, so they should be fixed
 * text.
 */
const table = (title: string, heads: string[], rows: unknown[][]) => `
  <h2>${title}</h2>
  <table><tr>${heads.map((head) => `<th>${head}</th>`).join('')}</tr>
  ${rows.map((row) => `<tr>${row.map((cell) => `<td>${safe(cell)}</td>`).join('')}</tr>`).join('')}</table>`

/**
 * The codes of those cards that have the given field set, in one line of text.
 */
const codes = (world: World, kind: 'templateId' | 'redPacket') =>
  world.cardCodes.flatMap((card) => (card[kind] ? [card.code] : [])).join(' · ')

/**
 * Codes and captchas are cut to the last ten and five and reversed, so the newest stands on top. A
 * form yields strings only, which is why the script turns `times` into a number before it posts a
 * fault. The links to samples count from one: the first leads to goods 101, the third to 301.
 */
const deskPage = (world: World) => `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>沙盒后台</title>
<style>
  body { font: 15px/1.6 system-ui; margin: 0 auto; padding: 16px; max-width: 720px; color: #12194c }
  h2 { font-size: 16px; margin: 24px 0 8px } table { width: 100%; border-collapse: collapse }
  th, td { text-align: left; padding: 6px 8px; border-bottom: 1px solid #e4e8ea } th { font-weight: normal; color: #6b7a82 }
  input, select, button { font: inherit; padding: 4px 8px; margin: 0 4px 8px 0 }
  button { background: #2cb476; color: #fff; border: 0; border-radius: 4px }
</style>
<h1>沙盒后台</h1><p><a href="/m/">打开商城</a></p>
${table('账号', ['身份', '账号', '手机号', '密码', '支付密码'], logins.map((one) => [one.who, one.name, one.phone, one.password, one.payPassword]))}
${table('短信验证码', ['手机号', '验证码', '用途'], world.smsCodes.slice(-10).reverse().map((one) => [one.phone, one.code, one.purpose]))}
${table('图形验证码', ['编号', '文字'], [...world.captchas].slice(-5).reverse())}
${table('卡密', ['代金券', '红包'], [[codes(world, 'templateId'), codes(world, 'redPacket')]])}
<h2>商家待办</h2>
<table>${sellerSteps(world).map(({ id, about, text, page }) => `<tr><td>${safe(about)}<td style="white-space: nowrap">${page ? `<a href="/m${safe(page)}">商家端</a>` : ''}<td style="width: 9em"><button data-step="${safe(id)}">${safe(text)}</button>`).join('')}</table>
<h2>故障开关</h2>
<form id="fault">
  <input name="action" value="*" aria-label="接口" list="actions">
  <datalist id="actions">${[...new Set(world.requests.map((one) => one.action))].map((action) => `<option>${safe(action)}`).join('')}</datalist>
  <select name="kind" aria-label="故障"><option value="slow">变慢<option value="lost">断网<option value="unanswered">已办但无回音
    <option value="refuse">拒绝<option value="expire">登录过期<option value="end">登录失效<option value="garbage">乱码</select>
  <input name="times" type="number" min="1" value="1" aria-label="次数" style="width: 4em"><button>打开</button>
</form>
${table('等待中的故障', ['接口', '故障', '次数'], world.faults.map((one) => [one.action, one.kind, one.times ?? 1]))}
<h2>各类商品</h2>
<p>${samples(now()).map((one, place) => `<a href="/m/pages/main/item?goodsid=${place + 1}01">${one.shows}</a>`).join(' · ')}</p>
<script>
  for (const button of document.querySelectorAll('[data-step]')) button.onclick = async () => {
    await fetch('/mo_bile/sandbox/seller', { method: 'POST', body: JSON.stringify({ id: button.dataset.step }) })
    location.reload()
  }
  document.querySelector('#fault').onsubmit = async (event) => {
    event.preventDefault()
    const fault = Object.fromEntries(new FormData(event.target))
    await fetch('/mo_bile/sandbox/faults', { method: 'POST', body: JSON.stringify({ ...fault, times: Number(fault.times) }) })
    location.reload()
  }
</script>`
