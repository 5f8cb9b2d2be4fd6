/*
 * Tests the welcome tour, the tips, the checklist and the welcome strip across several visits. A
 * mocked service keeps the guidance state of one player in memory, and variables make it fail or
 * hang. Each visit mounts through `start` with an empty query cache, so what carries over must
 * come from the mocked service or from what the strip itself remembers.
 */
import type { GuidancePatch, GuidanceState } from '@quorvex/api'
import {
  PRICES_ARE_CENTS,
  Primer,
  useRecordEvidence,
  YOU_CAN_SELL,
} from '@quorvex/features/guidance'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ApiContext, NOT_STARTED } from '@quorvex/frame/session'
import { ThemeProvider } from '@quorvex/ui'
import { notifyManager, type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, render, renderHook, screen, userEvent, waitFor } from '@testing-library/react-native'
import { type ReactNode, useEffect } from 'react'
import { FirstSteps } from './FirstSteps'
import { useWelcomeTour } from './tour/useWelcomeTour'
import { WelcomeStrip } from './WelcomeStrip'

/**
 * Signed up when the tests load, so that the account is too new for the checklist to be hidden
 * because of its age.
 */
const NEW_PLAYER = {
  player_id: 1,
  username: 'ann',
  first_name: 'Ann',
  last_name: 'Lee',
  email: 'ann@quorvex.example',
  dob: '1990-01-01',
  verified: true,
  create_datetime: new Date().toISOString(),
}
/**
 * Jest moves `jest.mock` above the imports and lets its factory use only outside variables whose
 * names start with `mock`. The mocked functions read them on each call, so a test can change them
 * between visits.
 */
let mockMe: object = NEW_PLAYER
/** The guidance state of the player in the mocked service. */
let mockGuidance: GuidanceState = {}
let mockIsDown = false
let mockIsHanging = false
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getGuidance: async () => {
    // Never settles, which keeps the guidance state loading for the whole test.
    if (mockIsHanging) return new Promise(() => {})
    if (mockIsDown) throw new Error('Down')
    return { guidance: mockGuidance }
  },
  patchGuidance: async (patch: GuidancePatch) => {
    // Saving hangs as well, since its answer would also bring the guidance state.
    if (mockIsHanging) return new Promise(() => {})
    // Required here because the factory can't use the imports of this module.
    const { mergeGuidance } = jest.requireActual('@quorvex/features/guidance/mergeGuidance')
    mockGuidance = mergeGuidance(mockGuidance, patch)
    return { guidance: mockGuidance }
  },
  graduateGuidance: async () => {
    mockGuidance = { ...mockGuidance, graduatedAt: new Date().toISOString() }
    return { guidance: mockGuidance }
  },
}))
jest.mock('@quorvex/frame/player', () => ({
  ...jest.requireActual('@quorvex/frame/player'),
  useMe: () => ({ data: mockMe }),
  useSuggestions: () => ({}),
}))
jest.mock('@quorvex/exchange/books', () => ({
  ...jest.requireActual('@quorvex/exchange/books'),
  usePortfolioV2: () => ({}),
}))
// `router` has no methods, so a test that presses something that navigates has to add them.
jest.mock('expo-router', () => ({
  router: {},
  Link: 'Link',
  useSegments: () => ['(tabs)', 'markets'],
  useIsFocused: () => true,
  usePathname: () => '/markets',
}))

// By default, queries notify components in a timeout, which would run after `act` has ended.
notifyManager.setScheduler(queueMicrotask)

let queryClient: QueryClient
/** Simulates a start of the app, with an empty cache. */
function start(playerId?: string) {
  // There is no client yet on the first call.
  queryClient?.clear()
  queryClient = makeQueryClient()
  // Without an id, the session is that of a visitor.
  const session = { ...NOT_STARTED, ready: true, authenticated: playerId !== undefined, playerId }
  return ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>
      <ApiContext value={session}>
        <ThemeProvider>{children}</ThemeProvider>
      </ApiContext>
    </QueryClientProvider>
  )
}

