import { APIOverrides, getEngagement, gradeEngagement } from '@quorvex/api'
import { useAccountQuery, walletKeys } from '@quorvex/frame/player'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ApiProvider, useApi, usePlayerSessionId } from '@quorvex/frame/session'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import { API_ENV } from '@quorvex/settings'
import { toast } from '@quorvex/ui'
import {
  focusManager,
  onlineManager,
  QueryClientProvider,
  type UseQueryResult,
} from '@tanstack/react-query'
import { render } from '@testing-library/react-native'
import fc from 'fast-check'
import { useLayoutEffect } from 'react'
import { useBalanceRealtime } from './cache/balance'
import { FakeWebSocket } from './socket/fakeWebSocket'
import { useFreshness } from './useFreshness'

const KEYS = {
  /** Changed by the player's writes, and by the service without a push. */
  contest: ['engagements', 'detail', 'poll:1'],
  /** The service pushes that it has changed, but not the new data. */
  book: ['orderbook', 'x'],
  /** The service pushes the new value of one field. */
  balance: walletKeys.balance,
} as const
type Name = keyof typeof KEYS
const names = Object.keys(KEYS) as Name[]

/** Every record has two fields. Their values are version numbers, which only increase. */
type Versions = { balance: number; promo_balance: number }
type Answer = { engagement: object; player_balance: Versions }
const forEachRecord = <Value,>(make: () => Value) =>
  Object.fromEntries(names.map(name => [name, make()])) as Record<Name, Value>

const createWorld = () => ({
  player: 1,
  service: forEachRecord(() => ({ balance: 1, promo_balance: 1 })),
  /** The newest versions that a page has shown or that a write has returned. */
  known: forEachRecord(() => ({ balance: 0, promo_balance: 0 })),
  screen: new Map<Name, UseQueryResult<Answer>>(),
  covered: new Set<Name>(),
  isSending: false,
  isOnline: true,
  /** How requests end at the moment: the status of the response, or 0 for none, and the delay in seconds. */
  networkState: [200, 0.1],
  /** For each record, the start times of the fetches since the last step that haven't ended. */
  reads: forEachRecord((): number[] => []),
  faults: new Set<string>(),
})
let world = createWorld()

/** All records use the same endpoint. Only the name in the URL differs. */
globalThis.fetch = ((address: string, { method, signal }: RequestInit) => {
  const name = names.find(each => address.includes(each)) ?? 'contest'
  const [status = 0, seconds = 0] = world.isOnline ? world.networkState : []
  const reads = world.reads[name]
  if (method === 'POST' && world.isOnline && status < 400) world.service[name].balance += 1
  const answer = { engagement: { status: 'open' }, player_balance: world.service[name] }
  const text = JSON.stringify(answer)
  const now = Date.now()
  if (method === 'GET' && reads.some(at => now - at < 8_000)) world.faults.add(`${name} read twice`)
  if (method === 'GET') reads.push(now)
  return new Promise<unknown>((resolve, reject) => {
    const end = () => {
      if (reads.includes(now)) reads.splice(reads.indexOf(now), 1)
      if (status)
        resolve({ ok: status === 200, status, headers: new Headers(), text: async () => text })
      else reject()
    }
    signal?.addEventListener('abort', reject)
    setTimeout(end, seconds * 1_000)
  })
}) as typeof fetch

/** The service's end of the socket. When the network is lost, the socket is dead without a close event. */
class MockServiceSocket extends FakeWebSocket {
  isDead = !world.isOnline
  constructor() {
    super()
    setTimeout(() => (this.isDead ? this.onclose?.() : this.onopen?.()), 100)
  }
  override send(text: string) {
    const { type } = JSON.parse(text)
    if (type === 'PING') this.pushMessage({ type: 'PONG' })
    if (type === 'AUTHENTICATE')
      this.pushMessage({ type: 'V1_SOCKET_AUTHENTICATION', status: 'success' })
  }
  pushMessage(message: object) {
    const data = JSON.stringify(message)
    setTimeout(() => this.isDead || this.onmessage?.({ data }))
  }
}

let session: ReturnType<typeof useApi>
let press: () => void

function App({ covered }: { covered: Set<Name> }) {
  const api = useApi()
  useLayoutEffect(() => {
    session = api
  })
  useFreshness()
  useBalanceRealtime()
  return <Pages key={usePlayerSessionId()} covered={covered} />
}

function Pages({ covered }: { covered: Set<Name> }) {
  const { mutate, isPending } = useWrite({
    mutationKey: useWriteKey(KEYS.contest),
    mutationFn: () => gradeEngagement('contest') as Promise<unknown> as Promise<Answer>,
    meta: { changes: 'contest', silent: true },
  })
  useLayoutEffect(() => {
    const { contest } = world.known
    const onTaken = ({ player_balance: { balance } }: Answer) =>
      // The button accepts another press from the next frame on.
      void requestAnimationFrame(() => {
        contest.balance = Math.max(contest.balance, balance)
      })
    press = () => mutate(undefined, { onSuccessAnywhere: onTaken })
    world.isSending = isPending
  })
  return names.map(name => <Page key={name} name={name} isShown={!covered.has(name)} />)
}

function Page({ name, isShown }: { name: Name; isShown: boolean }) {
  const queryFn = () => getEngagement(name) as Promise<unknown> as Promise<Answer>
  const read = useAccountQuery({ queryKey: KEYS[name], queryFn, subscribed: isShown })
  useLayoutEffect(() => {
    if (read.isEnabled && isShown) world.screen.set(name, read)
    else world.screen.delete(name)
  })
  return null
}

