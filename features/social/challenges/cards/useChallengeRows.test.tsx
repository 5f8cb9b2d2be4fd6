import { ThemeProvider } from '@quorvex/ui'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { useChallengeRows } from './useChallengeRows'

const mockHeld = Array.from({ length: 50 }, (_, place) => ({
  order_id: place,
  order_context_hash: `${place}`,
  direction: 'received' as const,
  status: 'accepted',
  title: `Outcome ${place}`,
  contestTitle: 'Foxes @ Harbor',
  opponentName: 'Opponent',
  opponentId: `${100 + place}`,
  amount: 10,
  price: 0.4,
}))
const mockAsked = new Set<string>()

jest.mock('expo-router', () => ({ Link: 'Link' }))
jest.mock('@quorvex/exchange/gate', () => ({
  PayButton: jest.requireActual('@quorvex/exchange/gate/testing').OpenPayButton,
}))
jest.mock('@quorvex/exchange/holdings', () => ({
  ...jest.requireActual('@quorvex/exchange/holdings'),
  // The other book is the active balance's.
  useH2HChallenges: (unit?: string) => (unit === 'FOR_MONEY' ? mockHeld : []),
  useEventsForPortfolio: (games: { event_id?: number }[]) => {
    mockAsked.add(`games ${games.map(({ event_id }) => event_id)}`)
    return new Map([['team:9', { id: 9, title: 'Comets @ Owls' }]])
  },
}))
jest.mock('@quorvex/frame/realtime', () => ({ useWatchPrices: () => {}, usePrice: () => {} }))
jest.mock('@quorvex/frame/player', () => ({
  ...jest.requireActual('@quorvex/frame/player'),
  useSettingsQuery: () => ({}),
  usePlayerSettings: () => ({ pricePreference: 'cents' }),
  usePlayerNames: (ids: string[]) => {
    mockAsked.add(`names of ${ids.length}`)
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
  const listed = [lapsed, { ...lapsed, order_id: 4, event_id: 5, title: 'An older name' }]
  const { heldRows, waitingRows } = useChallengeRows(listed)
  return (
    <>
      {heldRows({
        id: 'running',
        title: 'Running',
        challenges: mockHeld,
        isCounted: true,
        isFolded: true,
      })}
      {waitingRows({ on: 'you', challenges: listed, list })}
    </>
  )
}

test('dozens of challenges ask once for all names and games, and leave room for what stands below', () => {
  render(
    <QueryClientProvider client={new QueryClient()}>
      <ThemeProvider>
        <Page />
      </ThemeProvider>
    </QueryClientProvider>,
  )
  const cards = () => screen.getAllByText(/^@p1\d\d challenged you$/).length
  expect(screen.getByText('Running · 50')).toBeTruthy()
  expect(cards()).toBe(3)
  // One is in the player's book, which names it. The other has left it.
  for (const text of ['Outcome 4', 'Comets to win', 'Comets @ Owls']) {
    expect(screen.getByText(text)).toBeTruthy()
  }
  fireEvent.press(screen.getByText('Show all 50'))
  expect(cards()).toBe(50)
  fireEvent.press(screen.getByText('Show fewer'))
  expect(cards()).toBe(3)
  expect([...mockAsked]).toEqual(['names of 52', 'games 9'])
})
