/*
 * Drives the parlay form through its visible fields and buttons, with the slip store and query
 * client real and the two API calls replaced by one mock. Each test opens the form on two legs,
 * lets the validation answer arrive, and then checks what was sent and what is left in the slip.
 * Closing and navigation are recorded in one shared list, so that their order can be checked too.
 */
import { useLocationStore } from '@quorvex/exchange/location'
import { type SlipSelection, useSlip } from '@quorvex/exchange/slip'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ThemeProvider, toast } from '@quorvex/ui'
import { notifyManager, type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { ParlayContent } from './ParlayContent'

/**
 * Jest moves the mock factories above the imports and lets them refer to outer variables only if
 * their names start with "mock". Both API calls end here, told apart by the first argument.
 */
const mockSend = jest.fn()
const mockSteps: string[] = []
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  validateParlayV2: (legs: unknown) => mockSend('validate', legs),
  createParlayV2: (parlay: unknown) => mockSend('create', parlay),
}))
jest.mock('expo-router', () => ({
  router: { push: (route: string) => mockSteps.push(`open ${route}`) },
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: true, authenticated: true }),
}))
jest.mock('@quorvex/exchange/board', () => ({ useIsClosed: () => false }))
jest.mock('@quorvex/exchange/gate', () => ({
  MoneyGate: jest.requireActual('@quorvex/exchange/gate/mocks').MockMoneyGate,
}))
jest.mock('@quorvex/frame', () => ({
  // Navigates at once after closing, so the steps are recorded without waiting for an overlay.
  navigateFromOverlay: (close: () => void, navigate: () => void) => {
    close()
    navigate()
  },
}))

// By default, queries notify components in a timeout, which would run only after `act` has ended.
notifyManager.setScheduler(queueMicrotask)

const HERE = { latitude: 39.74, longitude: -104.99 }
const selection = (name: string, price: number): SlipSelection => ({
  order_context_hash: name,
  title: `${name} to win`,
  price,
  marketDescription: 'Winner',
  contestTitle: 'A game',
  side: 'home',
  available: 0,
  liquid: false,
})

let queryClient: QueryClient

async function open() {
  render(
    <QueryClientProvider client={queryClient}>
      <ThemeProvider>
        <ParlayContent onClose={() => mockSteps.push('close')} />
      </ThemeProvider>
    </QueryClientProvider>,
  )
  // Lets the pending promises settle inside act, so that the first validation answer is drawn
  // before a test goes on.
  await act(async () => undefined)
}

beforeEach(() => {
  // Emptied in place, because the mocks keep pushing to this same array.
  mockSteps.length = 0
  mockSend.mockReset().mockResolvedValue({ valid: true })
  jest.spyOn(toast, 'error').mockImplementation(() => undefined)
  queryClient = makeQueryClient()
  useLocationStore.setState({ status: 'allowed', coords: HERE, checkedAt: Date.now() })
  useSlip.setState({
    selections: [selection('Otters', 0.6), selection('Kestrels', 0.4)],
    legPrices: {},
    open: true,
  })
})
// Drops the cached queries along with their garbage collection timers, which could otherwise
// outlive the test.
afterEach(() => queryClient.clear())

test('a parlay is sent with the entered leg prices, and then removed from the slip', async () => {
  await open()
  const price = screen.getByLabelText('Price of Otters to win')
  // 150 is clamped to 99 cents and 0 to 1 cent. Empty text leaves the previous price of 0.01, and
  // "5a0" loses its letter and becomes 50 cents.
  for (const [typed, asked] of [
    ['150', 0.99],
    ['0', 0.01],
    ['', 0.01],
    ['5a0', 0.5],
  ] as const) {
    fireEvent.changeText(price, typed)
    expect(useSlip.getState().legPrices).toEqual({ Otters: asked })
  }
  // The changed prices have to be validated again before the button can send anything.
  await act(async () => undefined)
  expect(screen.getByText('Valid parlay')).toBeTruthy()

  fireEvent.changeText(screen.getByLabelText('YOUR STAKE'), '$12.5')
  await act(async () => fireEvent.press(screen.getByText(/^Create parlay/)))
  // The prices go out as American odds: 0.5 is -100, and the untouched 0.4 is 150. The dollar sign
  // typed with the stake is gone.
  expect(mockSend).toHaveBeenLastCalledWith('create', {
    legs: [
      { order_context_hash: 'Otters', title: 'Otters to win', odds: -100 },
      { order_context_hash: 'Kestrels', title: 'Kestrels to win', odds: 150 },
    ],
    offer_amt: 12.5,
    offer_side: 'taker',
    region: '',
    location: HERE,
    market_type: 'FOR_MONEY',
  })
  expect(useSlip.getState().selections).toEqual([])
  expect(mockSteps).toEqual(['close', 'open /(tabs)/portfolio'])
})

test('a refused parlay keeps its legs and shows the reason', async () => {
  mockSend.mockImplementation(async call => {
    if (call === 'create') throw new Error('Too many legs')
    return { valid: true }
  })
  await open()
  fireEvent.changeText(screen.getByLabelText('YOUR STAKE'), '5')
  await act(async () => fireEvent.press(screen.getByText(/^Create parlay/)))
  expect(screen.getByText('Too many legs')).toBeTruthy()
  expect(useSlip.getState().selections).toHaveLength(2)
})

test('a parlay whose legs can’t be combined can’t be sent', async () => {
  // getByText throws if it finds several matches, so this also proves that a reason given twice is
  // shown once.
  mockSend.mockResolvedValue({ valid: false, errors: { a: ['Same game'], b: ['Same game', ''] } })
  await open()
  expect(screen.getByText('Same game')).toBeTruthy()
  fireEvent.changeText(screen.getByLabelText('YOUR STAKE'), '5')
  fireEvent.press(screen.getByText(/^Create parlay/))
  // The one call is the validation; pressing the button added none.
  expect(mockSend).toHaveBeenCalledTimes(1)
})
