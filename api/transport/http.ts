import { learnServiceTime } from '@quorvex/platform/serviceTime'
import { isWhole } from '@quorvex/platform/wholeAnswer'
import { readJson } from './readJson'

/** The one HTTP client. Every call of the package goes through `request`. */

export type HttpMethod = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

export type HttpRequest = {
  method: HttpMethod
  url: string
  /** Keys that are absent or null are left out; 0, false and "" are sent. */
  query?: Record<string, unknown>
  /** Sent as JSON: absent keys are left out, null is sent. */
  body?: unknown
  /** Replaces shared headers for this request; undefined takes one off. */
  headers?: Record<string, string | undefined>
  /** By default, `readJson` reads the body as a typed record. "json" is only parsed. */
  answerAs?: 'json' | 'text'
}

export type HttpResponse = { status: number; data: unknown }

/**
 * A failed call. It never holds the request: headers and bodies carry tokens, passwords and PINs,
 * and errors end up in consoles and toasts.
 */
export class ApiError extends Error {
  status?: number
  response?: HttpResponse

  constructor(message: string, failed: { status?: number; response?: HttpResponse } = {}) {
    super(message)
    this.name = 'ApiError'
    if (failed.status !== undefined) this.status = failed.status
    if (failed.response) this.response = failed.response
  }
}

/**
 * Nobody knows what became of the call: no answer came, or a page or half a text in its place. What it
 * asked for may have been done all the same.
 */
export class UnansweredError extends ApiError {
  override name = 'UnansweredError'
}

/** The service answered that it didn't do it, whatever the status. */
export class RefusedError extends ApiError {}

/** It couldn't just then, for a fault of its own or too many calls: asked again later, it may. */
export class ServiceFault extends RefusedError {}

/** It is about who asks, whatever they ask for: they are signed out, say, or their account is on hold. */
export class AccessError extends RefusedError {}

/** There is no such thing, or none that this player may see: asking again doesn't help. */
export class NotFoundError extends RefusedError {}

/** Whether the service has judged what was sent, and found it wrong. Whatever else failed says nothing about that. */
export function isVerdict(failure: unknown): failure is RefusedError {
  const saysNothing = failure instanceof ServiceFault || failure instanceof AccessError
  return failure instanceof RefusedError && !saysNothing
}

const ACCESS = [401, 403]
const NOT_FOUND = 404
const TOO_MANY_CALLS = 429
/** What a gateway says, in whatever words, when the service gave it no answer: the service may still be at it. */
const isGateway = (status: number) =>
  (status >= 502 && status <= 504) || (status >= 520 && status <= 527)

/**
 * Sees each failed answer first; gives another answer in its place, or throws. `sentBy` is the token that the
 * call carried.
 */
export type RefusalHandler = (
  failure: ApiError,
  request: HttpRequest,
  sentBy: string | undefined,
) => Promise<HttpResponse>

/** A connection can die without a word: nobody waits for it longer than this. */
const LONGEST_CALL_MS = 30_000

export const sharedHeaders: Record<string, string> = {}

let refusalHandler: RefusalHandler | undefined

export function handleRefusals(handler: RefusalHandler | undefined) {
  refusalHandler = handler
}

/** Sends a request and gives the answer's body. */
export async function request<Answer>(call: HttpRequest): Promise<Answer> {
  // The handler of the moment of sending: a refusal may come back into another player's session.
  const handler = refusalHandler
  const sentBy = sharedHeaders.Authorization
  const response = await transmit(call).catch(failure => {
    if (!handler || !(failure instanceof ApiError) || !failure.response) throw failure
    return handler(failure, call, sentBy)
  })
  return response.data as Answer
}

/** One exchange with the service, past the refusal handler. */
export async function transmit(call: HttpRequest): Promise<HttpResponse> {
  const headers: Record<string, string> = {}
  for (const [name, value] of Object.entries({ ...sharedHeaders, ...call.headers })) {
    if (value !== undefined) headers[name] = value
  }
  const hasBody = call.body !== undefined
  if (hasBody) headers['Content-Type'] = 'application/json'

  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), LONGEST_CALL_MS)
  const { response, text } = await exchange(call.url + queryText(call.query), {
    method: call.method,
    headers,
    body: hasBody ? JSON.stringify(call.body) : undefined,
    // Browsers would leave what a player reads on the disk, for whoever uses it next. And they hold back a
    // read while the same is under way, even when that will never be answered.
    cache: call.method === 'GET' ? 'no-store' : undefined,
    signal: limit.signal,
  }).finally(() => clearTimeout(timer))
  if (response.ok) {
    // What is asked for may be nothing; half an answer isn't that.
    if (call.method === 'GET' && !isWhole(response, text))
      throw new UnansweredError('Network Error')
    return { status: response.status, data: readAnswer(text, call) }
  }

  // A refusal that is no JSON is handed on as text.
  const data = parsed(text) ?? (text || undefined)
  const message = `Request failed with status code ${response.status}`
  const failed = { status: response.status, response: { status: response.status, data } }
  if (isGateway(response.status)) throw new UnansweredError(message, failed)
  if (response.status === NOT_FOUND && isRecord(data)) throw new NotFoundError(message, failed)
  if (ACCESS.includes(response.status)) throw new AccessError(message, failed)
  const mayPass = response.status >= 500 || response.status === TOO_MANY_CALLS
  throw new (mayPass ? ServiceFault : RefusedError)(message, failed)
}

async function exchange(url: string, init: RequestInit) {
  try {
    const response = await fetch(url, init)
    // What was read may come from a cache, with the time at which that had it.
    learnServiceTime(response.headers.get('date'), { mayBeOld: init.method === 'GET' })
    return { response, text: await response.text() }
  } catch {
    throw new UnansweredError('Network Error')
  }
}

/**
 * An accepted call has been done, whatever its answer: one without a record, such as an empty one or "OK",
 * reads as a record without fields.
 */
function readAnswer(text: string, { answerAs }: HttpRequest): unknown {
  const start = text.trimStart()[0] ?? ''
  if (start === '<') throw new UnansweredError('Network Error')
  if (answerAs === 'text') return text
  const answer = parsed(text, answerAs === 'json' ? JSON.parse : readJson)
  if (answer === undefined && '{["'.includes(start) && start)
    throw new UnansweredError('Network Error')
  return answer ?? {}
}

function queryText(query: Record<string, unknown> = {}): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
  return pairs.length > 0 ? `?${pairs.join('&')}` : ''
}

function parsed(text: string, parse: (text: string) => unknown = readJson): unknown {
  try {
    return parse(text)
  } catch {
    return undefined
  }
}

function isRecord(value: unknown): boolean {
  return typeof value === 'object' && value !== null
}
