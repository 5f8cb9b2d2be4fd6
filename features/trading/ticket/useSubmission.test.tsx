import type { OrderPlacementResult } from '@quorvex/api'
import { type SlipSelection, useSlip } from '@quorvex/exchange/slip'
import { UnheardAnswer, useWrite } from '@quorvex/frame/writes'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { changeTicket, useTicket } from './tickets'
import { useSubmission } from './useSubmission'

const { takeTurn } = jest.requireActual('@quorvex/frame/session/turns')

const queryClient = new QueryClient()
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)

const outcome = (order_context_hash: string): SlipSelection => ({
  order_context_hash,
  price: 0.4,
  title: 'Comets',
  marketDescription: 'Moneyline',
  contestTitle: 'Comets @ Owls',
  side: 'away',
  available: 20,
  liquid: true,
})
const picked = outcome('a')

let answer: { resolve: (placed: OrderPlacementResult) => void; reject: (error: Error) => void }
let place: () => Promise<OrderPlacementResult>

/** The picked outcome's ticket, in whichever frame. */
const open = () =>
  renderHook(
    () => ({
      ...useSubmission(picked, useWrite({ mutationFn: place })),
      amount: useTicket(picked).changes.amount,
    }),
    { wrapper },
  )

/** Types an amount and swipes. */
function send() {
  useSlip.getState().toggle(picked)
  changeTicket(picked, ticket => ({ ...ticket, changes: { amount: '25' } }))
  const ticket = open()
  act(() => ticket.result.current.submit(undefined, TOLD))
  return ticket
}

const TOLD = { hash: 'a', mode: 'buy', amount: 25, priceCents: 40 } as const
const sending = { sent: TOLD, answer: undefined, amount: '25' }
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

test('an order goes on in the frame that a turned phone shows, and leads back to its ticket', async () => {
  const { result: before, unmount } = send()
  expect(before.current).toMatchObject(sending)
  unmount()
  const { result } = open()
  expect(result.current).toMatchObject(sending)
  await refuse()
  expect(result.current.answer?.error?.message).toBe('Closed')
  act(() => result.current.onRetry())
  expect(result.current).toMatchObject({ sent: undefined, amount: '25' })
  expect(result.current.attempt).toBe(before.current.attempt + 1)
})

test.each<[string, () => Promise<void>, object]>([
  ['has no answer yet', async () => undefined, sending],
  ['was placed', accept, { sent: undefined, amount: undefined }],
  ['was refused', refuse, { sent: undefined, amount: '25' }],
  ['may stand', () => refuse(new UnheardAnswer('Look')), { sent: undefined, amount: undefined }],
])(
  'closed after the swipe, a ticket opens again as fits an order that %s',
  async (_what, end, ticket) => {
    send().unmount()
    useSlip.getState().clear()
    await end()
    useSlip.getState().toggle(outcome('b'))
    useSlip.getState().toggle(picked)
    expect(open().result.current).toMatchObject(ticket)
  },
)

test('neither another outcome nor another player finds what was typed', () => {
  takeTurn('ann')
  send().unmount()
  takeTurn(undefined)
  useSlip.getState().toggle(outcome('b'))
  takeTurn('ben')
  useSlip.getState().toggle(picked)
  expect(open().result.current).toMatchObject({ sent: undefined, amount: undefined })
})
