import { getEndpoints, type ServiceBase } from './environment'
import { type HttpMethod, type HttpRequest, request } from './http'
import type { Path } from './path'

type Query = Record<string, unknown>
type RequestOptions = Pick<HttpRequest, 'headers' | 'responseType'>

/**
 * The requests of one service. `getAs<Board>()` and the like return a typed record, and convert numbers that
 * the service sends as strings. `get()` and the like return the JSON unchanged, because without a type it is
 * unknown which strings are numbers.
 */
export function service(base: ServiceBase) {
  async function sendAs<Data>(method: HttpMethod, path: Path, options: Partial<HttpRequest>) {
    // Read the URL for each request, because it can change at any time.
    const url = getEndpoints()[base] + (typeof path === 'string' ? path : path())
    return request<Data>({ method, url, ...options })
  }
  const send = (method: HttpMethod, path: Path, options: Partial<HttpRequest>) =>
    sendAs<unknown>(method, path, { responseType: 'json', ...options })
  return {
    getAs: <Data>(path: Path, query?: Query) => sendAs<Data>('GET', path, { query }),
    postAs: <Data>(path: Path, body?: unknown, extras?: RequestOptions) =>
      sendAs<Data>('POST', path, { body, ...extras }),
    putAs: <Data>(path: Path, body?: unknown) => sendAs<Data>('PUT', path, { body }),

    get: (path: Path, query?: Query, extras?: RequestOptions) =>
      send('GET', path, { query, ...extras }),
    post: (path: Path, body?: unknown) => send('POST', path, { body }),
    put: (path: Path, body?: unknown) => send('PUT', path, { body }),
    patch: (path: Path, body?: unknown) => send('PATCH', path, { body }),
    del: (path: Path, body?: unknown, extras?: RequestOptions) =>
      send('DELETE', path, { body, ...extras }),
  }
}
