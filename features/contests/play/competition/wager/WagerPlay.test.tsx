import type { EngagementDetail } from '@quorvex/api'
import { ThemeProvider } from '@quorvex/ui'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen, waitForElementToBeRemoved } from '@testing-library/react-native'
import { PlayFooterBar, PlayFooterProvider } from '../../../frame/PlayFooter'
import { ContestPage, press } from '../../../testing'
import type { GameStatus } from '../../../useGameStatuses'
import { WagerPlay } from './WagerPlay'

const mockPlaced = jest.fn()
const mockStatuses = new Map<string, GameStatus>()
const mockAskToLeave = jest.fn()
jest.mock('expo-router', () => ({
  ...jest.requireActual('expo-router'),
  useFocusEffect: () => undefined,
}))
jest.mock('../boards', () => ({
  useContestGames: () => ({ boards: new Map(), statuses: mockStatuses, isAwaited: false }),
}))
jest.mock('@quorvex/exchange/engagements', () => ({
  ...jest.requireActual('@quorvex/exchange/engagements'),
  useMyPicks: () => ({ data: {} }),
  useCreatePick: () => ({
    mutate: (wager: object, { onSettled }: { onSettled: (...end: unknown[]) => void }) => {
      mockPlaced(wager)
      onSettled(undefined, null)
    },
  }),
  useCreateContestParlay: (onEnd: (...end: unknown[]) => void) => ({
    mutate: (parlay: object) => {
      mockPlaced(parlay)
      onEnd(parlay, null)
    },
  }),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, playerId: '7' }),
}))
jest.mock('@quorvex/frame', () => ({
  ...jest.requireActual('@quorvex/frame'),
  useAskToLeave: (isUnsaved: boolean) => mockAskToLeave(isUnsaved),
}))
jest.mock('@quorvex/frame/realtime', () => ({
  ...jest.requireActual('@quorvex/frame/realtime'),
  useWatchPrices: () => undefined,
  usePrice: () => ({ best_price: 0.5 }),
  usePrices: (hashes: string[]) => new Map(hashes.map(hash => [hash, { best_price: 0.5 }])),
}))

const TEAMS = ['Foxes', 'Owls', 'Elks', 'Bees']
const hashOf = (team: string) => `team:${TEAMS.indexOf(team)}:5:away:team:10:0`
const contestOf = (
  teams: string[],
  engagement_key = 'competition:1',
): EngagementDetail<'competition'> => ({
  engagement: {
    engagement_key,
    engagement_type: 'competition',
    title: 'Wagers',
    status: 'open',
  },
  detail: {
    scoring_mode: 'net',
    starting_balance: 100,
    contracts: teams.map(title => ({
      order_context_hash: hashOf(title),
      event_id: TEAMS.indexOf(title),
      event_type: 'team',
      market_id: 5,
      title,
    })),
  },
})

test('a parlay in the making lasts as long as its legs and its contest do', () => {
  const client = new QueryClient()
  const page = (teams: string[], canPlay = true) => (
    <QueryClientProvider client={client}>
      <ThemeProvider>
        <PlayFooterProvider>
          <WagerPlay detail={contestOf(teams)} canPlay={canPlay} />
          <PlayFooterBar />
        </PlayFooterProvider>
      </ThemeProvider>
    </QueryClientProvider>
  )
  const { rerender, unmount } = render(page(TEAMS))
  const tap = (team: string) => fireEvent.press(screen.getByTestId(`pick-${hashOf(team)}`))
  tap('Foxes')
  fireEvent.press(screen.getByTestId('wager-add-leg'))
  for (const team of ['Owls', 'Elks', 'Bees']) tap(team)
  expect(screen.getAllByText('4 legs')).not.toHaveLength(0)
  expect(screen.queryByTestId('parlay-lost')).toBeNull()

  mockStatuses.set('team:0', { live: false, closed: true })
  const left = TEAMS.filter(team => team !== 'Owls')
  rerender(page(left))
  expect(screen.getAllByText('2 legs')).not.toHaveLength(0)
  expect(screen.getByText(/Foxes — its game is over/)).toBeOnTheScreen()
  expect(screen.getByText(/no longer offered/)).toBeOnTheScreen()
  expect(mockAskToLeave).toHaveBeenLastCalledWith(true)

  rerender(page(left, false))
  expect(screen.queryByTestId('parlay-review')).toBeNull()
  expect(screen.queryByTestId('parlay-lost')).toBeNull()
  expect(mockAskToLeave).toHaveBeenLastCalledWith(false)

  // What it knows for a day would hold up the end of the tests.
  unmount()
  client.clear()
})

test('wagers go out at the stakes that the player names, and at the odds shown', async () => {
  mockStatuses.clear()
  const key = { engagement_key: 'competition:2' }
  const contest = contestOf(TEAMS, key.engagement_key)
  render(<WagerPlay detail={contest} canPlay />, { wrapper: ContestPage })
  const sheetIsClosed = () => waitForElementToBeRemoved(() => screen.queryByTestId('wager-amount'))
  const place = async (stake: string) => {
    fireEvent.changeText(screen.getByTestId('wager-amount'), stake)
    for (const _tap of ['arm', 'place']) await press('wager-place')
    await sheetIsClosed()
  }
  const [first, second] = ['Elks', 'Bees'].map(hashOf)
  await press(`pick-${first}`)
  await place('25')
  const wager = { ...key, order_context_hash: first, stake: 25, odds: -100 }
  expect(mockPlaced.mock.calls).toEqual([[wager]])

  await press(`pick-${first}`)
  await press('wager-add-leg')
  await sheetIsClosed()
  await press(`pick-${second}`)
  await press('parlay-review')
  await place('15')
  const legs = [first, second].map(order_context_hash => ({ order_context_hash }))
  expect(mockPlaced).toHaveBeenLastCalledWith({ ...key, legs, stake: 15, odds: 300 })
})
