import {
  APIOverrides,
  type BracketDetail,
  confirmWalletPin,
  type FlashDetail,
  getEngagement,
  getMyCompetitionPicks,
  getMySettings,
  getOrderActivity,
  getPortfolioV2,
  type PortfolioEntry,
  placeSquaresBids,
  type SquaresDetail,
  WalletApi,
} from '@quorvex/api'
import { readBooksAhead } from '@quorvex/exchange/books'
import {
  CONTEST_DEEDS,
  engagementKeys,
  useAcceptSquaresOffer,
  useBuySquares,
  useCreateContestParlay,
  useCreatePick,
  useEnterBracket,
  useFlashStake,
  useJoinEngagement,
  usePlaceSquaresBids,
  usePostSquaresOffer,
} from '@quorvex/exchange/engagements'
import { useLocationStore } from '@quorvex/exchange/location'
import {
  ORDER_KINDS,
  useAcceptH2H,
  useActOnParlay,
  useBulkCancelOrders,
  useCancelOrder,
  useCreateParlay,
  usePlaceOrder,
  useSellOrder,
} from '@quorvex/exchange/orders'
import { parlayHash } from '@quorvex/exchange/outcomes'
import { useSaveSetting } from '@quorvex/frame/player'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ApiContext, NOT_STARTED } from '@quorvex/frame/session'
import { NothingDone, UnheardAnswer, useLateEnd, useOpenWrites } from '@quorvex/frame/writes'
import { storage } from '@quorvex/platform/storage'
import { API_ENV } from '@quorvex/settings'
import { toast } from '@quorvex/ui'
import { makeDepositOrder, makeWithdrawOrder, runOrder, TRANSFER } from '@quorvex/wallet/money'
import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import type { TestPlayer } from '../controls'
import { control, newPlayer, place, sendAs } from './service'
import { hasLeft, lineIsFree, MISHAPS, type Mishap, meet, untilSo } from './writes/line'

const HERE = { latitude: 39.74, longitude: -104.99 }
const FOR_MONEY = 'FOR_MONEY' as const

/** A write that is ready to be pressed, and how often the service has done it. */
type Ready = {
  use: () => () => Promise<unknown>
  count: () => Promise<number>
  /** The contest that is on the screen. */
  contest?: string
}

function ready<Request>(
  useWrite: () => { mutateAsync: (request: Request) => Promise<unknown> },
  request: Request,
  count: () => Promise<number>,
): Ready {
  return {
    use: () => {
      const { mutateAsync } = useWrite()
      return () => mutateAsync(request)
    },
    count,
  }
}

/** Both sides of a new game's winner. */
async function newGame() {
  type Game = {
    contest_id: string
    outcomes: { order_context_hash: string; market: string; side: string }[]
  }
  const { contest_id, outcomes } = await control<Game>('/games', {})
  const hashOf = (side: string) =>
    outcomes.find(each => each.market === 'Winner' && each.side === side)?.order_context_hash ?? ''
  return { contest_id, home: hashOf('home'), away: hashOf('away') }
}

const entryOf = async (hash: string): Promise<PortfolioEntry | undefined> =>
  (await getPortfolioV2()).portfolio?.[hash]

const newContest = (engagement_type: string, details: object) =>
  control<{ engagement_key: string }>('/contests', { engagement_type, ...details })

async function boardOf(engagementKey: string) {
  const { detail } = await getEngagement(engagementKey)
  return detail as SquaresDetail
}

/** A contest that the player has joined, with coins to wager on some new games. */
async function newWagers({ player_id }: TestPlayer, gameCount: number) {
  const games = await Promise.all(Array.from({ length: gameCount }, newGame))
  for (const { away } of games) {
    await place(other, away, { price: 0.5, amount: 6 })
  }
  const { engagement_key } = await newContest('competition', {
    buy_in: 0,
    scoring_mode: 'net',
    starting_balance: 100,
    players: [player_id],
    contest_ids: games.map(({ contest_id }) => contest_id),
  })
  return { engagement_key, games }
}

