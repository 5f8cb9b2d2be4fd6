/*
 * Sends real writes to the service through a network that fails in a chosen way, and checks three
 * things: what the player is told, how often the service carried out the write, and whether the
 * app asks before the next one. A test prepares a write, sets a fault and sends; the fault strikes
 * one write, so the next gets through. Once a write had no response, the app keeps it as open in
 * storage and asks before another. The tests share two players, the query client and the mocked
 * question.
 */
import { APIOverrides } from '@quorvex/api'
import { useLocationStore } from '@quorvex/exchange/location'
import * as confirming from '@quorvex/frame/askPlayer'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ApiContext, NOT_STARTED } from '@quorvex/frame/session'
import { NotSentError, UnknownResultError } from '@quorvex/frame/writes'
import { storage } from '@quorvex/platform/storage'
import { API_ENV } from '@quorvex/settings'
import { QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import type { TestPlayer } from '../controls'
import { control, newPlayer } from './service'
import {
  advanceUntil,
  FAULTS,
  type Fault,
  setFault,
  waitForDelayedWrite,
  waitForIdle,
} from './writes/faultyNetwork'
import { ALLOWED_LOCATION, PREPARE_PAYMENT, type PreparedWrite } from './writes/kinds'

/**
 * Where the app keeps the writes whose result it doesn't know. Left in place, an entry from one
 * test would make the app ask in the next.
 */
const STORAGE_KEY = 'openWrites'

const queryClient = makeQueryClient()
let player: TestPlayer
let other: TestPlayer
let ask: jest.SpyInstance

beforeAll(async () => {
  await APIOverrides.start(API_ENV, true)
  ;[player, other] = await Promise.all([
    newPlayer({ cash: 1_000, practice: 500 }),
    newPlayer({ cash: 500 }),
  ])
  await APIOverrides.authenticateApp(player)
  // The clock and timeouts are faked, so a delay of 40 s takes no real time. The functions named
  // here stay real, so that real requests can still make progress.
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask', 'performance'] })
  useLocationStore.setState({ status: 'allowed', coords: ALLOWED_LOCATION, checkedAt: Date.now() })
})
beforeEach(async () => {
  // The previous test has moved the phone's clock ahead of the service's.
  jest.setSystemTime(jest.getRealSystemTime())
  await storage.remove(STORAGE_KEY)
  // The player declines unless a test says otherwise, so a write that the app asks about ends as
  // “not sent”.
  ask = jest.spyOn(confirming, 'askPlayer').mockResolvedValue(false)
})
afterEach(() => {
  ask.mockRestore()
  // Keeps data that one test has loaded from answering the next test's queries.
  queryClient.clear()
})

function wrapper({ children }: { children: ReactNode }) {
  // Read on each render, since the player doesn't exist until beforeAll has run.
  const { player_id: playerId } = player
  const session = { ...NOT_STARTED, ready: true, authenticated: true, playerId }
  return (
    <QueryClientProvider client={queryClient}>
      <ApiContext value={session}>{children}</ApiContext>
    </QueryClientProvider>
  )
}

/** Sends the write, and returns a function that waits for the message that the player gets. */
async function startWrite({ useSend }: PreparedWrite): Promise<() => Promise<string>> {
  const { result } = renderHook(useSend, { wrapper })
  let message: string | undefined
  await act(async () => {
    // Not awaited, so that the caller gets control back while the write is still under way.
    void result.current().then(
      () => {
        message = 'done'
      },
      failure => {
        message = failure instanceof NotSentError ? 'not sent' : String(failure.message)
        // The words “No answer yet” and UnknownResultError must come together. If only one of them
        // is there, the message becomes “untrue”, which no test expects.
        if (message.startsWith('No answer yet') !== failure instanceof UnknownResultError)
          message = 'untrue'
      },
    )
  })
  return async () => {
    // Moves the faked time on until the write has settled, since nothing else would end its delay.
    await advanceUntil(() => message !== undefined)
    return String(message)
  }
}

const sendWrite = async (write: PreparedWrite) => (await startWrite(write))()

const NO_ANSWER = 'No answer yet. Look in your portfolio before you try again.'

/**
 * For each fault, the message that the player gets about an order, and how often the service has placed the
 * order in the end.
 */
const EXPECTED_RESULTS: Record<Fault, [message: string, count: number]> = {
  'a refusal': ['Too late.', 0],
  'a refusal with status 500': ['Too late.', 0],
  'an unavailable service': [NO_ANSWER, 0],
  'a gateway timeout': [NO_ANSWER, 1],
  'a lost request': [NO_ANSWER, 0],
  'a lost response': [NO_ANSWER, 1],
  'a delay of 5 s': ['done', 1],
  'a delay of 40 s': [NO_ANSWER, 1],
  'a truncated response': [NO_ANSWER, 1],
  'an empty response': ['done', 1],
}

test.each(FAULTS)(
  'after %s, the player is told what is known about the order, and the app doesn’t resend it',
  async fault => {
    const order = await PREPARE_PAYMENT.buy(player, other)
    setFault(fault)
    const message = await sendWrite(order)
    // A delayed order may reach the service after the player has been told that there is no
    // answer. Counting before that would find 0 instead of 1.
    await waitForIdle()
    expect([message, await order.count()]).toEqual(EXPECTED_RESULTS[fault])

    // The app only asks before the next order if this one had no response.
    const isUnanswered = message === NO_ANSWER
    // No fault is set now. After a refusal the order goes through unasked; after no answer the app
    // asks, and the player declines.
    expect(await sendWrite(order)).toBe(isUnanswered ? 'not sent' : 'done')
    expect(ask).toHaveBeenCalledTimes(isUnanswered ? 1 : 0)
  },
)

test.each(Object.entries(PREPARE_PAYMENT))(
  'after a %s without a response, the app asks the player before it sends another',
  async (kind, prepare) => {
    const write = await prepare(player, other)
    setFault('a lost request')
    const message = await sendWrite(write)
    // Money moves get no advice on where to look, contest entries point to the contest, and other
    // kinds to the portfolio.
    const hint = /deposit|withdrawal/.test(kind)
      ? ''
      : /wager|contest|flash|bracket/.test(kind)
        ? '. Look at the contest'
        : '. Look in your portfolio'
    expect(message).toMatch(`No answer yet${hint}`)
    expect(await sendWrite(write)).toBe('not sent')
    ask.mockResolvedValue(true)
    // The first write was lost on its way and the second was never sent, so only this third one
    // counts.
    expect([await sendWrite(write), await write.count()]).toEqual(['done', 1])
    // Once for the write that was declined, and once for the one that was accepted.
    expect(ask).toHaveBeenCalledTimes(2)
  },
)

test('after an order without a response, the app asks before each new order until one succeeds', async () => {
  const order = await PREPARE_PAYMENT.buy(player, other)
  setFault('a lost request')
  await sendWrite(order)
  ask.mockResolvedValue(true)
  setFault('a refusal')
  // The app asks and the player agrees. The refusal settles this order, but not the lost one
  // before it, so the next order is asked about too.
  expect(await sendWrite(order)).toBe('Too late.')
  expect(await sendWrite(order)).toBe('done')
  expect(ask).toHaveBeenCalledTimes(2)
  // The success has cleared the open write, so the number of questions stays at two.
  expect(await sendWrite(order)).toBe('done')
  expect(ask).toHaveBeenCalledTimes(2)
})

test('after a restart with a pending order, the app asks before each new order for one hour', async () => {
  const order = await PREPARE_PAYMENT.buy(player, other)
  setFault('a delay of 40 s')
  const waitForResult = await startWrite(order)
  await waitForDelayedWrite()
  // The storage is all that the app knows after a restart, or in another browser tab.
  const stored = await storage.get(STORAGE_KEY)
  const { player_id: playerId } = player
  // The entry is there while the order is still under way, so it survives if the app is closed
  // before a response.
  expect(JSON.parse(stored ?? '')).toEqual([
    { id: expect.any(String), at: expect.any(Number), kind: 'buy', playerId },
  ])
  await waitForResult()
  await waitForIdle()
  // Puts back the entry as it was in mid-flight, whatever the finished write has done to the
  // storage since.
  await storage.set(STORAGE_KEY, stored ?? '')
  expect(await sendWrite(order)).toBe('not sent')
  // 3,600,000 ms are one hour. The mocked player would still decline, so “done” shows that the app
  // no longer asks.
  jest.setSystemTime(Date.now() + 3_600_000)
  expect(await sendWrite(order)).toBe('done')
})

test('two orders can be in flight at once, and the response to one says nothing about the other', async () => {
  const [slow, quick] = [
    await PREPARE_PAYMENT.buy(player, other),
    await PREPARE_PAYMENT.buy(player, other),
  ]
  // The fault is set just before the slow order starts and so falls on that one, which leaves the
  // quick order with a normal response.
  setFault('a delay of 40 s')
  const waitForResult = await startWrite(slow)
  expect(await sendWrite(quick)).toBe('done')
  expect(ask).not.toHaveBeenCalled()
  expect(await waitForResult()).toBe(NO_ANSWER)
  await waitForIdle()
  // By now the slow order has ended without an answer, and the app asks before any new one,
  // whichever order it is.
  expect(await sendWrite(quick)).toBe('not sent')
})

// Has to stay last, so that the audit covers the lost, delayed and repeated writes of the tests
// above.
test('the service’s ledger is balanced after all these writes', async () => {
  expect(await control('/audit')).toMatchObject({ balanced: true })
})
