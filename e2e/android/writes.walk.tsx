import { APIOverrides, getEngagement, getMyCompetitionPicks } from '@quorvex/api'
import { readBooksAhead } from '@quorvex/exchange/books'
import { engagementKeys } from '@quorvex/exchange/engagements'
import { useLocationStore } from '@quorvex/exchange/location'
import { useBulkCancelOrders, useCancelOrder, usePlaceOrder } from '@quorvex/exchange/orders'
import * as confirming from '@quorvex/frame/ConfirmProvider'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ApiContext, NOT_STARTED } from '@quorvex/frame/session'
import { forgetOpenWrites, KeptBack, UnheardAnswer } from '@quorvex/frame/writes'
import { storage } from '@quorvex/platform/storage'
import { API_ENV } from '@quorvex/settings'
import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import type { TestPlayer } from '../controls'
import { newPlayer, place } from './service'
import { entryOf, HERE, MONEY_WRITES, newGame, type Ready, ready } from './writes/kinds'
import { hasLeft, lineIsFree, MISHAPS, type Mishap, meet, untilSo } from './writes/line'

let queryClient: QueryClient
let player: TestPlayer
let other: TestPlayer

/** With few records of their own they are read fast. */
async function newPlayers() {
  ;[player, other] = await Promise.all([
    newPlayer({ cash: 1_000, practice: 500 }),
    newPlayer({ cash: 500 }),
  ])
  await APIOverrides.authenticateApp(player)
}

beforeAll(async () => {
  await APIOverrides.start(API_ENV, true)
  await newPlayers()
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask', 'performance'] })
  useLocationStore.setState({ status: 'allowed', coords: HERE, checkedAt: Date.now() })
})
beforeEach(() => {
  // The phone's time has run ahead of the service's.
  jest.setSystemTime(jest.getRealSystemTime())
  queryClient = makeQueryClient()
})
afterEach(async () => {
  queryClient.clear()
  await forgetOpenWrites()
})

function wrapper({ children }: { children: ReactNode }) {
  const session = {
    ...NOT_STARTED,
    ready: true,
    authenticated: true,
    playerId: player.player_id,
  }
  return (
    <QueryClientProvider client={queryClient}>
      <ApiContext value={session}>{children}</ApiContext>
    </QueryClientProvider>
  )
}

/** Reads what would be on the screen by then. */
async function show({ contest }: Ready) {
  await readBooksAhead(queryClient)
  if (!contest) return
  const queryKey = engagementKeys.detail(contest)
  await queryClient.prefetchQuery({ queryKey, queryFn: () => getEngagement(contest) })
  if (!contest.startsWith('competition')) return
  const readPicks = () => getMyCompetitionPicks(contest)
  await queryClient.prefetchQuery({ queryKey: engagementKeys.picks(contest), queryFn: readPicks })
}

type Told = string | undefined

/** Presses, and gives what the player hears in the end. */
async function press(write: Pick<Ready, 'use'>): Promise<() => Promise<Told>> {
  const { result } = renderHook(write.use, { wrapper })
  let told: Told
  await act(async () => {
    void result.current().then(
      () => {
        told = 'done'
      },
      failure => {
        told = toldBy(failure)
      },
    )
  })
  return async () => {
    await untilSo(() => told !== undefined)
    return told
  }
}

function toldBy(failure: unknown): Told {
  if (failure instanceof KeptBack) return 'kept back'
  if (failure instanceof UnheardAnswer) return 'no answer yet'
  const words = String(failure)
  return words.includes('Too late.') ? 'refused' : words
}

/** Whether the service has done it, once nothing is on its way any more. */
const isDoneBy = (mishap: Mishap) => !/^refused|^no service|before the work$/.test(mishap)

/** What the player hears at once: of what comes later than a call lasts, nobody knows yet. */
function toldOf(mishap: Mishap): Told {
  if (mishap.startsWith('refused')) return 'refused'
  return isDoneBy(mishap) && mishap !== 'late by 40 s' ? 'done' : 'no answer yet'
}