/** Money in or out of a wallet that is ready for it. */
async function transfer(
  { player_id }: TestPlayer,
  type: string,
  makeOrder: typeof makeDepositOrder,
): Promise<Ready> {
  await control('/payments', { player_id, pin: '2468', methods: ['card', 'bank'], reset: 'week' })
  const { accounts = [] } = await WalletApi.getMyAccounts()
  const account = accounts.find(each => each.account_type === type && !each.ibt_placeholder)
  if (!account) throw new Error('No account')
  if (type === 'ach') await confirmWalletPin('2468', 'withdraw')
  const count = async (page = 0): Promise<number> => {
    const { item_orders = [], transactions = [] } = await WalletApi.getMyOrders(page)
    return item_orders.length === 0 ? 0 : transactions.length + (await count(page + 1))
  }
  const before = await count()
  const run = async () => {
    const billingAddressId = account.default_billing_address_id
    const location = { coordinates: HERE }
    const order = await makeOrder(25, account, type === 'card' ? 26.13 : 25)
    const end = await runOrder(
      { ...order, account, billingAddressId, location, cvv: '123' },
      { playerId: player_id },
    )
    if (end.kind === 'done') return end
    if (end.kind === 'unknown') throw new UnheardAnswer()
    const message = end.kind === 'failed' ? end.message : ''
    throw message.endsWith('Nothing was charged.') ? new NothingDone(message) : new Error(message)
  }
  return { use: () => run, count: async () => (await count()) - before }
}

type Prepare = (player: TestPlayer, other: TestPlayer) => Promise<Ready>

