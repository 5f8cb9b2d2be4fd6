/*
 * Plays random sequences of user actions, network troubles and service changes against the app's
 * own queries, writes and realtime hooks, with `fetch` and the socket replaced by mocks. All parts
 * share the mutable `world`: the mocks answer from its `service` versions, the pages put their
 * query results in `screen`, and `checkScreen` compares these with the newest versions in `known`.
 * Violations are collected in `faults` while the fake time advances. At the end, the network is
 * restored and the pages on screen must match the service. Each run has to replace `world` before
 * it renders, because everything reads it at the time of use.
 */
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
type MockResponse = { engagement: object; player_balance: Versions }
/**
 * Calls `make` once per name, so that no two records share an object that is later changed in
 * place.
 */
const forEachRecord = <Value,>(make: () => Value) =>
  Object.fromEntries(names.map(name => [name, make()])) as Record<Name, Value>

const createWorld = () => ({
  player: 1,
  service: forEachRecord(() => ({ balance: 1, promo_balance: 1 })),
  /** The newest versions that a page has shown or that a write has returned. */
  known: forEachRecord(() => ({ balance: 0, promo_balance: 0 })),
  screen: new Map<Name, UseQueryResult<MockResponse>>(),
  covered: new Set<Name>(),
  isSending: false,
  isOnline: true,
  /** How requests end at the moment: the status of the response, or 0 for none, and the delay in seconds. */
  networkState: [200, 0.1],
  /** For each record, the start times of the fetches since the last step that haven't ended. */
  fetchStarts: forEachRecord((): number[] => []),
  faults: new Set<string>(),
})
let world = createWorld()

/** All records use the same endpoint. Only the name in the URL differs. */
globalThis.fetch = ((url: string, { method, signal }: RequestInit) => {
  // A URL that contains none of the names counts as the contest.
  const name = names.find(each => url.includes(each)) ?? 'contest'
  // Read once, when the request starts: a later step doesn't change how a request under way will
  // end. Offline, the empty list gives status 0 and no delay, so the request fails at the next
  // timer.
  const [status = 0, seconds = 0] = world.isOnline ? world.networkState : []
  const fetchStarts = world.fetchStarts[name]
  // Status 0 also counts as a change, because then the write has reached the service and only its
  // response is lost. A refused write (429 or 500) changes nothing.
  if (method === 'POST' && world.isOnline && status < 400) world.service[name].balance += 1
  const body = { engagement: { status: 'open' }, player_balance: world.service[name] }
  // The text is fixed at the start of the request. A response that takes 20 s therefore delivers
  // 20 s old data, which may be older than a push that arrived meanwhile.
  const text = JSON.stringify(body)
  const now = Date.now()
  // Only overlaps within 8 s are faults. If responses take 20 s, a second fetch after 10 s is
  // accepted, but one after 3 s isn't.
  if (method === 'GET' && fetchStarts.some(at => now - at < 8_000))
    world.faults.add(`${name} was fetched twice at the same time`)
  if (method === 'GET') fetchStarts.push(now)
  return new Promise<unknown>((resolve, reject) => {
    const end = () => {
      // A POST is usually not in the list, and `splice` with an index of -1 would remove another
      // fetch's entry.
      if (fetchStarts.includes(now)) fetchStarts.splice(fetchStarts.indexOf(now), 1)
      if (status)
        resolve({ ok: status === 200, status, headers: new Headers(), text: async () => text })
      else reject()
    }
    // An abort only rejects the promise. The start time stays listed until the timer ends, so an
    // immediate refetch still counts as a second fetch.
    signal?.addEventListener('abort', reject)
    setTimeout(end, seconds * 1_000)
  })
}) as typeof fetch

