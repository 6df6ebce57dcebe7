/** HTTP as the back end speaks it: form fields out, JSON or text in, whatever the status. */

type FieldValue = string | number | boolean | null | undefined
/** A list is sent as one field for each of its values; an empty one as an empty field. */
export type FormFields = Record<string, FieldValue | readonly (string | number)[]>

export interface Answer {
  status: number
  /** Parsed when it is JSON, else the text. */
  body: unknown
}

interface HttpRequest {
  url: string
  method?: 'GET' | 'POST'
  fields?: FormFields
  /** Sent with GET; a POST always carries a form. */
  headers?: Record<string, string>
}

interface HttpUpload {
  url: string
  name: string
  file: Blob
  fields?: FormFields
  onProgress?: (percent: number) => void
}

const longestWait = 60_000

/** `AbortSignal.timeout` is younger than many phones. */
function inTime(): AbortSignal {
  const waiting = new AbortController()
  setTimeout(() => waiting.abort(), longestWait)
  return waiting.signal
}

const present = (fields: FormFields = {}): [string, string][] =>
  Object.entries(fields).flatMap(([name, value]) => {
    if (value === undefined || value === null) return []
    const values = Array.isArray(value) && value.length ? (value as readonly (string | number)[]) : [value]
    return values.map((one): [string, string] => [name, String(one)])
  })

function withQuery(url: string, fields?: FormFields): string {
  const query = new URLSearchParams(present(fields)).toString()
  if (!query) return url
  return url + (url.includes('?') ? '&' : '?') + query
}

/** An answer that came, whole: what is drawn from it then needs no further turn of the browser. */
interface Reading {
  status: number
  text: string
}
const readAnswer = async (response: Response): Promise<Reading> => ({ status: response.status, text: await response.text() })

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

interface EarlyAnswer {
  answer: Promise<Reading>
  isAlong: boolean
}
interface EarlyWindow {
  earlyAnswers?: Map<string, EarlyAnswer>
}
const early = window as EarlyWindow

/** GET says all in the address, POST in its form. */
const wordsOf = ({ url, method, fields }: HttpRequest): { address: string; form?: URLSearchParams } =>
  method === 'POST' ? { address: url, form: new URLSearchParams(present(fields)) } : { address: withQuery(url, fields) }

const ask = ({ address, form }: ReturnType<typeof wordsOf>, headers?: Record<string, string>): Promise<Reading> =>
  fetch(address, { ...(form ? { method: 'POST', body: form } : { headers }), signal: inTime() }).then(readAnswer)

/**
 * Sends a request whose asker is still to come. `picture` finds the address of the first picture in the answer's text,
 * which `show` gets as soon as it is known. What comes along with the page itself (`isAlong`) is drawn in one go with it;
 * other answers wait for a turn of their own, so that a slow phone can hear a tap in between.
 */
export function askEarly(question: HttpRequest, isAlong: boolean, picture: RegExp | undefined, show: (picture: HTMLImageElement) => void): void {
  const words = wordsOf(question)
  const answer = ask(words)
  answer
    .then(({ text }) => {
      const found = picture?.exec(text)?.[1]
      // The browser then has it, or has it under way, when the page draws it.
      if (found) show(Object.assign(new Image(), { fetchPriority: 'high', src: JSON.parse(`"${found}"`) as string }))
    })
    .catch(() => {})
  ;(early.earlyAnswers ??= new Map()).set(nameOf(words), { answer, isAlong })
}
const nameOf = ({ address, form }: ReturnType<typeof wordsOf>) => `${address} ${form ?? ''}`

/** An answer serves once; asked for again it is to be new. */
function takeEarly(name: string): Promise<Reading> | undefined {
  const found = early.earlyAnswers?.get(name)
  early.earlyAnswers?.delete(name)
  return found?.isAlong ? found.answer : found?.answer.then((reading) => new Promise((resolve) => setTimeout(() => resolve(reading))))
}

/** What nobody has asked for by now would be old. */
export const forgetEarly = (): void => void delete early.earlyAnswers

/** Null when no reply came. */
export async function request({ headers, ...question }: HttpRequest): Promise<Answer | null> {
  const words = wordsOf(question)
  try {
    const { status, text } = await ((!headers && takeEarly(nameOf(words))) || ask(words, headers))
    return { status, body: parse(text) }
  } catch {
    return null
  }
}

/** A scaled picture has no name, and the back end tells kinds of files by their ending. */
const fileName = (file: Blob): string => (file instanceof File ? file.name : `file.${file.type.split('/')[1] || 'bin'}`)

/** Null when no reply came. */
export function upload({ url, name, file, fields, onProgress }: HttpUpload): Promise<Answer | null> {
  const form = new FormData()
  present(fields).forEach(([field, value]) => form.append(field, value))
  form.append(name, file, fileName(file))

  return new Promise((resolve) => {
    // Fetch does not report the progress of what it sends.
    const transfer = new XMLHttpRequest()
    transfer.open('POST', url)
    // Files need longer than forms.
    transfer.timeout = 5 * longestWait
    if (onProgress) {
      transfer.upload.onprogress = ({ lengthComputable, loaded, total }) => {
        if (lengthComputable && total) onProgress(Math.round((loaded / total) * 100))
      }
    }
    transfer.onload = () => resolve({ status: transfer.status, body: parse(transfer.responseText) })
    transfer.onerror = transfer.onabort = transfer.ontimeout = () => resolve(null)
    transfer.send(form)
  })
}