/** What counts each time it is done. */
const ONCE: Record<string, Prepare> = {
  order: async () => {
    const { home } = await newGame()
    return ready(
      usePlaceOrder,
      { order_context_hash: home, price: 0.4, amount: 2, market_type: FOR_MONEY },
      async () => (await entryOf(home))?.resting_buy_orders?.length ?? 0,
    )
  },
  'practice order': async (_player, other) => {
    const { home, away } = await newGame()
    await place(other, home, { price: 0.6, amount: 6 })
    return ready(
      usePlaceOrder,
      { order_context_hash: away, price: 0.4, amount: 2, market_type: 'FREE' as const },
      async () => (await getPortfolioV2()).portfolio_free?.[away]?.positions?.length ?? 0,
    )
  },
  sale: async (player, other) => {
    const { home, away } = await newGame()
    await place(other, home, { price: 0.6, amount: 6 })
    const purchase = await place(player, away, { price: 0.4, amount: 4 })
    return ready(useSellOrder, { order_context_hash: away, price: 0.5, amount: 1 }, async () => {
      const { activity = [] } = await getOrderActivity(purchase)
      return activity.filter(({ kind }) => kind === 'sale_placed').length
    })
  },
  acceptance: async (player, other) => {
    const { home, away } = await newGame()
    const h2h_id = player.player_id
    const order_id = await place(other, home, { price: 0.5, amount: 2, h2h_id })
    return ready(
      useAcceptH2H,
      { order_id, order_context_hash: away },
      async () => (await entryOf(away))?.positions?.length ?? 0,
    )
  },
  parlay: async () => {
    const games = await Promise.all([newGame(), newGame()])
    const legs = games.map(({ home }) => ({ order_context_hash: home, title: '', price: 0.5 }))
    const isIt = ({ legs = {} }: PortfolioEntry) => games.every(({ home }) => home in legs)
    return ready(
      () => useCreateParlay(() => undefined),
      { legs, stake: 2 },
      async () => Object.values((await getPortfolioV2()).portfolio ?? {}).filter(isIt).length,
    )
  },
  entry: async player => {
    const { engagement_key } = await newContest('competition', { buy_in: 2 })
    const join = { engagement_key, cost: 2, paidFrom: 'cash' as const }
    return ready(useJoinEngagement, join, async () => {
      const { engagement } = await getEngagement(engagement_key)
      return engagement.my_entry?.player_id === player.player_id ? 1 : 0
    })
  },
  squares: async () => {
    const { engagement_key } = await newContest('squares', { square_price: 2 })
    const read = () => boardOf(engagement_key)
    const [square] = (await read()).squares ?? []
    const player_squares = [{ square_v2_id: square?.square_v2_id ?? '', amount: 2 }]
    return ready(
      useBuySquares,
      { engagement_key, player_squares, paidFrom: 'cash' as const },
      async () => (await read()).my_squares?.length ?? 0,
    )
  },
  'square offer': async (_player, other) => {
    const { engagement_key } = await newContest('squares', {
      square_price: 2,
      auction_type: 'silent',
      secondary_market: true,
    })
    const read = () => boardOf(engagement_key)
    const [square, another] = (await read()).squares ?? []
    const square_v2_id = square?.square_v2_id ?? ''
    // With one owner alone the board would be called off.
    const rival = { engagement_key, bids: [{ square_v2_id: another?.square_v2_id, amount: 2 }] }
    await sendAs(other, '/competitions/v2/engagements/squares/bid', rival)
    await placeSquaresBids(engagement_key, [{ square_v2_id, amount: 2 }], false)
    await control(`/contests/${encodeURIComponent(engagement_key)}`, { move: 'lock' })
    const board_id = engagement_key.replace('squares:', '')
    const offer = { board_id, square_v2_id, offer_type: 'ask' as const, amount: 3 }
    return ready(usePostSquaresOffer, offer, async () => (await read()).offers?.length ?? 0)
  },
  'square trade': async (_player, other) => {
    const { engagement_key } = await newContest('squares', {
      square_price: 2,
      auction_type: 'silent',
      secondary_market: true,
    })
    const read = () => boardOf(engagement_key)
    const [square, another] = (await read()).squares ?? []
    const square_v2_id = square?.square_v2_id ?? ''
    const board_id = engagement_key.replace('squares:', '')
    // With one owner alone the board would be called off.
    for (const [bidder, each] of [
      [other, square],
      [await newPlayer({ cash: 5 }), another],
    ] as const) {
      const bids = [{ square_v2_id: each?.square_v2_id, amount: 2 }]
      await sendAs(bidder, '/competitions/v2/engagements/squares/bid', { engagement_key, bids })
    }
    await control(`/contests/${encodeURIComponent(engagement_key)}`, { move: 'lock' })
    const ask = { board_id, square_v2_id, offer_type: 'ask', amount: 3 }
    await sendAs(other, '/competitions/v2/squares/offer', ask)
    const [offer] = (await read()).offers ?? []
    const offer_id = offer?.squares_offer_v2_id ?? ''
    return ready(
      useAcceptSquaresOffer,
      { board_id, offer_id, square_v2_id, amount: 3, paidFrom: 'cash' as const },
      async () => (await read()).my_squares?.length ?? 0,
    )
  },
  'sealed bid': async () => {
    const { engagement_key } = await newContest('squares', {
      square_price: 2,
      auction_type: 'silent',
    })
    const read = () => boardOf(engagement_key)
    const [square] = (await read()).squares ?? []
    const bids = [{ square_v2_id: square?.square_v2_id ?? '', amount: 2 }]
    return ready(
      usePlaceSquaresBids,
      { engagement_key, bids, reserve: 2, paidFrom: 'cash' as const },
      async () => (await read()).my_bids?.length ?? 0,
    )
  },
  bracket: async () => {
    const { engagement_key } = await newContest('bracket', {
      buy_in: 2,
      max_brackets_per_player: 2,
    })
    const entry = {
      competition_id: engagement_key.replace('bracket:', ''),
      paidFrom: 'cash' as const,
    }
    const count = async () => {
      const { detail } = await getEngagement(engagement_key)
      return (detail as BracketDetail).my_entries?.length ?? 0
    }
    return { ...ready(useEnterBracket, entry, count), contest: engagement_key }
  },
  wager: async player => {
    const { engagement_key, games } = await newWagers(player, 1)
    const order_context_hash = games[0]?.home ?? ''
    const pick = { engagement_key, order_context_hash, stake: 5 }
    const count = async () => (await getMyCompetitionPicks(engagement_key)).picks?.length ?? 0
    return { ...ready(useCreatePick, pick, count), contest: engagement_key }
  },
  'wager on several games': async player => {
    const { engagement_key, games } = await newWagers(player, 2)
    const legs = games.map(({ home }) => ({ order_context_hash: home }))
    const parlay = { engagement_key, legs, stake: 5 }
    const count = async () => (await getMyCompetitionPicks(engagement_key)).parlays?.length ?? 0
    return { ...ready(useCreateContestParlay, parlay, count), contest: engagement_key }
  },
  challenge: async (_player, other) => {
    const { home } = await newGame()
    const challenge = { order_context_hash: home, price: 0.4, amount: 2, market_type: FOR_MONEY }
    return ready(
      usePlaceOrder,
      { ...challenge, h2h_id: other.player_id },
      async () => (await entryOf(home))?.h2h_challenges?.length ?? 0,
    )
  },
  'flash stake': async () => {
    const { engagement_key } = await newContest('flash', { outcomes: ['Yes', 'No'] })
    const read = async () => {
      const { detail } = await getEngagement(engagement_key)
      return detail as FlashDetail
    }
    const [outcome] = (await read()).outcomes ?? []
    const stake = {
      flash_market_id: engagement_key.replace('flash:', ''),
      flash_market_outcome_id: outcome?.flash_market_outcome_id ?? '',
      stake: 2,
    }
    const count = async () => (await read()).my_entries?.length ?? 0
    return { ...ready(useFlashStake, stake, count), contest: engagement_key }
  },
  deposit: player => transfer(player, 'card', makeDepositOrder),
  withdrawal: player => transfer(player, 'ach', makeWithdrawOrder),
  'parlay stake': async (_player, other) => {
    const games = await Promise.all([newGame(), newGame()])
    const { parlay } = await sendAs(other, '/markets/v2/parlays/parlay/create', {
      legs: games.map(({ home }) => ({ order_context_hash: home, odds: 100 })),
      offer_side: 'maker',
      offer_amt: 6,
      market_type: FOR_MONEY,
      location: HERE,
    })
    return ready(
      useActOnParlay,
      { parlay_id: parlay.parlay_id, amount: 1, action: 'take' },
      async () => (await entryOf(parlayHash(parlay.parlay_id)))?.parlay_positions?.length ?? 0,
    )
  },
}

