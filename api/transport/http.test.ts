import { serviceTime } from '@quorvex/platform/serviceTime'
import { APIOverrides } from '../session'
import { serverMessage } from './failures'
import {
  ApiError,
  type HttpRequest,
  NotFoundError,
  RefusedError,
  request,
  UnansweredError,
} from './http'
import { service, TELLS_NOTHING } from './service'

jest.mock('@quorvex/platform/storage', () => ({}))
jest.mock('@quorvex/platform/secureStore', () => ({}))
jest.mock('@quorvex/platform/randomId', () => ({}))

const HOTEL_PAGE = '<!doctype html><title>Welcome, please sign in</title>'

function answerWith(text: string | null, status = 200) {
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(text, { status }))
}

describe('an answer that is none fails like a lost connection', () => {
  test.each<[string, string, number, HttpRequest['answerAs']]>([
    ['a page', HOTEL_PAGE, 200, 'json'],
    ['a page in place of a text', HOTEL_PAGE, 200, 'text'],
    ['a page where nothing would do', HOTEL_PAGE, 200, 'json or nothing'],
    ['an empty body', '', 200, 'json'],
    ['half an answer', '{"orders":[{"order_id":', 200, 'json'],
    ['a gateway that gave up', HOTEL_PAGE, 504, 'json'],
    ['one that says so otherwise', '', 408, 'json'],
  ])('%s', async (_case, text, status, answerAs) => {
    answerWith(text, status)
    const call = request({ method: 'GET', url: 'https://service.example/orders', answerAs })
    await expect(call).rejects.toBeInstanceOf(UnansweredError)
  })
})

test('a refusal and a failure of the service itself are answers, and told apart', async () => {
  for (const status of [400, 500]) {
    answerWith('{"message":"This market is closed"}', status)
    const call = request({ method: 'GET', url: 'https://service.example/orders' })
    const failure = await call.catch(error => error)
    expect(failure).toBeInstanceOf(ApiError)
    expect(failure).not.toBeInstanceOf(UnansweredError)
    expect(failure instanceof RefusedError).toBe(status === 400)
  }
})

test.each([
  [404, '{"message":"That address is gone."}', true],
  [409, '{"message":"The game was not found open"}', false],
  // A hotel's network answers so.
  [404, HOTEL_PAGE, false],
])('status %i with %s tells whether there is such a thing: %p', async (status, text, isNone) => {
  answerWith(text, status)
  const failure = await request({ method: 'GET', url: 'https://service.example/orders/1' })
    .catch(serverMessage('Unable to get order'))
    .catch(error => error)
  expect(failure instanceof NotFoundError).toBe(isNone)
})

test('only a write whose answer tells nothing may be answered with nothing', async () => {
  APIOverrides.setEnvironment('PRODUCTION_PROXY')
  const social = service('SOCIAL_SVC_API')
  answerWith('')
  await expect(social.post('/read', {}, TELLS_NOTHING)).resolves.toBeUndefined()
  answerWith('')
  await expect(social.post('/join')).rejects.toBeInstanceOf(UnansweredError)
  answerWith('')
  await expect(social.get('/feed')).rejects.toBeInstanceOf(UnansweredError)
  answerWith(null, 204)
  await expect(social.del('/post')).resolves.toBeUndefined()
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