function checkScreen() {
  if (!focusManager.isFocused()) return
  for (const [name, { data, isError, fetchStatus }] of world.screen) {
    if (!data && !isError && fetchStatus === 'idle') world.faults.add(`${name} passes for none`)
    const known = world.known[name]
    for (const part of ['balance', 'promo_balance'] as const) {
      const shown = data?.player_balance[part] ?? known[part]
      if (shown < known[part]) world.faults.add(`${name} goes back`)
      known[part] = Math.max(known[part], shown)
    }
  }
}

/** Advances the fake timers. Jest's own function waits for a real millisecond at every timer. */
async function advance(seconds: number) {
  const end = Date.now() + seconds * 1_000
  setTimeout(() => undefined, seconds * 1_000)
  do {
    jest.advanceTimersToNextTimer()
    await new Promise(setImmediate)
    checkScreen()
  } while (Date.now() < end)
}

const change = (name: Name, part: keyof Versions, message?: (version: number) => object) => () => {
  world.service[name][part] += 1
  const line = FakeWebSocket.opened.at(-1) as MockServiceSocket | undefined
  if (message) line?.pushMessage(message(world.service[name][part]))
}
const toggleCovered = (name: Name) => () => {
  if (!world.covered.delete(name)) world.covered.add(name)
}
const setNetworkState =
  (...networkState: number[]) =>
  () => {
    world.networkState = networkState
  }

const STEPS = {
  'calls are answered': setNetworkState(200, 0.1),
  'answers take 5 s': setNetworkState(200, 5),
  'answers take 20 s': setNetworkState(200, 20),
  'calls fail': setNetworkState(500, 0.1),
  'calls are too many': setNetworkState(429, 0.1),
  'answers get lost': setNetworkState(0, 1),
  'calls hang': setNetworkState(0, 99),
  'the contest changes': change('contest', 'balance'),
  'the book changes': change('book', 'balance', () => ({
    type: 'V2_ORDERBOOK_STALE',
    order_context_hash: 'x',
  })),
  'cash changes': change('balance', 'balance', cash => ({ type: 'V2_BALANCE_UPDATE', cash })),
  'promo changes': change('balance', 'promo_balance', promo => ({
    type: 'V2_BALANCE_UPDATE',
    promo,
  })),
  'the player writes': () => press(),
  '“Try again” is pressed': () => {
    for (const { isError, refetch } of world.screen.values()) if (isError) void refetch()
  },
  'the contest goes or comes': toggleCovered('contest'),
  'the balance goes or comes': toggleCovered('balance'),
  'the window goes or comes': () => focusManager.setFocused(!focusManager.isFocused()),
  'the line goes or comes': () => {
    world.isOnline = !world.isOnline
    for (const line of FakeWebSocket.opened) (line as MockServiceSocket).isDead = true
    onlineManager.setOnline(world.isOnline)
  },
  'another player signs in': () => {
    session.endSession()
    void APIOverrides.logoutApp()
    world.player += 1
    for (const name of names) {
      const { balance, promo_balance } = world.service[name]
      world.service[name] = { balance: balance + 1, promo_balance: promo_balance + 1 }
      world.known[name] = { ...world.service[name] }
    }
    void session.refresh()
  },
}
type Step = keyof typeof STEPS

async function playSteps(steps: [Step, number][]) {
  world = createWorld()
  FakeWebSocket.opened = []
  focusManager.setFocused(true)
  onlineManager.setOnline(true)
  const client = makeQueryClient()
  const appElement = () => (
    <QueryClientProvider client={client}>
      <ApiProvider>
        <App covered={new Set(world.covered)} />
      </ApiProvider>
    </QueryClientProvider>
  )
  const { rerender, unmount } = render(appElement())
  const runStep = async (step: Step) => {
    world.reads = forEachRecord(() => [])
    STEPS[step]()
    await new Promise(setImmediate)
    rerender(appElement())
  }
  try {
    await advance(1)
    for (const [step, seconds] of steps) {
      await runStep(step)
      await advance(seconds)
    }
    await runStep('calls are answered')
    if (!focusManager.isFocused()) await runStep('the window goes or comes')
    if (!world.isOnline) await runStep('the line goes or comes')
    await advance(60)
    expect([...world.faults]).toEqual([])
    expect(world.isSending).toBe(false)
    for (const [name, { data }] of world.screen) {
      expect([name, data?.player_balance]).toEqual([name, world.service[name]])
    }
  } finally {
    unmount()
    client.clear()
    jest.clearAllTimers()
  }
}

/** Each run plays the same random sequences. For others: `SEED=7 STORIES=5000 npx jest shownRecords`. */
test('a page never shows older data than before, and soon shows the current data, whatever happens', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] })
  Object.assign(globalThis, { WebSocket: MockServiceSocket, IS_REACT_ACT_ENVIRONMENT: false })
  for (const say of [jest.spyOn(toast, 'error'), jest.spyOn(console, 'log')]) {
    say.mockImplementation(() => undefined)
  }
  jest.spyOn(Math, 'random').mockReturnValue(0.5)
  jest.spyOn(APIOverrides, 'getDistinctID').mockResolvedValue('install')
  jest.spyOn(APIOverrides, 'start').mockImplementation(async () => {
    const player_id = String(world.player)
    const ids = { distinct_id: 'install', session_id: 'visit', player_id }
    return { ...ids, authenticated: true, access_token: `of ${player_id}` }
  })
  APIOverrides.setEnvironment(API_ENV)
  const step = fc.constantFrom(...(Object.keys(STEPS) as Step[]))
  const sequences = fc.array(fc.tuple(step, fc.nat(9)), { maxLength: 16, size: 'max' })
  const { SEED = 1, STORIES = 300 } = process.env
  await fc.assert(fc.asyncProperty(sequences, playSteps), { seed: +SEED, numRuns: +STORIES })
}, 300_000)
