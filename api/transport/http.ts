import { learnServiceTime } from '@quorvex/platform/serviceTime'
import { isWhole } from '@quorvex/platform/wholeAnswer'
import { readJson } from './readJson'

export type HttpMethod = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

export type HttpRequest = {
  method: HttpMethod
  url: string
  /** Undefined and null are left out; 0, false and "" are sent. */
  query?: Record<string, unknown>
  /** Sent as JSON: undefined is left out, null is sent. */
  body?: unknown
  /** Override the shared headers of all requests; undefined removes a header. */
  headers?: Record<string, string | undefined>
  /**
   * By default, `readJson` parses the response body and corrects its types. "json" only parses it, "text"
   * returns it as it is.
   */
  answerAs?: 'json' | 'text'
}

export type HttpResponse = { status: number; data: unknown }

/**
 * A failed request. It never contains the request's headers and body, because they hold tokens, passwords and
 * PINs, and errors end up in logs and on the screen.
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
 * No usable response arrived: none at all, a gateway's error page or truncated JSON. The service may have
 * processed the request all the same.
 */
export class UnansweredError extends ApiError {
  override name = 'UnansweredError'
}

/** The service responded with an error, so it hasn't done what was requested. */
export class RefusedError extends ApiError {}

/** A temporary refusal: an error inside the service (5xx) or too many requests (429). A retry may succeed. */
export class ServiceFault extends RefusedError {}

/**
 * Refused because of the player, not because of the request (401, 403): they are signed out, for example, or
 * their account is on hold.
 */
export class AccessError extends RefusedError {}

/** The requested record doesn't exist, or this player may not see it (404). A retry doesn't help. */
export class NotFoundError extends RefusedError {}

/**
 * Whether the service refused the request because of its content, such as a wrong code. Other errors say
 * nothing about the content.
 */
export function isVerdict(failure: unknown): failure is RefusedError {
  const saysNothing = failure instanceof ServiceFault || failure instanceof AccessError
  return failure instanceof RefusedError && !saysNothing
}

const ACCESS = [401, 403]
const NOT_FOUND = 404
const TOO_MANY_CALLS = 429
/**
 * Whether the status comes from a gateway that got no response from the service. The service may still be
 * processing the request.
 */
const isGateway = (status: number) =>
  (status >= 502 && status <= 504) || (status >= 520 && status <= 527)

/**
 * Receives each error response before the caller does. Returns another response in its place, or throws.
 * `sentBy` is the Authorization header that the request was sent with.
 */
export type RefusalHandler = (
  failure: ApiError,
  request: HttpRequest,
  sentBy: string | undefined,
) => Promise<HttpResponse>

/** The timeout of a request. Without it, a request on a broken connection could stay pending forever. */
const LONGEST_CALL_MS = 30_000

export const sharedHeaders: Record<string, string> = {}

let refusalHandler: RefusalHandler | undefined

export function handleRefusals(handler: RefusalHandler | undefined) {
  refusalHandler = handler
}

/** Sends a request and returns the response body. */
export async function request<Answer>(call: HttpRequest): Promise<Answer> {
  // The handler at the time of sending, because another player may be signed in when the response arrives.
  const handler = refusalHandler
  const sentBy = sharedHeaders.Authorization
  const response = await transmit(call).catch(failure => {
    if (!handler || !(failure instanceof ApiError) || !failure.response) throw failure
    return handler(failure, call, sentBy)
  })
  return response.data as Answer
}

/** Sends a request without involving the refusal handler. */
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
    // The browser's cache would keep the player's data on the disk. It would also delay a GET request while
    // an identical one is in flight, even if that one never gets a response.
    cache: call.method === 'GET' ? 'no-store' : undefined,
    signal: limit.signal,
  }).finally(() => clearTimeout(timer))
  if (response.ok) {
    // An empty response to a GET request is valid, but a truncated one isn't.
    if (call.method === 'GET' && !isWhole(response, text))
      throw new UnansweredError('Network Error')
    return { status: response.status, data: readAnswer(text, call) }
  }

  // An error body that isn't JSON stays a string.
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
    // A response to a GET request may come from a cache, with the date at which it was stored there.
    learnServiceTime(response.headers.get('date'), { mayBeOld: init.method === 'GET' })
    return { response, text: await response.text() }
  } catch {
    throw new UnansweredError('Network Error')
  }
}

/**
 * Reads the body of a successful response. Status 2xx means that the service has processed the request, so a
 * body without data, such as "" or "OK", becomes {}. An HTML page or truncated JSON throws.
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