/** What may be done twice without harm: whoever doesn't hear of it tries again. */
const ANY_TIME: Record<string, Prepare> = {
  setting: async () => {
    const read = async () => {
      const { settings = [], player_settings = [] } = await getMySettings()
      const { setting_id = '' } = settings.find(each => each.setting === 'price_preference') ?? {}
      const own = player_settings.find(each => String(each.setting_id) === String(setting_id))
      return { setting_id: String(setting_id), value: own?.selected_option }
    }
    const { setting_id, value: before } = await read()
    const value = before === 'percent' ? 'american' : 'percent'
    const count = async () => ((await read()).value === value ? 1 : 0)
    return ready(useSaveSetting, { setting_id, value }, count)
  },
  cancellation: async player => {
    const { home } = await newGame()
    const order_id = await place(player, home, { price: 0.4, amount: 2 })
    return ready(useCancelOrder, { order_id }, async () => ((await entryOf(home)) ? 0 : 1))
  },
}

type Told = 'done' | 'refused' | 'nothing' | 'unknown'

let isSignedIn = false
const signIn = async () => {
  await APIOverrides.authenticateApp(player)
  isSignedIn = true
}

let queryClient: QueryClient
let player: TestPlayer
let other: TestPlayer

/** With few records of their own they are read fast. */
async function newPlayers() {
  ;[player, other] = await Promise.all([
    newPlayer({ cash: 500, practice: 500 }),
    newPlayer({ cash: 500 }),
  ])
  await signIn()
}

beforeAll(async () => {
  await APIOverrides.start(API_ENV, true)
  await newPlayers()
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask', 'performance'] })
  useLocationStore.setState({ status: 'allowed', coords: HERE, checkedAt: Date.now() })
})
beforeEach(async () => {
  if (!isSignedIn) await signIn()
  // The phone's time has run ahead of the service's.
  jest.setSystemTime(jest.getRealSystemTime())
  queryClient = makeQueryClient()
})
afterEach(() => queryClient.clear())

function wrapper({ children }: { children: ReactNode }) {
  const playerId = isSignedIn ? player.player_id : undefined
  const session = { ...NOT_STARTED, ready: true, authenticated: isSignedIn, playerId }
  return (
    <QueryClientProvider client={queryClient}>
      <ApiContext value={session}>{children}</ApiContext>
    </QueryClientProvider>
  )
}

/** Reads what would be on the screen by then. */
async function show({ contest }: Ready) {
  if (!contest) return
  const queryKey = engagementKeys.detail(contest)
  await queryClient.prefetchQuery({ queryKey, queryFn: () => getEngagement(contest) })
  if (!contest.startsWith('competition')) return
  const readPicks = () => getMyCompetitionPicks(contest)
  await queryClient.prefetchQuery({ queryKey: engagementKeys.picks(contest), queryFn: readPicks })
}

type Heard = { told?: Told; words?: string; failure?: Error }

/** Presses, and gives what the player hears by and by. */
async function press(write: Pick<Ready, 'use'>): Promise<Heard> {
  const { result } = renderHook(write.use, { wrapper })
  const heard: Heard = {}
  await act(async () => {
    void result.current().then(
      () => {
        heard.told = 'done'
      },
      failure => {
        heard.told = toldBy(failure)
        heard.words = failure.message
        heard.failure = failure
      },
    )
  })
  return heard
}