describe.each(Object.entries(MONEY_WRITES))('%s', (_name, prepare) => {
  beforeAll(newPlayers)

  test.each(MISHAPS)('%s', async mishap => {
    const write = await prepare(player, other)
    await show(write)
    meet(mishap)
    const hear = await press(write)
    const told = await hear()
    await lineIsFree()
    expect([told, await write.count()]).toEqual([toldOf(mishap), isDoneBy(mishap) ? 1 : 0])
    if (told !== 'no answer yet') return

    // Pressed again, it is found, or left to the player, who says no.
    const hearAgain = await press(write)
    expect(await hearAgain()).toBe(isDoneBy(mishap) ? 'done' : 'kept back')
    expect(await write.count()).toBe(isDoneBy(mishap) ? 1 : 0)
  })

  test('pressed once more after a reload in the middle', async () => {
    const write = await prepare(player, other)
    await show(write)
    meet('late by 40 s')
    const hear = await press(write)
    await hasLeft()
    // All that the next start of the app has.
    const kept = await storage.get('openWrites')
    await hear()
    await lineIsFree()
    await storage.set('openWrites', kept ?? '')
    queryClient.clear()

    const hearAgain = await press(write)
    expect([await hearAgain(), await write.count()]).toEqual(['done', 1])
  })
})

test('an order is sent again when its player wants both', async () => {
  const write = await MONEY_WRITES.buy?.(player, other)
  if (!write) throw new Error('No order')
  await show(write)
  meet('lost before the work')
  await (await press(write))()
  const ask = jest.spyOn(confirming, 'askPlayer').mockResolvedValue(true)
  expect([await (await press(write))(), await write.count()]).toEqual(['done', 1])
  // Its end is known by now: the next is one more.
  expect([await (await press(write))(), await write.count()]).toEqual(['done', 2])
  expect(ask).toHaveBeenCalledTimes(1)
  ask.mockRestore()
})

test('another order on the same outcome isn’t taken for the one that was lost', async () => {
  const { home } = await newGame()
  const order = {
    order_context_hash: home,
    price: 0.4,
    amount: 2,
    market_type: 'FOR_MONEY' as const,
  }
  await readBooksAhead(queryClient)
  await place(player, home, { price: 0.3, amount: 5 })
  meet('lost before the work')
  const hear = await press(ready(usePlaceOrder, order, async () => 0))
  expect(await hear()).toBe('no answer yet')
})

describe('a cancellation without an answer', () => {
  test.each([
    ['lost before the work', false],
    ['lost after the work', true],
  ] as const)('%s: done is %s', async (mishap, isDone) => {
    const { home } = await newGame()
    const order_id = await place(player, home, { price: 0.4, amount: 2 })
    meet(mishap)
    const { result } = renderHook(useCancelOrder, { wrapper })
    const cancelled = result.current.mutateAsync({ order_id }).then(
      () => true,
      () => false,
    )
    let end: boolean | undefined
    await act(async () => void cancelled.then(is => (end = is)))
    await untilSo(() => end !== undefined)
    expect([end, (await entryOf(home)) === undefined]).toEqual([isDone, isDone])
  })

  test('of several, those that filled are told apart', async () => {
    const { home, away } = await newGame()
    const order_ids = [
      await place(player, home, { price: 0.4, amount: 2 }),
      await place(player, home, { price: 0.3, amount: 2 }),
    ]
    await place(other, away, { price: 0.6, amount: 3 })
    meet('lost after the work')
    const { result } = renderHook(useBulkCancelOrders, { wrapper })
    let answer: unknown
    await act(async () => {
      answer = await result.current.mutateAsync({ order_ids })
    })
    expect(answer).toEqual({ cancelled: [order_ids[1]], skipped: [order_ids[0]] })
  })
})
