/*
 * Runs the hook that turns challenges into page rows inside small test pages, with the portfolio,
 * names and games mocked. The first test checks that data for all challenges is requested together
 * and that a long section folds. The others feed changing lists through useStableChallenges and
 * check what becomes of a challenge that drops out: whether it keeps its place, is marked, or is
 * removed. Rerendering with a shorter list stands for a refetch.
 */
import { ThemeProvider } from '@quorvex/ui'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useStableChallenges } from '../stableChallenges'
import { useChallengeRows } from './useChallengeRows'

/**
 * Orders 0 to 49 against players 100 to 149. The three digits let a pattern tell these cards from
 * those of player 8.
 */
const mockPortfolio = Array.from({ length: 50 }, (_, index) => ({
  order_id: index,
  order_context_hash: `${index}`,
  direction: 'received' as const,
  status: 'accepted',
  title: `Outcome ${index}`,
  contestTitle: 'Foxes @ Harbor',
  opponentName: 'Opponent',
  opponentId: `${100 + index}`,
  amount: 10,
  price: 0.4,
}))
/**
 * A set, so rerenders that repeat a request add nothing, while a request for different names or
 * games adds an entry.
 */
const mockRequested = new Set<string>()
/**
 * Read each time isFocused is called. The last test sets it and nothing sets it back, so tests
 * that need an uncovered page run before that one.
 */
let mockIsCovered = false

jest.mock('expo-router', () => ({
  Link: 'Link',
  useNavigation: () => ({ addListener: () => () => undefined, isFocused: () => !mockIsCovered }),
}))
jest.mock('@quorvex/exchange/gate', () => ({
  PayButton: jest.requireActual('@quorvex/exchange/gate/mocks').MockPayButton,
}))
jest.mock('@quorvex/exchange/holdings', () => ({
  ...jest.requireActual('@quorvex/exchange/holdings'),
  // There are no challenges for practice money.
  useH2HChallenges: (unit?: string) => (unit === 'FOR_MONEY' ? mockPortfolio : []),
  useEventsForPortfolio: (games: { event_id?: number }[]) => {
    mockRequested.add(`games ${games.map(({ event_id }) => event_id)}`)
    // The key has to equal what the real gameKey returns for event 9, or the card would not find
    // its game.
    return new Map([['team:9', { id: 9, title: 'Comets @ Owls' }]])
  },
}))
jest.mock('@quorvex/frame/realtime', () => ({ useWatchPrices: () => {}, usePrice: () => {} }))
jest.mock('@quorvex/frame/player', () => ({
  ...jest.requireActual('@quorvex/frame/player'),
  useSettingsQuery: () => ({}),
  usePlayerSettings: () => ({ pricePreference: 'cents' }),
  usePlayerNames: (ids: string[]) => {
    mockRequested.add(`names of ${ids.length}`)
    return { byId: new Map(ids.map(id => [id, { playerId: id, name: `@p${id}`, short: '' }])) }
  },
}))

const list = { isLoadingError: false, refetch: () => undefined }

function Page() {
  const lapsed = {
    order_id: 77,
    order_context_hash: 'a',
    status: 'expired',
    title: 'Comets to win',
    opponent: { player_id: '8' },
    event_id: 9,
  }
  // Order 77 is missing from the portfolio, so its title comes from the list and its game from
  // event 9. Order 4 is in the portfolio, whose title must win over "An older name", and its event
  // 5 must not be requested.
  const listed = [lapsed, { ...lapsed, order_id: 4, event_id: 5, title: 'An older name' }]
  const { portfolioRows, pendingRows } = useChallengeRows(listed)
  return (
    <>
      {portfolioRows({
        id: 'running',
        title: 'Running',
        challenges: mockPortfolio,
        isCounted: true,
        isFolded: true,
      })}
      {pendingRows({ waitingFor: 'you', challenges: listed, list })}
    </>
  )
}

const queryClient = new QueryClient()
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>
    <ThemeProvider>{children}</ThemeProvider>
  </QueryClientProvider>
)

