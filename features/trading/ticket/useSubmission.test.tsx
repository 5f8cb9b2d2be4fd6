import type { OrderPlacementResult } from '@quorvex/api'
import { useSlip } from '@quorvex/exchange/slip'
import { UnheardAnswer, useWrite } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { outcome } from './testing'
import { type Changes, opponentOf, useTicket } from './tickets'
import { useSubmission } from './useSubmission'

const { takeTurn } = jest.requireActual('@quorvex/frame/session/turns')
const { noteTold } = jest.requireActual('@quorvex/exchange/books/announcing')

const queryClient = new QueryClient()
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)

const picked = outcome('a')

let answer: { resolve: (placed: OrderPlacementResult) => void; reject: (error: Error) => void }
let place: () => Promise<OrderPlacementResult>

/** Mounts the ticket of the selected outcome, as the sheet and the rail do. */
const open = () =>
  renderHook(
    () => ({
      ...useSubmission(picked, useWrite({ mutationFn: place })),
      amount: useTicket(picked).changes.amount,
      opponent: opponentOf(useTicket(picked)),
    }),
    { wrapper },
  )

/** Opens a ticket and submits an order from it. */
function send(changes: Changes = {}) {
  useSlip.getState().toggle(picked)
  const entries = { amount: '25', opponent: BEN, ...changes }
  const ticket = open()
  act(() => ticket.result.current.submit(undefined, entries, TOLD))
  return ticket
}

const BEN = { player_id: '31', name: 'Ben' }
const TOLD = { hash: 'a', mode: 'buy', amount: 25, priceCents: 40, averagePrice: 0.4 } as const
const sending = { sent: TOLD, answer: undefined, amount: '25', opponent: BEN }
const asSent = { sent: undefined, amount: '25', opponent: BEN }
const anew = { sent: undefined, amount: undefined, opponent: undefined }
const accept = () => act(async () => answer.resolve({}))
const refuse = (error = new Error('Closed')) => act(async () => answer.reject(error))

beforeEach(() => {
  const placement = new Promise<OrderPlacementResult>((resolve, reject) => {
    answer = { resolve, reject }
  })
  place = () => placement
  useSlip.getState().clear()
})
afterEach(async () => {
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
  expect(result.current).toMatchObject(asSent)
  expect(result.current.attempt).toBe(before.current.attempt + 1)
})

test.each<[string, () => Promise<void>, object, string[]]>([
  ['has no response yet', async () => undefined, sending, []],
  ['was placed', accept, anew, ['Order placed']],
  ['was refused', refuse, asSent, []],
  ['may have been placed', () => refuse(new UnheardAnswer('Look')), anew, []],
])(
  'a ticket that was closed after the swipe reopens in the right state if its order %s',
  async (_what, end, ticket, told) => {
    const success = jest.spyOn(toast, 'success').mockReset()
    send().unmount()
    useSlip.getState().clear()
    await end()
    expect(success.mock.calls.flat()).toEqual(told)
    useSlip.getState().toggle(outcome('b'))
    useSlip.getState().toggle(picked)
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
      act(onSeen)
      useSlip.getState().clear()
    },
    [],
  ],
  [
    'before a toast reports the fill',
    async () => {
      useSlip.getState().clear()
      noteTold(TOLD.hash)
      await accept()
    },
    [],
  ],
])(
  'the outcome of a market order whose ticket is closed %s is reported exactly once',
  async (_when, play, told) => {
    const success = jest.spyOn(toast, 'success').mockReset()
    const ticket = send({ type: 'market' })
    await play(ticket.result.current.onSeen)
    expect(success.mock.calls.flat()).toEqual(told)
  },
)

test('a price picked on the ladder opens a new ticket, even if an earlier order was refused', async () => {
  send().unmount()
  useSlip.getState().clear()
  await refuse()
  useSlip.getState().select({ ...picked, intent: 'limit', takeAmount: 57 })
  expect(open().result.current).toMatchObject(anew)
})

test('the entries on a ticket are shown neither for another outcome nor to another player', () => {
  takeTurn('ann')
  send().unmount()
  takeTurn(undefined)
  useSlip.getState().toggle(outcome('b'))
  takeTurn('ben')
  useSlip.getState().toggle(picked)
  expect(open().result.current).toMatchObject({ sent: undefined, amount: undefined })
})
