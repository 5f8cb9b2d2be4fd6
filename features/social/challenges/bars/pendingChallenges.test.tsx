import { ThemeProvider } from '@quorvex/ui'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { PendingChallenges } from './PendingChallenges'

const mockGate = { kind: 'ok', canSpend: true }
jest.mock('expo-router', () => ({ router: {} }))
jest.mock('@quorvex/exchange/location', () => ({ useQuietLocationCheck: () => undefined }))
jest.mock('@quorvex/exchange/gate', () => ({
  useAcceptanceGate: () => mockGate,
  GatePanel: () => null,
}))

const accepted: unknown[] = []
const write = {
  isPending: false,
  mutate: (row: { order_id: number }) => accepted.push(row.order_id),
}

function Panel() {
  const [armedId, onArm] = useState<string>()
  const pending = [1, 2].map(order_id => ({
    order_id,
    order_context_hash: `${order_id}`,
    status: 'pending',
    opponentName: 'ann',
    amount: 5 * order_id,
    price: 0.5,
    payout: 10 * order_id,
  }))
  return (
    <ThemeProvider>
      <PendingChallenges
        headline=""
        byId={new Map()}
        onCollapse={() => undefined}
        accept={write as never}
        decline={write as never}
        {...{ pending, armedId, onArm }}
      />
    </ThemeProvider>
  )
}

function pressFirst(text: string) {
  const [first = screen.root] = screen.getAllByText(text)
  fireEvent.press(first)
}

beforeEach(() => {
  accepted.length = 0
  mockGate.canSpend = true
})

test('“Accept” asks for each challenge anew, also while another one is half accepted', () => {
  render(<Panel />)
  pressFirst('Accept')
  fireEvent.press(screen.getByText('Accept'))
  expect(accepted).toEqual([])
  expect(screen.queryByText('Confirm · 5.00')).toBeNull()
  fireEvent.press(screen.getByText('Confirm · 10.00'))
  expect(accepted).toEqual([2])
})

test('what can’t be paid for is not sent, but asked about', () => {
  mockGate.canSpend = false
  render(<Panel />)
  pressFirst('Accept')
  fireEvent.press(screen.getByText('Accept challenge'))
  expect(accepted).toEqual([])
})
