/*
 * Checks how the HTTP client turns a raw response into data or an error class, and what it learns
 * from the date header. Each test replaces `fetch` with a prepared response and sends one request
 * at a time through `request`. The method matters: a GET response must be complete and may come
 * from a cache, while a POST response with status 2xx may be empty. The service's time is shared
 * state that outlasts a request, so the steps of the last test depend on their order.
 */
import { serviceTime } from '@quorvex/platform/serviceTime'
import { serverMessage } from './errorHandlers'
import { NotFoundError, RefusedError, request, ServiceFault, UnansweredError } from './http'

const PAGE = '<!doctype html><title>Welcome, please sign in</title>'
const ORDERS = 'https://service.example/orders'

function respondWith(text: string | null, status = 200) {
  // A response body can be read only once, so each request needs a new call of this function.
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(text, { status }))
}

type ResponseCase = [name: string, text: string | null, status: number, end: unknown]

test.each<ResponseCase>([
  ['an empty body', '', 200, {}],
  ['no content', null, 204, {}],
  ['a single word', 'OK', 200, {}],
  ['a body of null', 'null', 200, {}],
  ['an object', '{"order_id":"1"}', 200, { order_id: '1' }],
])('a 2xx response with %s counts as success', async (_case, text, status, expected) => {
  respondWith(text, status)
  await expect(request({ method: 'POST', url: ORDERS })).resolves.toEqual(expected)
})

test.each<ResponseCase>([
  ['a 400 is a RefusedError', '{"message":"This market is closed"}', 400, RefusedError],
  ['a 500 is a ServiceFault', '{"message":"Out of order"}', 500, ServiceFault],
  ['a 500 without a body is a ServiceFault', '', 500, ServiceFault],
  [
    'a 503 is an UnansweredError, even with a message',
    '{"message":"Come back later"}',
    503,
    UnansweredError,
  ],
  ['a 524 is an UnansweredError', '{"error":"Timeout"}', 524, UnansweredError],
  ['a 404 is a NotFoundError', '{"message":"That address is gone."}', 404, NotFoundError],
  // A captive portal can send such a page. It doesn't know whether the order exists, so this isn't a
  // NotFoundError.
  ['a 404 with an HTML page is a RefusedError', PAGE, 404, RefusedError],
  ['a 504 with an HTML page is an UnansweredError', PAGE, 504, UnansweredError],
  ['a 502 without a body is an UnansweredError', '', 502, UnansweredError],
  ['a 200 with an HTML page is an UnansweredError', PAGE, 200, UnansweredError],
  [
    'a 200 with truncated JSON is an UnansweredError',
    '{"orders":[{"order_id":',
    200,
    UnansweredError,
  ],
])('%s', async (_case, text, status, kind) => {
  respondWith(text, status)
  // The handler is part of the check: where it replaces the message, the new error must have the
  // same class as the client's.
  const failure = await request<Error>({ method: 'POST', url: ORDERS })
    .catch(serverMessage('Unable to get order'))
    .catch((error: Error) => error)
  // Compares the exact class. With `instanceof`, a ServiceFault would also pass as a RefusedError,
  // which it extends.
  expect(failure?.constructor).toBe(kind)
})

test.each<[string, Response, object]>([
  [
    'without a body is an UnansweredError, because it may be truncated',
    new Response(''),
    { rejected: UnansweredError },
  ],
  [
    'with the content length 0 resolves to {}',
    new Response('', { headers: { 'content-length': '0' } }),
    {},
  ],
  ['with status 204 resolves to {}', new Response(null, { status: 204 }), {}],
])('a response to a GET request %s', async (_case, response, outcome) => {
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(response)
  const read = request({ method: 'GET', url: ORDERS })
  // A rejection becomes an object with the key `rejected`, so it can't be confused with the data
  // {}.
  await expect(read.catch(error => ({ rejected: error.constructor }))).resolves.toEqual(outcome)
})

test('the date of a GET response, which may be cached, only ever moves the service’s time forward', async () => {
  const now = Date.now()
  const serviceMinutesAfter = async (method: 'GET' | 'POST', minutesAhead: number) => {
    const date = new Date(now + minutesAhead * 60_000).toUTCString()
    jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('{}', { headers: { date } }))
    await request({ method, url: 'https://service.example/prices' })
    // The header has whole seconds only, and the test itself takes some time. Rounding to minutes
    // hides both.
    return Math.round((serviceTime().getTime() - now) / 60_000)
  }
  // Starts 10 minutes ahead. The GET date 60 minutes back is ignored, so 10 remains; the one at 20
  // is later and applies. The last POST moves the time back from 20 to 0, because its response
  // can't be an old copy.
  expect(await serviceMinutesAfter('POST', 10)).toBe(10)
  expect(await serviceMinutesAfter('GET', -60)).toBe(10)
  expect(await serviceMinutesAfter('GET', 20)).toBe(20)
  expect(await serviceMinutesAfter('POST', 0)).toBe(0)
})
