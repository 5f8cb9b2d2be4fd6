import { APIOverrides } from '@quorvex/api'
import { useLocationStore } from '@quorvex/exchange/location'
import * as confirming from '@quorvex/frame/askPlayer'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ApiContext, NOT_STARTED } from '@quorvex/frame/session'
import { KeptBack, UnheardAnswer } from '@quorvex/frame/writes'
import { storage } from '@quorvex/platform/storage'
import { API_ENV } from '@quorvex/settings'
import { QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import type { TestPlayer } from '../controls'
import { control, newPlayer } from './service'
import { HERE, PAYMENTS, type Ready } from './writes/kinds'
import { hasLeft, lineIsFree, MISHAPS, type Mishap, meet, untilSo } from './writes/line'

const OPEN = 'openWrites'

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
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask', 'performance'] })
  useLocationStore.setState({ status: 'allowed', coords: HERE, checkedAt: Date.now() })
})
beforeEach(async () => {
  // The previous test has moved the phone's clock ahead of the service's.
  jest.setSystemTime(jest.getRealSystemTime())
  await storage.remove(OPEN)
  ask = jest.spyOn(confirming, 'askPlayer').mockResolvedValue(false)
})
afterEach(() => {
  ask.mockRestore()
  queryClient.clear()
})

function wrapper({ children }: { children: ReactNode }) {
  const { player_id: playerId } = player
  const session = { ...NOT_STARTED, ready: true, authenticated: true, playerId }
  return (
    <QueryClientProvider client={queryClient}>
      <ApiContext value={session}>{children}</ApiContext>
    </QueryClientProvider>
  )
}

/** Sends the write, and returns a function that waits for the result that the player is told. */
async function press({ use }: Ready): Promise<() => Promise<string>> {
  const { result } = renderHook(use, { wrapper })
  let told: string | undefined
  await act(async () => {
    void result.current().then(
      () => {
        told = 'done'
      },
      failure => {
        told = failure instanceof KeptBack ? 'not sent' : String(failure.message)
        if (told.startsWith('No answer yet') !== failure instanceof UnheardAnswer) told = 'untrue'
      },
    )
  })
  return async () => {
    await untilSo(() => told !== undefined)
    return String(told)
  }
}

const pressAndHear = async (write: Ready) => (await press(write))()

const LOOK = 'No answer yet. Look in your portfolio before you try again.'

/**
 * For each fault, what the player is told about an order, and how often the
 * service has placed it in the end.
 */
const ENDS: Record<Mishap, [told: string, count: number]> = {
  'a refusal': ['Too late.', 0],
  'a refusal with status 500': ['Too late.', 0],
  'an unavailable service': [LOOK, 0],
  'a gateway timeout': [LOOK, 1],
  'a lost request': [LOOK, 0],
  'a lost response': [LOOK, 1],
  'a delay of 5 s': ['done', 1],
  'a delay of 40 s': [LOOK, 1],
  'a truncated response': [LOOK, 1],
  'an empty response': ['done', 1],
}

test.each(MISHAPS)(
  'after %s, the player is told what is known about the order, and the app doesn’t resend it',
  async mishap => {
    const order = await PAYMENTS.buy(player, other)
    meet(mishap)
    const told = await pressAndHear(order)
    await lineIsFree()
    expect([told, await order.count()]).toEqual(ENDS[mishap])

    // The app only asks before the next order if this one had no response.
    const isOpen = told === LOOK
    expect(await pressAndHear(order)).toBe(isOpen ? 'not sent' : 'done')
    expect(ask).toHaveBeenCalledTimes(isOpen ? 1 : 0)
  },
)

test.each(Object.entries(PAYMENTS))(
  'after a %s without a response, the app asks the player before it sends another',
  async (kind, prepare) => {
    const write = await prepare(player, other)
    meet('a lost request')
    const told = await pressAndHear(write)
    const place = /deposit|withdrawal/.test(kind)
      ? ''
      : /wager|contest|flash|bracket/.test(kind)
        ? '. Look at the contest'
        : '. Look in your portfolio'
    expect(told).toMatch(`No answer yet${place}`)
    expect(await pressAndHear(write)).toBe('not sent')
    ask.mockResolvedValue(true)
    expect([await pressAndHear(write), await write.count()]).toEqual(['done', 1])
    expect(ask).toHaveBeenCalledTimes(2)
  },
)

test('after an order without a response, the app asks before each new order until one succeeds', async () => {
  const order = await PAYMENTS.buy(player, other)
  meet('a lost request')
  await pressAndHear(order)
  ask.mockResolvedValue(true)
  meet('a refusal')
  expect(await pressAndHear(order)).toBe('Too late.')
  expect(await pressAndHear(order)).toBe('done')
  expect(ask).toHaveBeenCalledTimes(2)
  expect(await pressAndHear(order)).toBe('done')
  expect(ask).toHaveBeenCalledTimes(2)
})

test('after a restart with a pending order, the app asks before each new order for one hour', async () => {
  const order = await PAYMENTS.buy(player, other)
  meet('a delay of 40 s')
  const hear = await press(order)
  await hasLeft()
  // The storage is all that the app knows after a restart, or in another browser tab.
  const kept = await storage.get(OPEN)
  const { player_id: playerId } = player
  expect(JSON.parse(kept ?? '')).toEqual([
    { id: expect.any(String), at: expect.any(Number), kind: 'buy', playerId },
  ])
  await hear()
  await lineIsFree()
  await storage.set(OPEN, kept ?? '')
  expect(await pressAndHear(order)).toBe('not sent')
  jest.setSystemTime(Date.now() + 3_600_000)
  expect(await pressAndHear(order)).toBe('done')
})

test('two orders can be in flight at once, and the response to one says nothing about the other', async () => {
  const [slow, quick] = [await PAYMENTS.buy(player, other), await PAYMENTS.buy(player, other)]
  meet('a delay of 40 s')
  const hear = await press(slow)
  expect(await pressAndHear(quick)).toBe('done')
  expect(ask).not.toHaveBeenCalled()
  expect(await hear()).toBe(LOOK)
  await lineIsFree()
  expect(await pressAndHear(quick)).toBe('not sent')
})

test('the service’s ledger is balanced after all these writes', async () => {
  expect(await control('/audit')).toMatchObject({ balanced: true })
})
