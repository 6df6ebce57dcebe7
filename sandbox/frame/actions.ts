/*
 * Answers one request of the client: gathers address and form into one set of fields, notes the
 * request, lets a planned fault step in, runs the controller's action and sends its envelope. The
 * note comes before the fault, so `world.requests` also shows requests that were never answered.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { World } from '../world'
import { readForm } from './body'
import { Answer, Refusal, type Call, type Controller, type Fields } from './controller'
import { takeFault } from './faults'
import { keepFile } from './files'
import { ownerOf } from './sessions'

/**
 * Loaded at start and kept by path. `run` builds the same path from the controller's name, so a
 * new file in the folder is found without being listed.
 */
const controllers = import.meta.glob<Controller>('../controllers/*.ts', { eager: true, import: 'default' })

const wait = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds))
/** Pictures have another address in each reply, as storages sign them. What forms bring back is the plain one. */
const signed = (text: string) => text.replace(/([",])(\/mo_bile\/(?:picture|file)\/[^",?\\]+)(?=[",])/g, (_, before: string, address: string) => `${before}${address}?sign=${Math.random()}`)
/**
 * The pattern allows e and minus because Math.random() can print as 1.2e-7.
 */
const unsigned = (text: string) => text.replace(/\?sign=[\d.e-]+/g, '')

const json = (envelope: Record<string, unknown>) => new Answer('application/json', envelope)

export async function answerAction(world: World, address: URL, request: IncomingMessage, response: ServerResponse) {
  const form = await readForm(request)
  const data: Fields = Object.fromEntries([...address.searchParams].flatMap(([name, value]) => (name === 'app' || name === 'zeb' ? [] : [[name, unsigned(value)]])))
  const files: Call['files'] = {}
  for (const [name, value] of form) {
    // Repeated fields whose name ends in [] are joined: 3 and 5 become "3,5". For other names the
    // last one wins, and the form wins over the address, which was read first.
    if (typeof value === 'string') data[name] = name.endsWith('[]') && data[name] ? `${data[name]},${value}` : unsigned(value)
    else files[name] = await keepFile(world, value)
  }

  const controller = address.searchParams.get('app') ?? ''
  const action = address.searchParams.get('zeb') || 'index'
  const name = `${controller}/${action}`
  world.requests.push({ action: name, fields: withoutPasswords(data) })

  const fault = takeFault(world, name)
  // A lost request never reaches its action, while an unanswered one runs it and breaks off
  // afterwards, so what the action changed stays changed.
  if (fault?.kind === 'lost') return breakOff(response)
  if (fault?.kind === 'slow') await wait(fault.milliseconds ?? 1000)
  if (fault?.kind === 'garbage') return send(response, new Answer('text/html', '<h1>502 Bad Gateway</h1>'))
  if (fault?.kind === 'refuse') return send(response, json({ code: 200, datas: { error: fault.text ?? '操作失败，请稍后再试' } }))
  if (fault?.kind === 'expire') {
    const session = world.sessions.get(data.key ?? '')
    // The session stays in the map, only marked; `end` below deletes it.
    if (session) session.expired = true
    return send(response, json({ code: 200, login: '-1', datas: { error: '登录已过期' } }))
  }
  if (fault?.kind === 'end') {
    world.sessions.delete(data.key ?? '')
    return send(response, json({ code: 200, login: '-2', datas: { error: '登录已失效，请重新登录' } }))
  }

  const answer = await run(controller, action, callOf(world, address.origin, data, files))
  if (fault?.kind === 'unanswered') return breakOff(response)
  // Signs go in after stringify, as their pattern looks for the quotes and commas around an
  // address.
  send(response, typeof answer.body !== 'string' ? new Answer(answer.type, signed(JSON.stringify(answer.body))) : answer)
}

/** Browsers silently repeat a request whose reply has not begun. */
function breakOff(response: ServerResponse): void {
  // The header promises 100 bytes and one is sent, so the client sees a broken reply and not a
  // short one. The connection is destroyed only in the callback, once that byte has been handed
  // on.
  response.writeHead(200, { 'content-length': 100 })
  response.write('{', () => response.destroy())
}

async function run(controller: string, action: string, call: Call): Promise<Answer> {
  const { world, data } = call
  const actions = controllers[`../controllers/${controller}.ts`]
  // Both names come from the request; hasOwn keeps inherited ones such as toString from being run
  // as actions.
  const act = actions && Object.hasOwn(actions, action) ? actions[action] : undefined
  if (!act) {
    console.error(`sandbox: nothing answers ${controller}/${action}; it belongs into sandbox/controllers/${controller}.ts`)
    return json({ code: 200, datas: { error: `沙盒后台还没有 ${controller}/${action}` } })
  }
  try {
    const result = await act(call)
    const { type, body } = result instanceof Answer ? result : json({ code: 200, datas: result })
    // Guests get what they ask for, and "not signed in" beside it.
    return new Answer(type, typeof body === 'string' || world.sessions.has(data.key ?? '') ? body : { login: 0, ...body })
  } catch (error) {
    // A refusal is an expected reply: its envelope goes out as it stands, without the guests'
    // login: 0.
    if (error instanceof Refusal) return json(error.envelope)
    console.error(`sandbox: ${controller}/${action} failed`, error)
    return json({ code: 500, datas: { error: '沙盒后台出错，请看服务器日志' } })
  }
}

function callOf(world: World, site: string, data: Fields, files: Call['files']): Call {
  const owned = <Owner extends { id: number }>(owners: Owner[], id: number): Owner => {
    const owner = owners.find((one) => one.id === id)
    if (!owner) throw new Refusal({ code: 200, login: '-2', datas: { error: '账号不存在' } })
    return owner
  }
  return {
    world,
    site,
    data,
    files,
    // Getters look up the owner only when an action asks, so actions that don't need one work for
    // guests, and a refusal thrown here lands in the catch of `run`. Spreading the call into a
    // copy would read them all at once.
    get member() {
      return owned(world.members, ownerOf(world, 'buyer', data.key))
    },
    get seller() {
      return owned(world.sellers, ownerOf(world, 'seller', data.key))
    },
    get visitor() {
      return world.sessions.get(data.key ?? '')?.kind === 'buyer' ? this.member : undefined
    },
  }
}

function send(response: ServerResponse, { type, body }: Answer): void {
  response.setHeader('content-type', `${type}; charset=utf-8`)
  response.setHeader('cache-control', 'no-store')
  response.end(typeof body === 'string' ? body : JSON.stringify(body))
}

/**
 * Catches passwd, Password or payPwd wherever it stands in the name. Only this copy is masked; the
 * action still gets the real value.
 */
const withoutPasswords = (data: Fields): Record<string, string> =>
  Object.fromEntries(Object.entries(data).map(([name, value = '']) => [name, /passw|pwd/i.test(name) ? '•••' : value]))