function toldBy(failure: unknown): Told {
  if (failure instanceof NothingDone) return 'nothing'
  return failure instanceof Error && failure.message === 'Too late.' ? 'refused' : 'unknown'
}

const wait = (seconds: number) => {
  const until = Date.now() + seconds * 1_000
  return untilSo(() => Date.now() >= until)
}

const KINDS = { ...ORDER_KINDS, ...CONTEST_DEEDS, transfer: TRANSFER }

/** Sees to what nobody waits for any more, and gives all that the app tells. */
function openApp() {
  const told: string[] = []
  const spies = (['success', 'error', 'warning'] as const).map(kind =>
    jest.spyOn(toast, kind).mockImplementation(words => void told.push(`${kind}: ${words}`)),
  )
  const app = renderHook(() => useOpenWrites(async () => KINDS), { wrapper })
  return {
    told,
    close: () => {
      app.unmount()
      for (const spy of spies) spy.mockRestore()
    },
  }
}

/** Of a second press that the player took back it is true. */
const NOTHING = /^(nothing|refused|error(?!.*This one wasn’t sent))/

const isDoneBy = (mishap: Mishap) => mishap !== 'refused' && !mishap.endsWith('before the work')

describe.each(Object.entries(ONCE))('%s', (name, prepare) => {
  beforeAll(newPlayers)
  const isPayment = name === 'deposit' || name === 'withdrawal'

  test.each(MISHAPS)('%s', async mishap => {
    const write = await prepare(player, other)
    await show(write)
    await readBooksAhead(queryClient)
    const app = openApp()
    meet(mishap)
    const first = await press(write)
    await wait(4)
    // Whoever hears nothing presses again. They are asked first, and say no.
    const second = first.told ? undefined : await press(write)
    await untilSo(() => first.told !== undefined && (!second || second.told !== undefined))
    await lineIsFree()
    await wait(120)

    const count = await write.count()
    const isPaid = isDoneBy(mishap) || (isPayment && second !== undefined)
    expect(count).toBe(isPaid ? 1 : 0)
    const told = [first.told, isPayment && second?.told, ...app.told].map(String)
    const isSaid = (pattern: RegExp) => told.some(words => pattern.test(words))
    expect([mishap, isSaid(/^(done|success)/)]).toEqual([mishap, count === 1])
    if (count === 1) expect(told).not.toContainEqual(expect.stringMatching(NOTHING))
    if (!isPaid && mishap !== 'lost before the work') expect(isSaid(NOTHING)).toBe(true)
    app.close()
  })
})

test.each(Object.entries(ONCE))('%s: a reload finds its end', async (_name, prepare) => {
  const write = await prepare(player, other)
  await show(write)
  await readBooksAhead(queryClient)
  meet('late by 40 s')
  const heard = await press(write)
  await hasLeft()
  // All that the next start of the app has.
  const kept = await storage.get('openWrites')
  await untilSo(() => heard.told !== undefined)
  await lineIsFree()
  await storage.set('openWrites', kept ?? '')
  const app = openApp()
  await wait(20)
  expect(app.told).toEqual([expect.stringMatching('success')])

  // Who still goes by what they read before presses again: they are asked first, and say no.
  const again = await press(write)
  await untilSo(() => again.told !== undefined)
  expect(await write.count()).toBe(1)
  app.close()
})

test.each(Object.entries(ONCE))(
  '%s: who signs out hears of it later, and nobody else does',
  async (_name, prepare) => {
    const write = await prepare(player, other)
    await show(write)
    await readBooksAhead(queryClient)
    meet('late by 40 s')
    const heard = await press(write)
    await hasLeft()
    await APIOverrides.logoutApp()
    isSignedIn = false
    const next = openApp()
    await untilSo(() => heard.told !== undefined)
    await wait(60)
    expect(next.told).toEqual([])
    next.close()

    await signIn()
    const app = openApp()
    // The screen that sent it may still say that nobody knows.
    const { failure = null } = heard
    const { result: shown } = renderHook(() => useLateEnd({ data: undefined, error: failure }))
    await wait(20)
    expect(app.told).toEqual([expect.stringMatching('success')])
    expect(shown.current).toEqual({ data: expect.anything(), error: null })
    app.close()
  },
)

