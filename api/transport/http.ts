import { isComplete } from '@quorvex/platform/completeResponse'
import { learnServiceTime } from '@quorvex/platform/serviceTime'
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
  responseType?: 'json' | 'text'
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
export function isInputRefused(failure: unknown): failure is RefusedError {
  const isOtherFailure = failure instanceof ServiceFault || failure instanceof AccessError
  return failure instanceof RefusedError && !isOtherFailure
}

const ACCESS_STATUSES = [401, 403]
const NOT_FOUND = 404
const TOO_MANY_REQUESTS = 429
/**
 * Whether the status comes from a gateway that got no response from the service. The service may still be
 * processing the request.
 */
const isGateway = (status: number) =>
  (status >= 502 && status <= 504) || (status >= 520 && status <= 527)

/**
 * Receives each error response before the caller does. Returns another response in its place, or throws.
 * `sentAuthorization` is the Authorization header that the request was sent with.
 */
export type RefusalHandler = (
  failure: ApiError,
  request: HttpRequest,
  sentAuthorization: string | undefined,
) => Promise<HttpResponse>

/** The timeout of a request. Without it, a request on a broken connection could stay pending forever. */
const TIMEOUT_MS = 30_000

export const sharedHeaders: Record<string, string> = {}

let refusalHandler: RefusalHandler | undefined

export function setRefusalHandler(handler: RefusalHandler | undefined) {
  refusalHandler = handler
}

/** Sends a request and returns the response body. */
export async function request<Data>(httpRequest: HttpRequest): Promise<Data> {
  // The handler at the time of sending, because another player may be signed in when the response arrives.
  const handler = refusalHandler
  const sentAuthorization = sharedHeaders.Authorization
  const response = await sendRequest(httpRequest).catch(failure => {
    if (!handler || !(failure instanceof ApiError) || !failure.response) throw failure
    return handler(failure, httpRequest, sentAuthorization)
  })
  return response.data as Data
}

/** Sends a request without involving the refusal handler. */
export async function sendRequest(httpRequest: HttpRequest): Promise<HttpResponse> {
  const headers: Record<string, string> = {}
  for (const [name, value] of Object.entries({ ...sharedHeaders, ...httpRequest.headers })) {
    if (value !== undefined) headers[name] = value
  }
  const hasBody = httpRequest.body !== undefined
  if (hasBody) headers['Content-Type'] = 'application/json'

  const timeout = new AbortController()
  const timer = setTimeout(() => timeout.abort(), TIMEOUT_MS)
  const { response, text } = await fetchText(httpRequest.url + queryString(httpRequest.query), {
    method: httpRequest.method,
    headers,
    body: hasBody ? JSON.stringify(httpRequest.body) : undefined,
    // The browser's cache would keep the player's data on the disk. It would also delay a GET request while
    // an identical one is in flight, even if that one never gets a response.
    cache: httpRequest.method === 'GET' ? 'no-store' : undefined,
    signal: timeout.signal,
  }).finally(() => clearTimeout(timer))
  if (response.ok) {
    // An empty response to a GET request is valid, but a truncated one isn't.
    if (httpRequest.method === 'GET' && !isComplete(response, text))
      throw new UnansweredError('Network Error')
    return { status: response.status, data: readBody(text, httpRequest) }
  }

  // An error body that isn't JSON stays a string.
  const data = tryParse(text) ?? (text || undefined)
  const message = `Request failed with status code ${response.status}`
  const failed = { status: response.status, response: { status: response.status, data } }
  if (isGateway(response.status)) throw new UnansweredError(message, failed)
  if (response.status === NOT_FOUND && isObject(data)) throw new NotFoundError(message, failed)
  if (ACCESS_STATUSES.includes(response.status)) throw new AccessError(message, failed)
  const isTransient = response.status >= 500 || response.status === TOO_MANY_REQUESTS
  throw new (isTransient ? ServiceFault : RefusedError)(message, failed)
}

async function fetchText(url: string, init: RequestInit) {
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
function readBody(text: string, { responseType }: HttpRequest): unknown {
  const start = text.trimStart()[0] ?? ''
  if (start === '<') throw new UnansweredError('Network Error')
  if (responseType === 'text') return text
  const data = tryParse(text, responseType === 'json' ? JSON.parse : readJson)
  if (data === undefined && '{["'.includes(start) && start)
    throw new UnansweredError('Network Error')
  return data ?? {}
}

function queryString(query: Record<string, unknown> = {}): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
  return pairs.length > 0 ? `?${pairs.join('&')}` : ''
}

function tryParse(text: string, parse: (text: string) => unknown = readJson): unknown {
  try {
    return parse(text)
  } catch {
    return undefined
  }
}

function isObject(value: unknown): boolean {
  return typeof value === 'object' && value !== null
}
