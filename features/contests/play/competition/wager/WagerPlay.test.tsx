/*
 * Drives the whole wager page through presses and typed stakes, with the two create calls, the
 * player's picks, the session and the prices replaced. Both create calls end in one mock, so a
 * test can read every request there or hold back its answer. The first test covers a single wager
 * followed by a parlay; the other two close a sheet while its request is pending and check that
 * the late answer leaves the next sheet open.
 */
import type { EngagementDetail } from '@quorvex/api'
import {
  act,
  fireEvent,
  render,
  screen,
  waitForElementToBeRemoved,
} from '@testing-library/react-native'
import { ContestPageWrapper, press } from '../../../testing'
import { WagerPlay } from './WagerPlay'

/**
 * Jest lifts the mock factories above these constants and lets them refer only to outer names that
 * start with "mock".
 */
const mockPlaced = jest.fn()
jest.mock('../../../games', () => ({
  useContestBoards: () => new Map(),
  useContestStatuses: () => new Map(),
}))
/**
 * Being async, it gives the callers a promise even when the mock returns undefined. The arrows
 * below look it up only when called, after it has been initialised.
 */
const mockPlace = async (wager: object) => mockPlaced(wager)
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  createCompetitionPick: (wager: object) => mockPlace(wager),
  createCompetitionParlay: (wager: object) => mockPlace(wager),
}))
jest.mock('@quorvex/exchange/engagements', () => ({
  ...jest.requireActual('@quorvex/exchange/engagements'),
  useMyPicks: () => ({ data: {} }),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, playerId: '7' }),
}))
jest.mock('@quorvex/frame/realtime', () => ({
  ...jest.requireActual('@quorvex/frame/realtime'),
  useWatchPrices: () => undefined,
  usePrice: () => ({ best_price: 0.5 }),
  // Two legs at 0.5 have decimal odds of 2 each, so together 4, which is the +300 that the first
  // test looks for.
  usePrices: (hashes: string[]) => new Map(hashes.map(hash => [hash, { best_price: 0.5 }])),
}))

const TEAMS = ['Foxes', 'Owls']
/**
 * Foxes gives `team:0:5:away:team:10:0`, whose 0 and 5 equal the event_id and market_id of its
 * contract.
 */
const hashOf = (team: string) => `team:${TEAMS.indexOf(team)}:5:away:team:10:0`
const key = { engagement_key: 'competition:2' }
const contest: EngagementDetail<'competition'> = {
  engagement: { ...key, engagement_type: 'competition', title: 'Wagers', status: 'open' },
  detail: {
    scoring_mode: 'net',
    starting_balance: 100,
    contracts: TEAMS.map(title => ({
      order_context_hash: hashOf(title),
      event_id: TEAMS.indexOf(title),
      event_type: 'team',
      market_id: 5,
      title,
    })),
  },
}

/**
 * Rejects with "Timed out" if the amount field is still there after 1.5 seconds. The late-response
 * tests want that rejection: a sheet that was already gone would fail with another message.
 */
const sheetIsClosed = () =>
  waitForElementToBeRemoved(() => screen.queryByTestId('wager-amount'), { timeout: 1_500 })

test('wagers and parlays are sent with the stakes that the player entered', async () => {
  render(<WagerPlay detail={contest} canPlay />, { wrapper: ContestPageWrapper })
  const place = async (stake: string) => {
    fireEvent.changeText(screen.getByTestId('wager-amount'), stake)
    await press('wager-place')
    // The first tap only names the amount. The text adds ".00" to the stake, so the stakes passed
    // in must be whole numbers.
    expect(screen.getByTestId('wager-place')).toHaveTextContent(`Confirm $${stake}.00`)
    await press('wager-place')
    await sheetIsClosed()
  }
  const [first, second] = ['Foxes', 'Owls'].map(hashOf)
  await press(`pick-${first}`)
  await place('25')
  expect(mockPlaced.mock.calls).toEqual([[{ ...key, order_context_hash: first, stake: 25 }]])

  await press(`pick-${first}`)
  await press('wager-add-leg')
  await sheetIsClosed()
  // One leg is not enough for a parlay, so Review stays disabled until the second pick.
  expect(screen.getByTestId('parlay-review')).toBeDisabled()
  await press(`pick-${second}`)
  expect(screen.getByText('Combined +300')).toBeOnTheScreen()
  await press('parlay-review')
  await place('15')
  const legs = [first, second].map(order_context_hash => ({ order_context_hash }))
  expect(mockPlaced).toHaveBeenLastCalledWith({ ...key, legs, stake: 15 })
  expect(screen.queryByTestId('parlay-review')).toBeNull()
})

/** Holds back the response to the next wager until the returned function is called. */
function answerLate(): () => void {
  // The promise's executor runs at once, so the real resolver has replaced this placeholder before
  // the function returns.
  let answer = () => {}
  mockPlaced.mockReturnValueOnce(
    new Promise(resolve => {
      answer = () => resolve({})
    }),
  )
  return () => answer()
}

test('a late response to a wager does not close the sheet of another outcome', async () => {
  const answer = answerLate()
  render(<WagerPlay detail={contest} canPlay />, { wrapper: ContestPageWrapper })
  const [first, second] = ['Foxes', 'Owls'].map(hashOf)
  await press(`pick-${first}`)
  await press('wager-place')
  await press('wager-place')
  // Closing hides the sheet but leaves the request pending, so its answer arrives while the second
  // outcome is shown.
  fireEvent.press(screen.getByLabelText('Close'))
  await sheetIsClosed()
  await press(`pick-${second}`)
  await act(async () => answer())
  await expect(sheetIsClosed()).rejects.toThrow('Timed out')
})

test('a late response to a parlay does not close the sheet of a single outcome', async () => {
  const answer = answerLate()
  render(<WagerPlay detail={contest} canPlay />, { wrapper: ContestPageWrapper })
  const [first, second] = ['Foxes', 'Owls'].map(hashOf)
  await press(`pick-${first}`)
  await press('wager-add-leg')
  await sheetIsClosed()
  await press(`pick-${second}`)
  await press('parlay-review')
  await press('wager-place')
  await press('wager-place')
  fireEvent.press(screen.getByLabelText('Close'))
  await sheetIsClosed()
  // Without Cancel the legs would still be in use, and the next press would remove a leg instead
  // of opening the stake sheet.
  await press('Cancel')
  await press(`pick-${second}`)
  await act(async () => answer())
  await expect(sheetIsClosed()).rejects.toThrow('Timed out')
})
