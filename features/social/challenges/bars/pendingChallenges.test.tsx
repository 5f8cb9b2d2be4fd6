import { ThemeProvider } from '@quorvex/ui'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { PendingChallengeBar } from './PendingChallengeBar'
import { PendingChallenges } from './PendingChallenges'

let mockInbox: object[] = []

jest.mock('expo-router', () => ({ Link: 'Link', usePathname: () => '/markets' }))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, authenticated: true }),
}))
jest.mock('@quorvex/frame/player', () => ({
  ...jest.requireActual('@quorvex/frame/player'),
  usePlayerNames: (ids: string[]) => ({
    byId: new Map(ids.map(id => [id, { playerId: id, name: `@${id}` }])),
  }),
}))
jest.mock('../queries', () => ({
  ...jest.requireActual('../queries'),
  useH2HInbox: () => ({ data: mockInbox }),
}))
jest.mock('@quorvex/exchange/gate', () => ({
  PayButton: jest.requireActual('@quorvex/exchange/gate/mocks').MockPayButton,
}))
jest.mock('@quorvex/exchange/holdings', () => ({
  ...jest.requireActual('@quorvex/exchange/holdings'),
  // There are no challenges for practice money.
  useH2HChallenges: (unit?: string) =>
    unit === 'FOR_MONEY' ? [{ order_id: '1', title: 'Comets to win' }] : [],
}))

const mockSent: string[] = []
const mockWrite = (action: string) => ({
  isPending: false,
  mutate: ({ order_id }: { order_id: number }) => mockSent.push(`${action} ${order_id}`),
})

const pending = [1, 2, 3].map(order_id => ({
  order_id,
  order_context_hash: `${order_id}`,
  status: 'pending',
  opponent: { player_id: `${order_id}` },
  amount: 5 * order_id,
  price: 0.25,
}))

const queryClient = new QueryClient()

function Panel() {
  const [armedId, onArm] = useState<string>()
  return (
    <QueryClientProvider client={queryClient}>
      <ThemeProvider>
        <PendingChallenges
          headline=""
          onCollapse={() => undefined}
          accept={mockWrite('accept') as never}
          decline={mockWrite('decline') as never}
          {...{ armedId, onArm }}
          pending={pending.slice(0, 2)}
        />
      </ThemeProvider>
    </QueryClientProvider>
  )
}

const Bar = () => (
  <QueryClientProvider client={queryClient}>
    <ThemeProvider>
      <PendingChallengeBar />
    </ThemeProvider>
  </QueryClientProvider>
)

/** Returns a function that changes the received challenges. */
function renderBar() {
  const view = render(<Bar />)
  return (inbox: object[]) => {
    mockInbox = inbox
    view.rerender(<Bar />)
  }
}

function pressFirst(text: string) {
  const [first = screen.root] = screen.getAllByText(text)
  fireEvent.press(first)
}

beforeEach(() => {
  mockSent.length = 0
  mockInbox = []
})

test('a pending challenge shows its outcome, price, stake and payout', () => {
  render(<Panel />)
  expect(screen.getByText('Comets to win')).toBeTruthy()
  expect(screen.getByText('A market on this game')).toBeTruthy()
  expect(screen.getAllByText('your price 25¢')).toHaveLength(2)
  expect(screen.getByText('$5.00')).toBeTruthy()
  expect(screen.getByText('$20.00')).toBeTruthy()
})

test('every challenge needs two presses on “Accept”, even if another one was pressed once before', () => {
  render(<Panel />)
  pressFirst('Accept')
  fireEvent.press(screen.getByText('Accept'))
  expect(mockSent).toEqual([])
  expect(screen.queryByText('Confirm · 5.00')).toBeNull()
  fireEvent.press(screen.getByText('Confirm · 10.00'))
  expect(mockSent).toEqual(['accept 2'])
})

test('the panel doesn’t open by itself for a challenge that arrives after all others were answered', () => {
  const receive = renderBar()
  receive(pending.slice(0, 1))
  fireEvent.press(screen.getByText('Respond'))
  expect(screen.getByText('Reject')).toBeTruthy()
  receive([])
  receive(pending.slice(1, 2))
  expect(screen.getByText('Respond')).toBeTruthy()
  expect(screen.queryByText('Reject')).toBeNull()
})

test('an answered challenge still shows who sent it', () => {
  const receive = renderBar()
  receive(pending.slice(0, 2))
  fireEvent.press(screen.getByText('Respond'))
  receive(pending.slice(1, 2))
  expect(screen.getByText('@1')).toBeTruthy()
})
