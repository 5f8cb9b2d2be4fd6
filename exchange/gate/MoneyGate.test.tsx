import { useLocationStore } from '@quorvex/exchange/location'
import { useWalletHandoff } from '@quorvex/frame/player'
import { ThemeProvider } from '@quorvex/ui'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { MoneyGate } from './MoneyGate'

const mockSteps: string[] = []
const mockSettings: { data?: object; refetch: () => void } = {
  data: {},
  refetch: () => mockSteps.push('read the settings'),
}
const mockBalances: { data?: object } = {}
const mockSession = { ready: true, authenticated: true }
const mockPlayer = {
  vouched_status: 'verified',
  first_name: 'Ada',
  last_name: 'Roe',
  dob: '1990-01-01',
  verified: true,
}
jest.mock('expo-router', () => ({
  router: { push: (route: string) => mockSteps.push(`open ${route}`) },
}))
jest.mock('@quorvex/frame/session', () => ({ useApi: () => mockSession }))
jest.mock('@quorvex/frame/balance', () => ({ BalanceSheet: () => null }))
jest.mock('@quorvex/frame', () => ({
  navigateFromOverlay: (close: () => void, navigate: () => void) => {
    close()
    navigate()
  },
}))
jest.mock('@quorvex/frame/player', () => ({
  ...jest.requireActual('@quorvex/frame/player'),
  useMe: () => ({ data: mockPlayer }),
  useActiveBalance: () => ({ kind: 'cash', amount: 10 }),
  useSettingsQuery: () => mockSettings,
  useBalance: () => mockBalances,
}))
jest.mock('@quorvex/frame/attribution', () => ({
  ...jest.requireActual('@quorvex/frame/attribution'),
  useReferralInfo: () => ({}),
}))

function open(amount: number) {
  render(
    <ThemeProvider>
      <MoneyGate
        amount={amount}
        commitLabel="Join"
        context="Comets"
        onCommit={() => mockSteps.push('join')}
        onClose={() => mockSteps.push('close')}
      />
    </ThemeProvider>,
  )
}

beforeEach(() => {
  mockSteps.length = 0
  mockSession.authenticated = true
  useLocationStore.setState({ status: 'allowed' })
})

test('a spend that may go ahead goes ahead', () => {
  open(10)
  fireEvent.press(screen.getByText('Join'))
  expect(mockSteps).toEqual(['join'])
})

test('who lacks cash is led to the wallet with what is missing, and can’t go ahead', () => {
  open(25)
  fireEvent.press(screen.getByText('Join'))
  fireEvent.press(screen.getByText('Add funds'))
  expect(mockSteps).toEqual(['close', 'open /quick-deposit'])
  expect(useWalletHandoff.getState().shortfall).toBe(15)
})

test('until the settings tell which balance is meant, nothing can be spent', () => {
  const { data } = mockSettings
  mockSettings.data = undefined
  open(5)
  fireEvent.press(screen.getByText('Join'))
  fireEvent.press(screen.getByText('Try again'))
  expect(mockSteps).toEqual(['read the settings'])
  mockSettings.data = data
})

test('while the location is checked nothing can be spent', () => {
  useLocationStore.setState({ status: 'checking' })
  open(10)
  expect(screen.getByText('Checking your location')).toBeTruthy()
  fireEvent.press(screen.getByText('Join'))
  expect(mockSteps).toEqual([])
})

test('a visitor finds the way to sign up where the button would be', () => {
  mockSession.authenticated = false
  open(10)
  expect(screen.queryByText('Join')).toBeNull()
  expect(screen.getByText('You were about to take Comets.')).toBeTruthy()
  fireEvent.press(screen.getByText('Get started'))
  expect(mockSteps).toEqual(['close', 'open /(auth)/phone'])
})
