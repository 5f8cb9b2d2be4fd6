/*
 * Renders both kinds of card and checks their texts and what their buttons send. The hooks that
 * write are replaced by ones that add a line such as "accept 4" to a shared array, so a test can
 * tell which action ran, for which order, and that nothing ran too early. Cards for head-to-heads
 * must write on the first press, the other kind only after a dialog. Odds format and market price
 * are variables that a test sets before it renders.
 */
import type { H2HChallenge } from '@quorvex/api'
import { ConfirmProvider } from '@quorvex/frame'
import { ThemeProvider } from '@quorvex/ui'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { ChallengeCard } from './ChallengeCard'
import { H2HCard } from './H2HCard'

jest.useFakeTimers()

/**
 * Jest moves the mock factories above the imports, and lets them refer to outside variables only
 * if the names begin with "mock". Their values are read when a hook is called, not when the
 * factory runs.
 */
const mockSent: string[] = []
const mockWrite = (action: string) => ({
  isPending: false,
  mutate: ({ order_id }: { order_id: number }) => mockSent.push(`${action} ${order_id}`),
})
let mockFormat = 'cents'
let mockBestPrice: number | undefined

jest.mock('expo-router', () => ({ Link: 'Link' }))
jest.mock('@quorvex/exchange/gate', () => ({
  PayButton: jest.requireActual('@quorvex/exchange/gate/mocks').MockPayButton,
}))
jest.mock('@quorvex/exchange/orders', () => ({
  useAcceptH2H: () => mockWrite('accept'),
  useDeclineH2H: () => mockWrite('decline'),
  useWithdrawH2H: () => mockWrite('withdraw'),
}))
jest.mock('@quorvex/exchange/odds', () => ({
  ...jest.requireActual('@quorvex/exchange/odds'),
  useOddsFormat: () => mockFormat,
}))
jest.mock('@quorvex/frame/realtime', () => ({
  useWatchPrices: () => undefined,
  usePrice: () => ({ best_price: mockBestPrice }),
}))

beforeEach(() => {
  // Emptied in place, because the array is a constant that the mocked mutations push to.
  mockSent.length = 0
  mockFormat = 'cents'
  mockBestPrice = undefined
})

/**
 * A received, pending challenge. Tests spread it and override what they need. Its opponentName is
 * the placeholder that the card replaces.
 */
const row = {
  order_id: 4,
  order_context_hash: 'a',
  direction: 'received',
  status: 'pending',
  title: 'Comets to win',
  opponentName: 'Opponent',
  opponentId: '8',
  amount: 10,
  price: 0.4,
} as const

const ann = { playerId: '8', name: '@ann', short: 'ANN' }

const queryClient = new QueryClient()
const show = (card: React.ReactElement) =>
  render(
    <QueryClientProvider client={queryClient}>
      <ThemeProvider>
        <ConfirmProvider>{card}</ConfirmProvider>
      </ThemeProvider>
    </QueryClientProvider>,
  )
const shows = (...texts: string[]) => {
  // getByText throws unless exactly one element matches, so this also catches a text that appears
  // twice.
  for (const text of texts) expect(screen.getByText(text)).toBeTruthy()
}

test.each([
  ['received', 'Decline', 'decline 4'],
  ['received', 'Accept', 'accept 4'],
  ['sent', 'Withdraw challenge', 'withdraw 4'],
] as const)(
  'on the card of a head-to-head that was %s, “%s” takes effect without confirmation',
  (direction, title, sent) => {
    show(<H2HCard h2h={{ ...row, direction }} opponent={ann} />)
    fireEvent.press(screen.getByText(title))
    expect(mockSent).toEqual([sent])
  },
)

// A price of 0.4 pays 2.5 times the stake: 10 becomes 25, a gain of 15, which is +150 in American
// odds. A price of zero has no odds, hence the dash, and must show no gain instead of an infinite
// one.
test.each([
  ['cents', 0.4, '40¢ · 40¢'],
  ['american', 0.4, '40¢ · +150'],
  ['percent', 0.4, '40¢ · 40%'],
  ['cents', 0, '0¢ · —'],
])(
  'with odds in the format %s, a head-to-head’s price of %s is shown as %s',
  (format, price, text) => {
    mockFormat = format
    show(<H2HCard h2h={{ ...row, price }} opponent={ann} />)
    shows(text, price ? '(+15.00)' : '(+0.00)')
  },
)

test('an accepted head-to-head shows its status and can’t be answered again', () => {
  // Must read 62¢, although the nearest cent is 61¢: the market price is rounded up.
  mockBestPrice = 0.613
  // Has an expiry, yet must not show it, because the countdown is for pending ones. With neither
  // an identity nor an id, the opponent becomes "this player".
  show(
    <H2HCard
      h2h={{ ...row, opponentId: undefined, status: 'accepted', expiresAt: '2031' }}
      opponent={undefined}
    />,
  )
  shows('accepted', 'this player challenged you', '62¢ · 62¢')
  for (const text of ['Accept', 'Decline', 'Expires in', 'View activity'])
    expect(screen.queryByText(text)).toBeNull()
})

const challenge: H2HChallenge = {
  order_id: 4,
  order_context_hash: 'a',
  status: 'pending',
  title: 'Comets to win',
  opponent: { player_id: 8 },
  amount: 10,
  price: 0.4,
}

test.each([
  ['received', 'Accept', 'Accept @ann?', 'Accept challenge', 'accept 4'],
  ['received', 'Decline', 'Decline this challenge?', 'Decline', 'decline 4'],
  ['sent', 'Withdraw challenge', 'Withdraw your challenge to @ann?', 'Withdraw', 'withdraw 4'],
] as const)(
  'on the card of a challenge that was %s, “%s” asks for confirmation',
  async (direction, title, question, confirmLabel, sent) => {
    show(
      <ChallengeCard
        {...{ challenge, direction }}
        opponent={ann}
        title="Comets to win"
        game={undefined}
      />,
    )
    shows('@ann', 'Comets to win', '$25.00')
    // The mocked best price is undefined here, so nobody offers the outcome and the row must be
    // absent.
    expect(screen.queryByText('Market now')).toBeNull()
    fireEvent.press(screen.getByText(title))
    expect(mockSent).toEqual([])
    shows(question)
    // "Decline" is on the card as well as in the dialog, so the last match is taken to press the
    // dialog's button. The asynchronous act lets the promise behind the confirmation settle before
    // the check.
    await act(async () => fireEvent.press(screen.getAllByText(confirmLabel).at(-1) ?? screen.root))
    expect(mockSent).toEqual([sent])
  },
)

test.each([
  ['received', 'This one lapsed before you answered. Nothing was charged.'],
  ['sent', 'They did not answer in time — your stake is released.'],
] as const)(
  'an expired challenge that was %s says what happened to the stake',
  (direction, note) => {
    // The title is left undefined too, so the card has to render without one.
    show(
      <ChallengeCard
        challenge={{ ...challenge, status: 'expired' }}
        {...{ direction }}
        opponent={ann}
        title={undefined}
        game={undefined}
      />,
    )
    shows('Expired', note)
    for (const text of ['Accept', 'Withdraw challenge']) expect(screen.queryByText(text)).toBeNull()
  },
)
