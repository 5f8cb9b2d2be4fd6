import { serviceTime } from '@quorvex/platform/serviceTime'
import { serverMessage } from './failures'
import { NotFoundError, RefusedError, request, ServiceFault, UnansweredError } from './http'

const PAGE = '<!doctype html><title>Welcome, please sign in</title>'
const ORDERS = 'https://service.example/orders'

function answerWith(text: string | null, status = 200) {
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(text, { status }))
}

type Ending = [name: string, text: string | null, status: number, end: unknown]

test.each<Ending>([
  ['an empty answer', '', 200, {}],
  ['no answer to give', null, 204, {}],
  ['a word', 'OK', 200, {}],
  ['null', 'null', 200, {}],
  ['a record', '{"order_id":"1"}', 200, { order_id: '1' }],
])('a call accepted with %s is done', async (_case, text, status, answer) => {
  answerWith(text, status)
  await expect(request({ method: 'POST', url: ORDERS })).resolves.toEqual(answer)
})

test.each<Ending>([
  ['a refusal', '{"message":"This market is closed"}', 400, RefusedError],
  ['a failure of the service', '{"message":"Out of order"}', 500, ServiceFault],
  ['a failure without words', '', 500, ServiceFault],
  [
    'a gateway that speaks as a service does',
    '{"message":"Come back later"}',
    503,
    UnansweredError,
  ],
  ['a gateway with a status of its own', '{"error":"Timeout"}', 524, UnansweredError],
  ['nothing of that name', '{"message":"That address is gone."}', 404, NotFoundError],
  // A captive portal can send such a page. It doesn't know whether the order exists, so this isn't a
  // NotFoundError.
  ['a page in place of a refusal', PAGE, 404, RefusedError],
  ['a gateway that heard nothing', PAGE, 504, UnansweredError],
  ['a gateway without words', '', 502, UnansweredError],
  ['a page in place of an answer', PAGE, 200, UnansweredError],
  ['half an answer', '{"orders":[{"order_id":', 200, UnansweredError],
])('%s', async (_case, text, status, kind) => {
  answerWith(text, status)
  const failure = await request<Error>({ method: 'POST', url: ORDERS })
    .catch(serverMessage('Unable to get order'))
    .catch((error: Error) => error)
  expect(failure?.constructor).toBe(kind)
})

test.each<[string, Response, object]>([
  ['is cut off', new Response(''), { rejected: UnansweredError }],
  ['says that nothing is all', new Response('', { headers: { 'content-length': '0' } }), {}],
  ['has no content', new Response(null, { status: 204 }), {}],
])('a read whose answer %s', async (_case, response, outcome) => {
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(response)
  const read = request({ method: 'GET', url: ORDERS })
  await expect(read.catch(error => ({ rejected: error.constructor }))).resolves.toEqual(outcome)
})

test('a read may come from a cache: it tells only that it is no earlier', async () => {
  const now = Date.now()
  const answerFrom = async (method: 'GET' | 'POST', minutesAhead: number) => {
    const date = new Date(now + minutesAhead * 60_000).toUTCString()
    jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('{}', { headers: { date } }))
    await request({ method, url: 'https://service.example/prices' })
    return Math.round((serviceTime().getTime() - now) / 60_000)
  }
  expect(await answerFrom('POST', 10)).toBe(10)
  expect(await answerFrom('GET', -60)).toBe(10)
  expect(await answerFrom('GET', 20)).toBe(20)
  expect(await answerFrom('POST', 0)).toBe(0)
})
