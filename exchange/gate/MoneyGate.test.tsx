/*
 * Renders `MoneyGate` and `PayButton` with the real gate logic on top of mocked session, player,
 * balance and settings. The mocks and callbacks append to `mockSteps`, so an expectation checks
 * both what happened and in which order. Tests change the shared mock variables before rendering,
 * and `beforeEach` restores most of them.
 */
import { useLocationStore } from '@quorvex/exchange/location'
import { useWalletHandoff } from '@quorvex/frame/player'
import { ThemeProvider } from '@quorvex/ui'
import { fireEvent, render, screen } from '@testing-library/react-native'
import type { ComponentProps } from 'react'
import type { SpendOptions } from './decideMoneyGate'
import { MoneyGate } from './MoneyGate'
import { PayButton } from './PayButton'

/**
 * Jest hoists `jest.mock` above the imports and lets its factories refer to outer variables only
 * if their names start with `mock`.
 */
const mockSteps: string[] = []
const mockSettings: { data?: object; refetch: () => void } = {
  data: {},
  refetch: () => mockSteps.push('read the settings'),
}
const mockBalances: { data?: object } = {}
const mockSession = { ready: true, authenticated: true }
const PLAYER = {
  vouched_status: 'verified',
  first_name: 'Ada',
  last_name: 'Roe',
  dob: '1990-01-01',
  verified: true,
}
let mockPlayer: object | undefined
let mockChosen = 'cash'
jest.mock('expo-router', () => ({
  router: { push: (route: string) => mockSteps.push(`open ${route}`) },
}))
jest.mock('@quorvex/frame/session', () => ({ useApi: () => mockSession }))
jest.mock('@quorvex/frame/balance', () => ({ BalanceSheet: () => null }))
jest.mock('@quorvex/frame', () => ({
  // Runs both callbacks at once and in order, so "close" has to come before "open …" in the steps.
  navigateFromOverlay: (close: () => void, navigate: () => void) => {
    close()
    navigate()
  },
}))
// The rest of the module stays real, including `useWalletHandoff`, whose state a test reads. The
// hooks read the variables at each call, so a new value takes effect at the next render.
jest.mock('@quorvex/frame/player', () => ({
  ...jest.requireActual('@quorvex/frame/player'),
  useMe: () => ({ data: mockPlayer }),
  useActiveBalance: () => ({ kind: mockChosen, amount: 10 }),
  useSettingsQuery: () => mockSettings,
  useBalance: () => mockBalances,
}))
jest.mock('@quorvex/frame/attribution', () => ({
  ...jest.requireActual('@quorvex/frame/attribution'),
  useReferralInfo: () => ({}),
}))

/**
 * `props` is spread last and can replace any of the defaults.
 */
function open(amount: number, props: Partial<ComponentProps<typeof MoneyGate>> = {}) {
  render(
    <ThemeProvider>
      <MoneyGate
        amount={amount}
        commitLabel="Join"
        context="Comets"
        onCommit={() => mockSteps.push('join')}
        onClose={() => mockSteps.push('close')}
        {...props}
      />
    </ThemeProvider>,
  )
}

beforeEach(() => {
  // Empties the array in place, because the mocks and callbacks all append to this same one.
  mockSteps.length = 0
  mockSession.authenticated = true
  mockPlayer = PLAYER
  mockChosen = 'cash'
  // The location store is real and outlives a test, so its status is set again each time.
  // `mockSettings` isn't reset here, which is why the test that clears its data puts it back.
  useLocationStore.setState({ status: 'allowed' })
})

test('pressing the button commits a payment that the gate allows', () => {
  open(10)
  fireEvent.press(screen.getByText('Join'))
  expect(mockSteps).toEqual(['join'])
})

test('a player without enough cash can’t pay, and is sent to the wallet with the missing amount', () => {
  open(25)
  fireEvent.press(screen.getByText('Join'))
  fireEvent.press(screen.getByText('Add funds'))
  expect(mockSteps).toEqual(['close', 'open /quick-deposit'])
  // The active balance is 10, so a payment of 25 lacks 15. The earlier press on "Join" left no
  // step.
  expect(useWalletHandoff.getState().shortfall).toBe(15)
})

test('a pending payment isn’t refused because the balance no longer includes it', () => {
  // 25 is more than the balance of 10, so without `loading` the panel would appear.
  open(25, { loading: true })
  expect(screen.queryByText('Not enough funds')).toBeNull()
})

// `mockBalances` has no data and the player is undefined. The active balance still reads 10, yet a
// payment of 25 goes through, as the missing data counts as unknown and not as too little.
test('a payment isn’t refused while the player’s profile and balance are still loading', () => {
  mockPlayer = undefined
  open(25, { isAcceptingChallenge: true })
  fireEvent.press(screen.getByText('Join'))
  expect(mockSteps).toEqual(['join'])
})

test('nothing can be paid until the settings with the chosen balance have loaded', () => {
  const { data } = mockSettings
  mockSettings.data = undefined
  open(5)
  fireEvent.press(screen.getByText('Join'))
  fireEvent.press(screen.getByText('Try again'))
  // The single step comes from "Try again". The press on "Join" did nothing.
  expect(mockSteps).toEqual(['read the settings'])
  mockSettings.data = data
})

test('nothing can be paid while the location is being checked', () => {
  useLocationStore.setState({ status: 'checking' })
  open(10)
  expect(screen.getByText('Checking your location')).toBeTruthy()
  fireEvent.press(screen.getByText('Join'))
  expect(mockSteps).toEqual([])
})

test('visitors see a button to sign up instead of the pay button', () => {
  mockSession.authenticated = false
  open(10)
  expect(screen.queryByText('Join')).toBeNull()
  expect(screen.getByText('You were about to take Comets.')).toBeTruthy()
  fireEvent.press(screen.getByText('Get started'))
  expect(mockSteps).toEqual(['close', 'open /(auth)/phone'])
})

test('a button that pays at one press asks first if another balance than the chosen one would pay', () => {
  const button = (spend: SpendOptions) => (
    <ThemeProvider>
      <PayButton
        title="Accept"
        sheetTitle="A challenge"
        spend={{ amount: 5, ...spend }}
        commitLabel="Accept for $5.00"
        onPay={({ paidFrom }) => mockSteps.push(`pay ${paidFrom}`)}
      />
    </ThemeProvider>
  )
  const { rerender } = render(button({ isAcceptingChallenge: true }))
  fireEvent.press(screen.getByText('Accept'))
  expect(mockSteps).toEqual(['pay cash'])

  // Assigning the variable doesn't render anything by itself. The `rerender` below makes the hook
  // return the new balance.
  mockChosen = 'zelto'
  rerender(button({ isAcceptingChallenge: true }))
  fireEvent.press(screen.getByText('Accept'))
  // Still the one step from before: this press opened the sheet instead of paying.
  expect(mockSteps).toEqual(['pay cash'])
  expect(screen.getByText('Your cash pays for this')).toBeTruthy()
  // `rerender` keeps the component's state, so the sheet stays open while the spend options
  // change. With `usesDefaultBalance` the sheet's button pays nothing, and after switching back
  // the same press adds the second payment.
  rerender(button({ usesDefaultBalance: true }))
  fireEvent.press(screen.getByText('Accept for $5.00'))
  expect(mockSteps).toEqual(['pay cash'])
  rerender(button({ isAcceptingChallenge: true }))
  fireEvent.press(screen.getByText('Accept for $5.00'))
  expect(mockSteps).toEqual(['pay cash', 'pay cash'])
})
