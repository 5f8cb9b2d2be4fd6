import { ThemeProvider, toast } from '@quorvex/ui'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { Answer, Withdraw } from '../cards/ChallengeActions'
import { PendingChallenges } from './PendingChallenges'

const mockGate = { kind: 'ok', canSpend: true }
jest.mock('expo-router', () => ({ router: {} }))
jest.mock('@quorvex/exchange/location', () => ({ useQuietLocationCheck: () => undefined }))
jest.mock('@quorvex/exchange/gate', () => ({
  useAcceptanceGate: () => mockGate,
  GatePanel: () => null,
}))

jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getH2HRequestedV2: async () => ({ h2h_challenges: [] }),
}))

const mockSent: string[] = []
const mockWrite = (deed: string) => ({
  isPending: false,
  mutate: ({ order_id }: { order_id: number }) => mockSent.push(`${deed} ${order_id}`),
})
jest.mock('@quorvex/exchange/orders', () => ({
  useAcceptH2H: () => mockWrite('accept'),
  useDeclineH2H: () => mockWrite('decline'),
  useWithdrawH2H: () => mockWrite('withdraw'),
}))

const pending = [1, 2, 3].map(order_id => ({
  order_id,
  order_context_hash: `${order_id}`,
  status: 'pending',
  opponentName: 'ann',
  amount: 5 * order_id,
  price: 0.5,
  payout: 10 * order_id,
}))

function Panel({ waiting = pending.slice(0, 2) }) {
  const [armedId, onArm] = useState<string>()
  return (
    <ThemeProvider>
      <PendingChallenges
        headline=""
        byId={new Map()}
        onCollapse={() => undefined}
        accept={mockWrite('accept') as never}
        decline={mockWrite('decline') as never}
        {...{ pending: waiting, armedId, onArm }}
      />
    </ThemeProvider>
  )
}

function pressFirst(text: string) {
  const [first = screen.root] = screen.getAllByText(text)
  fireEvent.press(first)
}

beforeEach(() => {
  mockSent.length = 0
  mockGate.canSpend = true
})

test('“Accept” asks for each challenge anew, also while another one is half accepted', () => {
  render(<Panel />)
  pressFirst('Accept')
  fireEvent.press(screen.getByText('Accept'))
  expect(mockSent).toEqual([])
  expect(screen.queryByText('Confirm · 5.00')).toBeNull()
  fireEvent.press(screen.getByText('Confirm · 10.00'))
  expect(mockSent).toEqual(['accept 2'])
})

test('what can’t be paid for is not sent, but asked about', () => {
  mockGate.canSpend = false
  render(<Panel />)
  pressFirst('Accept')
  fireEvent.press(screen.getByText('Accept challenge'))
  expect(mockSent).toEqual([])
})

test('a press meant for a challenge that has just gone answers no other', () => {
  jest.useFakeTimers()
  render(<Panel waiting={pending} />)
  screen.rerender(<Panel waiting={pending.slice(1)} />)
  act(() => jest.advanceTimersByTime(350))
  pressFirst('Reject')
  expect(mockSent).toEqual([])
  act(() => jest.advanceTimersByTime(1_000))
  pressFirst('Reject')
  expect(mockSent).toEqual(['decline 2'])
  jest.useRealTimers()
})

test.each([
  ['while the player is asked to confirm', ['Accept'], 1],
  ['that the player has rejected', ['Accept', 'Reject'], 0],
])('a challenge that goes %s is told of, or not', async (_when, presses, times) => {
  const tell = jest.spyOn(toast, 'info').mockClear()
  render(<Panel />)
  for (const text of presses) pressFirst(text)
  screen.rerender(<Panel waiting={pending.slice(1, 2)} />)
  await act(async () => undefined)
  expect(tell).toHaveBeenCalledTimes(times)
})

const cards = (Action: typeof Answer) => (
  <ThemeProvider>
    {pending.slice(0, 2).map(row => (
      <Action key={row.order_id} challenge={row as never} opponentName="ann" />
    ))}
  </ThemeProvider>
)

test.each([
  ['rejected above the tabs', <Panel key="panel" />, ['Reject'], 'decline 2'],
  ['declined on its card', cards(Answer), ['Decline', 'Decline'], 'decline 2'],
  ['accepted on its card', cards(Answer), ['Accept', 'Accept challenge'], 'accept 2'],
  ['withdrawn on its card', cards(Withdraw), ['Withdraw challenge', 'Withdraw'], 'withdraw 2'],
])('what is %s is the challenge that was pressed, and no other', (_how, page, presses, sent) => {
  render(page)
  for (const text of presses) fireEvent.press(screen.getAllByText(text).at(-1) ?? screen.root)
  expect(mockSent).toEqual([sent])
})
