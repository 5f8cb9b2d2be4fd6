import { getEndpoints, type ServiceBase } from './environment'
import { type HttpMethod, type HttpRequest, request } from './http'
import type { Path } from './path'

type Query = Record<string, unknown>
type Extras = Pick<HttpRequest, 'headers' | 'answerAs'>

/** The calls of one service. Its base is read at each call, so a change of the live row counts. */
export function service(base: ServiceBase) {
  async function call<Answer>(method: HttpMethod, path: Path, rest: Partial<HttpRequest>) {
    const url = getEndpoints()[base] + (typeof path === 'string' ? path : path())
    return request<Answer>({ method, url, ...rest })
  }
  return {
    get: <Answer>(path: Path, query?: Query, extras?: Extras) =>
      call<Answer>('GET', path, { query, ...extras }),
    post: <Answer>(path: Path, body?: unknown, extras?: Extras) =>
      call<Answer>('POST', path, { body, ...extras }),
    put: <Answer>(path: Path, body?: unknown, extras?: Extras) =>
      call<Answer>('PUT', path, { body, ...extras }),
    patch: <Answer>(path: Path, body?: unknown) => call<Answer>('PATCH', path, { body }),
    del: <Answer>(path: Path, body?: unknown, extras?: Extras) =>
      call<Answer>('DELETE', path, { body, ...extras }),
  }
}