describe.each(Object.entries(ANY_TIME))('%s', (_name, prepare) => {
  test.each(MISHAPS.filter(mishap => !mishap.startsWith('late')))('%s', async mishap => {
    const write = await prepare(player, other)
    meet(mishap)
    const heard = await press(write)
    await untilSo(() => heard.told !== undefined)
    const isDone = isDoneBy(mishap)
    expect([heard.told, await write.count()]).toEqual([
      isDone ? 'done' : mishap === 'refused' ? 'refused' : 'unknown',
      isDone ? 1 : 0,
    ])
  })
})

describe('while nobody knows whether it was done', () => {
  const heardOf = async (write: Pick<Ready, 'use'>, meanwhile: () => Promise<unknown>) => {
    await readBooksAhead(queryClient)
    meet('lost before the work')
    const heard = await press(write)
    await meanwhile()
    await untilSo(() => heard.told !== undefined)
    return heard
  }
  const none = async () => 0

  test('the same, bought elsewhere at another price, is not taken for it', async () => {
    const { home } = await newGame()
    const order = { order_context_hash: home, price: 0.4, amount: 2, market_type: FOR_MONEY }
    const heard = heardOf(ready(usePlaceOrder, order, none), () =>
      place(player, home, { price: 0.3, amount: 2 }),
    )
    expect(await heard).toMatchObject({ told: 'unknown' })
  })

  test('after the end of its game nobody says that nothing was spent', async () => {
    const { home } = await newGame()
    const order = { order_context_hash: home, price: 0.4, amount: 2, market_type: FOR_MONEY }
    const [, contest_id] = home.split(':')
    const heard = heardOf(ready(usePlaceOrder, order, none), () =>
      control(`/games/${contest_id}`, { status: 'final', settle: true }),
    )
    expect(await heard).toMatchObject({ told: 'unknown' })
  })

  test.each(['order', 'acceptance'])(
    'an %s whose game is over by then is found in the history',
    async kind => {
      const { home, away, contest_id } = await newGame()
      const h2h_id = kind === 'acceptance' ? player.player_id : undefined
      const order_id = await place(other, away, { price: 0.6, amount: 6, h2h_id })
      const order = { order_context_hash: home, price: 0.4, amount: 2, market_type: FOR_MONEY }
      const write = h2h_id
        ? ready(useAcceptH2H, { order_id, order_context_hash: home }, none)
        : ready(usePlaceOrder, order, none)
      await readBooksAhead(queryClient)
      const books = { player_id: player.player_id, path: '/markets/v2/portfolio/me' }
      await control('/faults', { ...books, status: 500, times: 9 })
      meet('failed after the work')
      const heard = await press(write)
      await lineIsFree()
      await control(`/games/${contest_id}`, { status: 'final', home_score: 1, settle: true })
      await control('/faults', undefined, 'DELETE')
      await untilSo(() => heard.told !== undefined)
      expect(heard).toEqual({ told: 'done' })
    },
  )

  test('an older sale that fills is not taken for a new one', async () => {
    const { home, away } = await newGame()
    await place(other, home, { price: 0.6, amount: 6 })
    await place(player, away, { price: 0.4, amount: 4 })
    const sale = { order_context_hash: away, price: 0.5, amount: 1, market_type: FOR_MONEY }
    await sendAs(player, '/markets/v2/orders/order/sell', { ...sale, location: HERE })
    const heard = heardOf(ready(useSellOrder, sale, none), () =>
      place(other, away, { price: 0.5, amount: 5 }),
    )
    expect(await heard).toMatchObject({ told: 'unknown' })
  })

  test('an order that fills was not cancelled', async () => {
    const { home, away } = await newGame()
    const order_id = await place(player, home, { price: 0.4, amount: 2 })
    await readBooksAhead(queryClient)
    await place(other, away, { price: 0.6, amount: 3 })
    const heard = heardOf(ready(useCancelOrder, { order_id }, none), none)
    expect(await heard).toMatchObject({ words: 'It filled before it could be cancelled.' })
  })

  test('of several cancelled at once, those that filled are told apart', async () => {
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

  test('of two equal stakes, one that never arrives isn’t taken for the other', async () => {
    const stake = await ONCE['flash stake']?.(player, other)
    if (!stake) throw new Error('No stake')
    await show(stake)
    meet('lost before the work')
    const both = [await press(stake), await press(stake)]
    await untilSo(() => both.every(({ told }) => told !== undefined))
    expect(both.map(({ told }) => told)).toEqual(['unknown', 'done'])
    expect(await stake.count()).toBe(1)
  })
})