test('the names and games of dozens of challenges are requested at once, and only the first cards are shown', () => {
  render(<Page />, { wrapper })
  // Leaves out the two waiting cards, whose opponent is player 8.
  const cards = () => screen.getAllByText(/^@p1\d\d challenged you$/).length
  expect(screen.getByText('Running · 50')).toBeTruthy()
  // Three and not two, because the test screen has room for more than one card in a row.
  expect(cards()).toBe(3)
  // Challenge 4 is in the player's portfolio, which has its title. Challenge 77 no longer is.
  for (const text of ['Outcome 4', 'Comets to win', 'Comets @ Owls']) {
    // "Outcome 4" can match only once while the first section is folded to orders 0 to 2, so it
    // has to come from the waiting card.
    expect(screen.getByText(text)).toBeTruthy()
  }
  fireEvent.press(screen.getByText('Show all 50'))
  expect(cards()).toBe(50)
  fireEvent.press(screen.getByText('Show fewer'))
  expect(cards()).toBe(3)
  // 50 from the portfolio plus two listed ones make 52 names. Unfolding must not have added a
  // request.
  expect([...mockRequested]).toEqual(['names of 52', 'games 9'])
})

type WaitingProps = {
  challenges: typeof mockPortfolio
  list?: { isStale: boolean; isFetchedAfterMount: boolean }
}

/**
 * Chains the two hooks as a page would: the stabilised list, with gone challenges still in it, is
 * what gets counted and folded.
 */
function Waiting({ challenges, list }: WaitingProps) {
  const { portfolioRows } = useChallengeRows()
  const title = 'Waiting on you'
  const shown = useStableChallenges(challenges, list)
  return portfolioRows({ id: 'waiting', title, challenges: shown, isCounted: true, isFolded: true })
}

test('a collapsed list keeps a challenge that is gone in its place, and still shows three open ones', () => {
  const pending = mockPortfolio.slice(0, 5).map(each => ({ ...each, status: 'pending' }))
  const { rerender } = render(<Waiting challenges={pending} />, { wrapper })
  const rows = () =>
    screen
      .getAllByText(/^@p1\d\d challenged you$|^Decline$|^Not open any more$/)
      .map(({ props }) => props.children)
  const open = (id: number) => [`@p${id} challenged you`, 'Decline']
  expect(rows()).toEqual([100, 101, 102].flatMap(open))
  rerender(<Waiting challenges={pending.slice(1)} />)
  // Order 0 is gone but stays first. Folding counts open ones, so it extends to the third of
  // those, order 3, and four cards show. The heading counts orders 1 to 4.
  expect(rows()).toEqual([
    '@p100 challenged you',
    'Not open any more',
    ...[101, 102, 103].flatMap(open),
  ])
  expect(screen.getByText('Waiting on you · 4')).toBeTruthy()
})

test('a challenge that was answered before the page opened is removed as soon as the cached list is refetched', () => {
  const pending = mockPortfolio.slice(0, 3).map(each => ({ ...each, status: 'pending' }))
  const gone = () => screen.queryAllByText('Not open any more').length
  // Describes a list that came from the cache and has not been fetched since the page opened.
  const stale = { isStale: true, isFetchedAfterMount: false }
  const { rerender } = render(<Waiting challenges={pending} list={stale} />, { wrapper })
  const fetched = { isStale: false, isFetchedAfterMount: true }
  rerender(<Waiting challenges={pending.slice(1)} list={fetched} />)
  expect(screen.getAllByText('Decline')).toHaveLength(2)
  // Order 0 vanished in the first fetch after opening, so it leaves no marked card behind.
  expect(gone()).toBe(0)
  // Stale again, but already fetched once since opening. Order 1 drops out now, and has to stay as
  // a marked card: staleness alone doesn't allow removal.
  rerender(<Waiting challenges={pending.slice(2)} list={{ ...fetched, isStale: true }} />)
  expect(gone()).toBe(1)
})

test('a head-to-head that ends is marked on the open page, and removed while another page covers it', () => {
  const running = mockPortfolio.slice(0, 3)
  const { rerender } = render(<Waiting challenges={running} />, { wrapper })
  rerender(<Waiting challenges={running.slice(1)} />)
  const badges = () => screen.getAllByText(/^(accepted|finished)$/).map(each => each.props.children)
  expect(badges()).toEqual(['finished', 'accepted', 'accepted'])
  mockIsCovered = true
  rerender(<Waiting challenges={running.slice(2)} />)
  // Order 1 ended while the page was covered and is never marked. Order 0, marked earlier, goes at
  // the same time, which leaves order 2.
  expect(badges()).toEqual(['accepted'])
})
