/*
 * Tests the flash market page with its stake and quote calls replaced and a balance that each test
 * can set. Stakes stay unanswered until a test releases them, which lets it tap again while
 * earlier ones are pending. Quotes are computed from the stake and a shared pool, so the expected
 * returns can be worked out by hand. The last test renders settled markets instead and reads their
 * badges.
 */
import type { FlashDetail } from '@quorvex/api'
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { ContestPageWrapper, press } from '../../testing'
import { FlashPlay } from './FlashPlay'

/**
 * Collects one resolver for each stake sent, in order of sending.
 */
const answers: (() => void)[] = []
/** The amount that other players have staked. */
let mockPool = 0
const mockStake = jest.fn(() => new Promise(resolve => answers.push(() => resolve({}))))
jest.mock('@quorvex/api', () => {
  const actual = jest.requireActual('@quorvex/api')
  const stakeFlashMarket = (...args: []) => mockStake(...args)
  // The payout is the stake plus the others' pool: a stake of 10 gives 10 with an empty pool and
  // 40 once the pool is 30.
  const quoteFlashMarket = async (_id: string, stake: number) => ({
    quotes: [{ flash_market_outcome_id: 2, estimated_payout: stake + mockPool, estimated_odds: 2 }],
    pool_total_after: stake + mockPool,
  })
  return { ...actual, FlashApi: { ...actual.FlashApi, stakeFlashMarket, quoteFlashMarket } }
})
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, authenticated: true, playerId: '7' }),
}))

/**
 * Undefined stands for a balance that isn't known. The first test stakes in that state, so an
 * unknown balance must not block the buttons.
 */
let mockPurse: { free_market_balance: number } | undefined
jest.mock('@quorvex/frame/player', () => ({
  ...jest.requireActual('@quorvex/frame/player'),
  useBalance: () => ({ data: mockPurse }),
}))

const outcomes = [
  { flash_market_outcome_id: 1, label: 'They go' },
  { flash_market_outcome_id: 2, label: 'They punt' },
]

/**
 * The given detail is spread last, so a test can override the open market and its maximum of 50.
 */
const market = (detail: FlashDetail) => (
  <FlashPlay
    detail={{
      engagement: {
        engagement_key: 'flash:8',
        engagement_id: 8,
        engagement_type: 'flash',
        title: 'Will they go for it?',
        status: 'open',
      },
      detail: { outcomes, is_open: true, max_stake: 50, ...detail },
    }}
    canPlay
  />
)

test('each tap sends the chosen stake at once, unless it is above the maximum', async () => {
  const { rerender } = render(market({}), { wrapper: ContestPageWrapper })
  fireEvent.changeText(await screen.findByTestId('flash-amount'), '60')
  expect(screen.getByText('Stake between Z1 and Z50')).toBeOnTheScreen()
  expect(screen.getByTestId('flash-outcome-2')).toBeDisabled()
  await press('Z10')
  expect(await screen.findByText(/^Z10 returns ~Z10.00/)).toBeOnTheScreen()
  // Other players stake too, which raises the return.
  mockPool = 30
  // Changing the variable alone renders nothing; the new pool total has to reach the page through
  // its props.
  rerender(market({ pool_total: 30 }))
  expect(await screen.findByText(/^Z10 returns ~Z40.00/)).toBeOnTheScreen()
  const stake = { flash_market_id: '8', flash_market_outcome_id: 2, stake: 10 }
  // No stake has been answered yet at the second tap, so this shows that a pending stake doesn't
  // swallow the next one.
  for (const _tap of ['first', 'second']) await press('flash-outcome-2')
  await press('Z25')
  await press('flash-outcome-1')
  const other = { ...stake, flash_market_outcome_id: 1, stake: 25 }
  await waitFor(() => expect(mockStake.mock.calls).toEqual([[stake], [stake], [other]]))
  // Releases all the stakes inside `act`, then waits for a timer so that the promise callbacks run
  // before the test ends.
  await act(async () => {
    for (const answer of answers) answer()
    await new Promise(resolve => setTimeout(resolve))
  })
})

test('a player can’t stake more coins than they have', async () => {
  mockPurse = { free_market_balance: 2 }
  render(market({}), { wrapper: ContestPageWrapper })
  // Nothing has been typed yet, so this concerns the amount that the page starts with. A stake of
  // exactly 2 is accepted further on.
  expect(await screen.findByText("That's more than your Z2.00 balance.")).toBeOnTheScreen()
  expect(screen.getByTestId('flash-outcome-2')).toBeDisabled()
  fireEvent.changeText(screen.getByTestId('flash-amount'), '2')
  expect(screen.getByTestId('flash-outcome-2')).toBeEnabled()
  expect(screen.queryByText(/^That's more/)).toBeNull()
  expect(await screen.findByText(/^Z2 returns/)).toBeOnTheScreen()
  // The variable is shared by the whole module, so the balance would otherwise carry over into the
  // next test.
  mockPurse = undefined
})

test.each([
  ['UP', 'Staked Z10.00 · returned Z38.00', 38],
  ['DOWN', 'Staked Z10.00 · returned Z0.00', 0],
])('a settled market shows the badge %s and the text “%s”', (label, text, payout) => {
  // In both rows the entry is on the winning outcome 2, so only the payout can decide the badge:
  // 38 for a stake of 10 is UP, 0 is DOWN.
  const entry = { flash_market_outcome_id: 2, stake: 10, payout }
  render(market({ is_open: false, winning_outcome_id: 2, my_entries: [entry] }), {
    wrapper: ContestPageWrapper,
  })
  expect(screen.getByText(text)).toBeOnTheScreen()
  expect(screen.getByText(label)).toBeOnTheScreen()
  expect(screen.getByText('WON')).toBeOnTheScreen()
})