/** The service's end of the socket. When the network is lost, the socket is dead without a close event. */
class MockServiceSocket extends FakeWebSocket {
  isDead = !world.isOnline
  constructor() {
    super()
    // Waits, so that the code that creates the socket can set its handlers first. Whether it opens
    // or closes depends on the network after these 100 ms.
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
    // A dead socket loses the message silently. This includes the PONG, so a missing answer is the
    // sign by which the loss can be noticed.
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
  // The key changes with the player's session, which remounts the pages and drops the state of the
  // last player's write.
  return <Pages key={usePlayerSessionId()} covered={covered} />
}

function Pages({ covered }: { covered: Set<Name> }) {
  const { mutate, isPending } = useWrite({
    mutationKey: useWriteKey(KEYS.contest),
    mutationFn: () => gradeEngagement('contest') as Promise<unknown> as Promise<MockResponse>,
    meta: { changes: 'contest', silent: true },
  })
  useLayoutEffect(() => {
    // Keeps this player's object. A sign-in puts a new one into `world.known`, so a late response
    // to the last player's write can't raise the versions expected for the next player.
    const { contest } = world.known
    const recordVersion = ({ player_balance: { balance } }: MockResponse) =>
      // The button accepts another press from the next frame on.
      void requestAnimationFrame(() => {
        contest.balance = Math.max(contest.balance, balance)
      })
    press = () => mutate(undefined, { onSuccessAnywhere: recordVersion })
    world.isSending = isPending
  })
  return names.map(name => <Page key={name} name={name} isShown={!covered.has(name)} />)
}

function Page({ name, isShown }: { name: Name; isShown: boolean }) {
  const queryFn = () => getEngagement(name) as Promise<unknown> as Promise<MockResponse>
  const read = useAccountQuery({ queryKey: KEYS[name], queryFn, subscribed: isShown })
  useLayoutEffect(() => {
    // A covered page stays mounted but leaves the map, so its data isn't checked until it is shown
    // again.
    if (read.isEnabled && isShown) world.screen.set(name, read)
    else world.screen.delete(name)
  })
  return null
}

function checkScreen() {
  if (!focusManager.isFocused()) return
  for (const [name, { data, isError, fetchStatus }] of world.screen) {
    // A query that waits for the connection is `paused`, not `idle`, so being offline isn't a
    // fault here.
    if (!data && !isError && fetchStatus === 'idle')
      world.faults.add(`${name} looks missing, although it was never loaded`)
    const known = world.known[name]
    for (const part of ['balance', 'promo_balance'] as const) {
      // The fields are compared separately, because a push can renew just one of them. A page
      // without data passes. If version 3 was known and 2 is shown, that is a fault, and 3 stays
      // the known version.
      const shown = data?.player_balance[part] ?? known[part]
      if (shown < known[part]) world.faults.add(`${name} shows older data than before`)
      known[part] = Math.max(known[part], shown)
    }
  }
}

/** Advances the fake timers. Jest's own function waits for a real millisecond at every timer. */
async function advance(seconds: number) {
  const end = Date.now() + seconds * 1_000
  // Guarantees a timer at the end of the period. Without any timer, the fake clock would stand
  // still and the loop would never finish.
  setTimeout(() => undefined, seconds * 1_000)
  do {
    jest.advanceTimersToNextTimer()
    // `setImmediate` is real, so promise callbacks can run here. Checking after every timer also
    // catches old data that shows only briefly.
    await new Promise(setImmediate)
    checkScreen()
  } while (Date.now() < end)
}

const changeRecord =
  (name: Name, part: keyof Versions, message?: (version: number) => object) => () => {
    // Raised before the message is made, so that the push carries the new version: cash goes from
    // 1 to 2 and the push says 2.
    world.service[name][part] += 1
    const socket = FakeWebSocket.opened.at(-1) as MockServiceSocket | undefined
    if (message) socket?.pushMessage(message(world.service[name][part]))
  }
const toggleCovered = (name: Name) => () => {
  if (!world.covered.delete(name)) world.covered.add(name)
}
const setNetworkState =
  (...networkState: number[]) =>
  () => {
    world.networkState = networkState
  }

/**
 * The keys are the step names that fast-check prints for a failing sequence. Their order matters
 * too: adding or moving a step changes the sequences that a seed produces.
 */
const STEPS = {
  'requests succeed': setNetworkState(200, 0.1),
  'responses take 5 s': setNetworkState(200, 5),
  'responses take 20 s': setNetworkState(200, 20),
  'requests fail': setNetworkState(500, 0.1),
  'too many requests are refused': setNetworkState(429, 0.1),
  'responses get lost': setNetworkState(0, 1),
  'requests hang': setNetworkState(0, 99),
  'the contest changes': changeRecord('contest', 'balance'),
  'the order book changes': changeRecord('book', 'balance', () => ({
    type: 'V2_ORDERBOOK_STALE',
    order_context_hash: 'x',
  })),
  'cash changes': changeRecord('balance', 'balance', cash => ({ type: 'V2_BALANCE_UPDATE', cash })),
  'promo changes': changeRecord('balance', 'promo_balance', promo => ({
    type: 'V2_BALANCE_UPDATE',
    promo,
  })),
  'the player changes the contest': () => press(),
  '“Try again” is pressed': () => {
    for (const { isError, refetch } of world.screen.values()) if (isError) void refetch()
  },
  'the contest is hidden or shown again': toggleCovered('contest'),
  'the balance is hidden or shown again': toggleCovered('balance'),
  'the window loses or regains the focus': () => focusManager.setFocused(!focusManager.isFocused()),
  'the connection is lost or restored': () => {
    world.isOnline = !world.isOnline
    // Also applies when the connection returns: the old sockets stay dead, and the app has to open
    // a new one.
    for (const socket of FakeWebSocket.opened) (socket as MockServiceSocket).isDead = true
    onlineManager.setOnline(world.isOnline)
  },
  'another player signs in': () => {
    session.endSession()
    void APIOverrides.logoutApp()
    world.player += 1
    for (const name of names) {
      const { balance, promo_balance } = world.service[name]
      // Raises each version, so that the last player's data is recognisable as old. If the service
      // was at 3, the new player starts at 4, and a page that still shows 3 is a fault.
      world.service[name] = { balance: balance + 1, promo_balance: promo_balance + 1 }
      // Needs a copy. With a shared object, each change at the service would count as already
      // shown.
      world.known[name] = { ...world.service[name] }
    }
    void session.refresh()
  },
}
type Step = keyof typeof STEPS

async function playSteps(steps: [Step, number][]) {
  world = createWorld()
  FakeWebSocket.opened = []
  // These managers are global, and a failed run may have left them unfocused or offline.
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
    // A step may justify a new fetch while an older one is still running, so only the fetches
    // after it are compared.
    world.fetchStarts = forEachRecord(() => [])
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
    await runStep('requests succeed')
    if (!focusManager.isFocused()) await runStep('the window loses or regains the focus')
    if (!world.isOnline) await runStep('the connection is lost or restored')
    // This is shorter than the 99 s of a hanging request, so neither a page nor the write may
    // depend on such a request ending.
    await advance(60)
    expect([...world.faults]).toEqual([])
    expect(world.isSending).toBe(false)
    for (const [name, { data }] of world.screen) {
      expect([name, data?.player_balance]).toEqual([name, world.service[name]])
    }
  } finally {
    // Also needed after a failure, because fast-check then plays shorter sequences in the same
    // process.
    unmount()
    client.clear()
    jest.clearAllTimers()
  }
}

