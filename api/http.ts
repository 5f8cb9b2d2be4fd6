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

/** Sees each failed answer first; gives another answer in its place, or throws. */
export type RefusalHandler = (failure: ApiError, request: HttpRequest) => Promise<HttpResponse>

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
  const response = await transmit(call).catch(failure => {
    if (!handler || !(failure instanceof ApiError) || !failure.response) throw failure
    return handler(failure, call)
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
    signal: limit.signal,
  }).finally(() => clearTimeout(timer))
  const answer = {
    status: response.status,
    // A refusal tells its reason as JSON, whatever was asked for.
    data: call.answerAs === 'text' && response.ok ? text : readJson(text),
  }
  if (response.ok) return answer
  throw new ApiError(`Request failed with status code ${response.status}`, {
    status: response.status,
    response: answer,
  })
}

async function exchange(url: string, init: RequestInit) {
  try {
    const response = await fetch(url, init)
    return { response, text: await response.text() }
  } catch {
    throw new ApiError('Network Error')
  }
}

function queryText(query: Record<string, unknown> = {}): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
  return pairs.length > 0 ? `?${pairs.join('&')}` : ''
}

/** An answer that is no JSON (a proxy's error page) is handed on as text. */
function readJson(text: string): unknown {
  if (text === '') return undefined
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
