/*
 * Checks what a ticket shows once its order is sent, and when a toast reports the result. `send`
 * puts the outcome in the slip, mounts the hook and submits; the order then hangs on a promise
 * until `accept` or `refuse` settles it. Ticket state lives outside the hook, which lets a test
 * unmount it, close the ticket by clearing the slip, and open it again.
 */
import type { OrderPlacementResult } from '@quorvex/api'
import { useSlip } from '@quorvex/exchange/slip'
import { UnknownResultError, useWrite } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { makeSelection } from './fixtures'
import { opponentOf, type TicketChanges, useTicket } from './tickets'
import { useSubmission } from './useSubmission'

const { updatePlayerSession } = jest.requireActual('@quorvex/frame/session/playerSession')
const { recordToast } = jest.requireActual('@quorvex/exchange/books/toasts')

const queryClient = new QueryClient()
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)

const selection = makeSelection('a')

/**
 * Both are replaced before each test. They let a test decide when, and how, the response arrives.
 */
let settle: { resolve: (placed: OrderPlacementResult) => void; reject: (error: Error) => void }
let place: () => Promise<OrderPlacementResult>

/** Mounts the ticket of the selected outcome, as the sheet and the rail do. */
const open = () =>
  renderHook(
    () => ({
      ...useSubmission(selection, useWrite({ mutationFn: place })),
      amount: useTicket(selection).changes.amount,
      opponent: opponentOf(useTicket(selection)),
    }),
    { wrapper },
  )

/** Opens a ticket and submits an order from it. */
function send(changes: TicketChanges = {}) {
  // The outcome must be in the slip before the order is answered, because the hook treats a
  // response differently once the ticket is closed.
  useSlip.getState().toggle(selection)
  const entries = { amount: '25', opponent: BEN, ...changes }
  const ticket = open()
  act(() => ticket.result.current.submit(undefined, entries, ORDER))
  return ticket
}

const BEN = { player_id: '31', name: 'Ben' }
const ORDER = { hash: 'a', mode: 'buy', amount: 25, priceCents: 40, averagePrice: 0.4 } as const
/**
 * `toMatchObject` compares just the listed properties, so `ORDER` matches although the hook adds
 * the time of sending as `at`.
 */
const sending = { sent: ORDER, answer: undefined, amount: '25', opponent: BEN }
const withEntries = { sent: undefined, amount: '25', opponent: BEN }
const untouched = { sent: undefined, amount: undefined, opponent: undefined }
/**
 * The async `act` lets the promise callbacks run, so the ticket already holds the answer when this
 * returns.
 */
const accept = () => act(async () => settle.resolve({}))
const refuse = (error = new Error('Closed')) => act(async () => settle.reject(error))

beforeEach(() => {
  const placement = new Promise<OrderPlacementResult>((resolve, reject) => {
    settle = { resolve, reject }
  })
  place = () => placement
  useSlip.getState().clear()
})
afterEach(async () => {
  // Settles an order that a test left pending, before the next test replaces the promise. If it
  // has settled already, this has no effect.
  await accept()
  queryClient.clear()
})

test('a remounted ticket still shows its order, and can be sent again after a refusal', async () => {
  const { result: before, unmount } = send()
  expect(before.current).toMatchObject(sending)
  unmount()
  const { result } = open()
  expect(result.current).toMatchObject(sending)
  await refuse()
  expect(result.current.answer?.error?.message).toBe('Closed')
  act(() => result.current.onRetry())
  expect(result.current).toMatchObject(withEntries)
  // A retry raises `attempt` by one and keeps the entries, while `sent` and `answer` are dropped.
  expect(result.current.attempt).toBe(before.current.attempt + 1)
})

// With the ticket closed, nobody can press retry, so a plain refusal resets the ticket at once and
// keeps its entries. An unknown result is exempt from that: the order may exist, so the old
// entries must not come back ready to be sent again.
test.each<[string, () => Promise<void>, object, string[]]>([
  ['has no response yet', async () => undefined, sending, []],
  ['was placed', accept, untouched, ['Order placed']],
  ['was refused', refuse, withEntries, []],
  ['may have been placed', () => refuse(new UnknownResultError('Look')), untouched, []],
])(
  'a ticket that was closed after the swipe reopens in the right state if its order %s',
  async (_what, end, ticket, shownToasts) => {
    const success = jest.spyOn(toast, 'success').mockReset()
    send().unmount()
    useSlip.getState().clear()
    await end()
    // `flat` joins the arguments of all calls into one list, so a second toast would fail the
    // comparison too.
    expect(success.mock.calls.flat()).toEqual(shownToasts)
    // Another outcome is picked first, to show that the kept state comes back with its own
    // outcome.
    useSlip.getState().toggle(makeSelection('b'))
    useSlip.getState().toggle(selection)
    expect(open().result.current).toMatchObject(ticket)
  },
)

test.each<[string, (onSeen: () => void) => Promise<void>, string[]]>([
  [
    'before the response',
    async () => {
      useSlip.getState().clear()
      await accept()
    },
    ['Order placed'],
  ],
  [
    'before it has shown the outcome',
    async () => {
      await accept()
      useSlip.getState().clear()
    },
    ['Order placed'],
  ],
  [
    'after it has shown the outcome',
    async onSeen => {
      await accept()
      // Sets `isSeen` while the ticket is still open, so the callback that runs on closing finds
      // the result reported and stays silent.
      act(onSeen)
      useSlip.getState().clear()
    },
    [],
  ],
  [
    'before a toast reports the fill',
    async () => {
      useSlip.getState().clear()
      // Recorded after the order was sent, so the hook's search for toasts since `sent.at` finds
      // it and adds none of its own.
      recordToast(ORDER.hash)
      await accept()
    },
    [],
  ],
])(
  'the outcome of a market order whose ticket is closed %s is reported exactly once',
  async (_when, play, shownToasts) => {
    const success = jest.spyOn(toast, 'success').mockReset()
    const ticket = send({ type: 'market' })
    await play(ticket.result.current.onSeen)
    expect(success.mock.calls.flat()).toEqual(shownToasts)
  },
)

test('a price picked on the ladder opens a new ticket, even if an earlier order was refused', async () => {
  send().unmount()
  useSlip.getState().clear()
  await refuse()
  // The refusal kept the entries, among them the amount of 25, but a price from the ladder must
  // start with an empty ticket although the outcome is the same.
  useSlip.getState().select({ ...selection, intent: 'limit', takeAmount: 57 })
  expect(open().result.current).toMatchObject(untouched)
})

test('the entries on a ticket are shown neither for another outcome nor to another player', () => {
  // The order is still unanswered when the session ends, so neither its entries nor `sent` may
  // show up for the next player.
  updatePlayerSession('ann')
  send().unmount()
  updatePlayerSession(undefined)
  useSlip.getState().toggle(makeSelection('b'))
  updatePlayerSession('ben')
  useSlip.getState().toggle(selection)
  expect(open().result.current).toMatchObject({ sent: undefined, amount: undefined })
})