/** Each run plays the same random sequences. For others: `SEED=7 STORIES=5000 npx jest shownRecords`. */
test('a page never shows older data than before, and soon shows the current data, whatever happens', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] })
  Object.assign(globalThis, { WebSocket: MockServiceSocket, IS_REACT_ACT_ENVIRONMENT: false })
  for (const output of [jest.spyOn(toast, 'error'), jest.spyOn(console, 'log')]) {
    output.mockImplementation(() => undefined)
  }
  // Makes code that uses random numbers behave alike in each run. The sequences aren't affected,
  // as fast-check has its own seeded generator.
  jest.spyOn(Math, 'random').mockReturnValue(0.5)
  jest.spyOn(APIOverrides, 'getDistinctID').mockResolvedValue('install')
  jest.spyOn(APIOverrides, 'start').mockImplementation(async () => {
    const player_id = String(world.player)
    const ids = { distinct_id: 'install', session_id: 'visit', player_id }
    return { ...ids, authenticated: true, access_token: `of ${player_id}` }
  })
  APIOverrides.setEnvironment(API_ENV)
  const step = fc.constantFrom(...(Object.keys(STEPS) as Step[]))
  // Each step is followed by 0 to 9 s. Without `size`, fast-check would mostly stay well below 16
  // steps.
  const sequences = fc.array(fc.tuple(step, fc.nat(9)), { maxLength: 16, size: 'max' })
  const { SEED = 1, STORIES = 300 } = process.env
  await fc.assert(fc.asyncProperty(sequences, playSteps), { seed: +SEED, numRuns: +STORIES })
}, 300_000)