beforeEach(() => {
  mockMe = NEW_PLAYER
  mockGuidance = {}
  mockIsDown = false
  mockIsHanging = false
})
afterEach(() => queryClient.clear())

const press = (name: string) => userEvent.press(screen.getByRole('button', { name }))

test('a new player sees the tour once, and not before it is known whether they have seen it', async () => {
  const visit = () => renderHook(useWelcomeTour, { wrapper: start('1') })
  const expectNoTour = async () => {
    const { result, unmount } = visit()
    // Checking at once would prove little, as the tour could still open a moment later.
    await act(() => new Promise(resolve => setTimeout(resolve, 600)))
    expect(result.current.open).toBe(false)
    unmount()
  }
  // While the state can't be read, it's unknown whether the tour was seen, so it has to stay
  // closed.
  mockIsDown = true
  await expectNoTour()
  mockIsDown = false
  mockGuidance = { evidence: { 'tour.seen': '2026-01-01T00:00:00Z' } }
  await expectNoTour()
  mockGuidance = {}
  const first = visit()
  await waitFor(() => expect(first.result.current.open).toBe(true))
  // The last visit relies on this: the evidence must have reached the mocked service before the
  // page is left.
  await waitFor(() => expect(mockGuidance).toHaveProperty(['evidence', 'tour.seen']))
  first.unmount()
  await expectNoTour()
})

test('a dismissed tip stays hidden, and “I know my way around” hides all tips', async () => {
  const page = (
    <>
      <Primer item={PRICES_ARE_CENTS} />
      <Primer item={YOU_CAN_SELL} />
      <FirstSteps />
    </>
  )
  // Completes only the portfolio step. The other three keep the checklist on the page, whose
  // button is pressed at the end.
  mockGuidance = { evidence: { 'order.filled': '2026-01-01T00:00:00Z' } }
  const first = render(page, { wrapper: start('1') })
  expect(await screen.findByText(PRICES_ARE_CENTS.title)).toBeTruthy()
  // Both tips may have a button with this name. The first belongs to PRICES_ARE_CENTS, which
  // stands first in `page`.
  await userEvent.press(screen.getAllByRole('button', { name: 'Dismiss this tip' })[0] as never)
  expect(screen.queryByText(PRICES_ARE_CENTS.title)).toBeNull()
  first.unmount()
  render(page, { wrapper: start('1') })
  expect(await screen.findByText(YOU_CAN_SELL.title)).toBeTruthy()
  // Means something only after the other tip has appeared: before the state has loaded, this tip
  // would be missing anyway.
  expect(screen.queryByText(PRICES_ARE_CENTS.title)).toBeNull()

  await press('I know my way around')
  expect(screen.queryByText(YOU_CAN_SELL.title)).toBeNull()
  expect(screen.queryByText('First steps')).toBeNull()
})

/** Records evidence on mount, when the guidance state hasn't loaded yet, as a page opened by a link does. */
function RecordsEvidence() {
  const record = useRecordEvidence()
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => record(['contest.joined']), [])
  return <Primer item={PRICES_ARE_CENTS} />
}

test('a tip stays hidden until it is known whether it was dismissed', async () => {
  // The state never arrives in this test, so evidence recorded on mount mustn't pass for a loaded
  // state.
  mockIsHanging = true
  render(<RecordsEvidence />, { wrapper: start('1') })
  await act(() => new Promise(resolve => setTimeout(resolve, 50)))
  expect(screen.queryByText(PRICES_ARE_CENTS.title)).toBeNull()
})

test('the welcome strip stays closed after a visitor has dismissed it, and can be opened again', async () => {
  const first = render(<WelcomeStrip />, { wrapper: start() })
  expect(await screen.findByText('No sportsbook')).toBeTruthy()
  await press('Dismiss')
  expect(screen.queryByText('No sportsbook')).toBeNull()
  first.unmount()
  render(<WelcomeStrip />, { wrapper: start() })
  // Has to be awaited, as the strip shows nothing until the dismissal is known.
  await screen.findByRole('button', { name: 'What is Quorvex?' })
  await press('What is Quorvex?')
  expect(screen.getByText('No sportsbook')).toBeTruthy()
})
