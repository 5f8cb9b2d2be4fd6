/*
 * Checks how joining is worded and sent, with the API, the session and the money gate replaced by
 * mocks. The first test holds back the server's answer to look at the moment between pressing and
 * joining, and the second covers a contest played for coins.
 */
import type { EngagementRecord } from '@quorvex/api'
import { act, render, screen } from '@testing-library/react-native'
import { ContestPage, press } from '../testing'
import { JoinButton } from './JoinButton'

const mockJoin = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  // The arrow function reads `mockJoin` at the time of the call. Jest moves `jest.mock` above the
  // constants, so passing `mockJoin` directly could read it too early.
  joinEngagement: (...args: unknown[]) => mockJoin(...args),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, playerId: '7' }),
}))
jest.mock('@quorvex/exchange/gate', () => ({
  MoneyGate: jest.requireActual('../testing').OpenGate,
}))

/**
 * With a capacity of 2, `contest(1)` has one place left and `contest(2)` is full.
 */
const contest = (participant_count: number): EngagementRecord => ({
  engagement_key: 'competition:8',
  engagement_type: 'competition',
  title: 'Pool',
  status: 'open',
  entry_cost: 25,
  capacity: 2,
  participant_count,
})

test('a contest that fills up takes no more entries, but lets go of none that is on its way', async () => {
  // The promise's executor runs at once, so `answer` is the real resolver before the button is
  // pressed.
  let answer = () => {}
  mockJoin.mockReturnValue(
    new Promise(resolve => {
      answer = () => resolve({})
    }),
  )
  const { rerender } = render(<JoinButton engagement={contest(1)} />, { wrapper: ContestPage })
  await press('Join · $25.00, for 25')
  expect(mockJoin).toHaveBeenCalledWith('competition:8', { promo_balance: false })
  // The last place goes while the request is still pending.
  rerender(<JoinButton engagement={contest(2)} />)
  expect(screen.queryByText('This contest is full')).toBeNull()
  await act(async () => answer())
  expect(await screen.findByText('This contest is full')).toBeDisabled()
})

test('a practice contest is joined with coins', () => {
  const practice = { ...contest(1), market_type: 'FREE' as const }
  render(<JoinButton engagement={practice} />, { wrapper: ContestPage })
  expect(screen.getByText(/^Join · Z.25.00, for 25 in coins$/)).toBeOnTheScreen()
})
