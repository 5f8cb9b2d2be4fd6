/*
 * Tests the hooks for signing in, texted codes and signing out against a mocked service, session
 * and push module, with the real `useAuthFlow` store. The tests queue one-time answers, run the
 * hooks through `errorMessageOf` or `renderHook`, and then check the error message, the calls made
 * or the store. The store, the mocks and the query client are shared, so they are cleared between
 * tests.
 */
import {
  APIOverrides,
  authLogin,
  executeAuthStrategy,
  UnansweredError,
  verifyAuthStrategy,
} from '@quorvex/api'
import { setCurrentPageGetter } from '@quorvex/frame/pageCheck'
import { releaseDevice } from '@quorvex/frame/push'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useAuthFlow } from './authFlow'
import { useSignIn } from './passwordWrites'
import { useResendCode, useStartPhone, useVerifyCode } from './phoneCode'
import { useSignOut } from './useSignOut'

/**
 * The name has to start with `mock`: Jest moves `jest.mock` calls above the imports and lets their
 * factories use outer variables only with that prefix. `useApi` reads it when a hook runs, by
 * which time it has been assigned.
 */
const mockApi = {
  refresh: jest.fn(async () => ({ ready: true, authenticated: true })),
  endSession: jest.fn(),
}

jest.mock('@quorvex/frame/session', () => ({ useApi: () => mockApi }))
jest.mock('@quorvex/frame/player', () => ({ meQueryKey: ['auth', 'me'] }))
jest.mock('@quorvex/frame/push', () => ({
  releaseDevice: jest.fn(async () => undefined),
}))
// The real exports are spread first, so the mocks after them win. What isn't replaced, such as
// `UnansweredError`, comes from the real modules.
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api/transport/http'),
  ...jest.requireActual('@quorvex/api/session/sessionEvents'),
  APIOverrides: {
    // `authFlow` subscribes as soon as it is imported, so this has to exist by then. The listener
    // is never called, so no session end empties the store through it.
    onSessionEnd: () => () => undefined,
    getDistinctID: async () => 'install-1',
    authenticateApp: jest.fn(async () => ({ result: 'success' })),
    logoutApp: jest.fn(async () => ({ result: 'success' })),
  },
  authLogin: jest.fn(),
  executeAuthStrategy: jest.fn(),
  verifyAuthStrategy: jest.fn(),
}))

const TOKENS = { access_token: 'a', refresh_token: 'r', player_id: '7', expire_datetime: '2030' }

const queryClient = new QueryClient()

beforeEach(() => {
  // Forgets the recorded calls but keeps the implementations, so the default successes above stay
  // in place. One-time answers that were never used would stay too, so a test should queue only
  // what it consumes.
  jest.clearAllMocks()
  useAuthFlow.getState().reset()
})
afterEach(() => queryClient.clear())

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)

/** Runs a write as a screen would. Resolves to the error message, or to undefined if the write succeeds. */
async function errorMessageOf<Variables>(
  useWrite: () => { mutateAsync: (variables: Variables) => Promise<unknown> },
  variables: Variables,
): Promise<string | undefined> {
  const { result, unmount } = renderHook(useWrite, { wrapper })
  // Both outcomes become a plain value inside `act`, so a refused write doesn't fail the test by
  // itself, and its state updates are applied before the hook unmounts.
  const refusal = await act(() =>
    result.current.mutateAsync(variables).then(
      () => undefined,
      (error: Error) => error.message,
    ),
  )
  unmount()
  return refusal
}

/**
 * Queues the response to one code request. Several calls are used up in the order in which they
 * were made.
 */
function mockStartResponse(session: string, new_player: boolean) {
  jest.mocked(executeAuthStrategy).mockResolvedValueOnce({
    result: 'success',
    verification_session_id: session,
    auth_strategy_identifier_id: '31',
    new_player,
  })
}

test('a resent code replaces the first one, but only the first response says whether the player is new', async () => {
  mockStartResponse('first', true)
  await errorMessageOf(useStartPhone, { phone: '(555) 123-4567', referralCode: ' ANA25 ' })
  mockStartResponse('second', false)
  await errorMessageOf(useResendCode, undefined)
  // Covers the first request and the resend. The resend gets no variables, so the cleaned number
  // and the trimmed referral code must come from what the first request kept.
  for (const [request] of jest.mocked(executeAuthStrategy).mock.calls) {
    expect(request.auth_execution_request).toMatchObject({
      referral_code: 'ANA25',
      attributes: [{ attribute: 'phone', value: '5551234567', is_valid: true }],
    })
  }
  jest.mocked(verifyAuthStrategy).mockResolvedValueOnce({ result: 'success', ...TOKENS })
  expect(await errorMessageOf(useVerifyCode, { code: ' 12345 ' })).toBeUndefined()
  expect(verifyAuthStrategy).toHaveBeenCalledWith(
    expect.objectContaining({ verification_session_id: 'second', token: '12345' }),
  )
  // The second response said false, so true can only have come from the first one.
  expect(useAuthFlow.getState().isNewPlayer).toBe(true)
})

test('a new player who requests a second code for the same number still counts as new', async () => {
  mockStartResponse('first', true)
  await errorMessageOf(useStartPhone, { phone: '5551234567' })
  mockStartResponse('second', false)
  await errorMessageOf(useStartPhone, { phone: '(555) 123-4567' })
  expect(useAuthFlow.getState()).toMatchObject({
    verificationSessionId: 'second',
    isNewPlayer: true,
  })
  // A different number is a different sign-in, so this time the answer of the service replaces the
  // remembered one.
  mockStartResponse('other', false)
  await errorMessageOf(useStartPhone, { phone: '5550000000' })
  expect(useAuthFlow.getState().isNewPlayer).toBe(false)
})

test('only the latest code request counts, even if an earlier one is answered after it', async () => {
  let respondToWrongNumber = () => {}
  const answer = { result: 'success', auth_strategy_identifier_id: '31' } as const
  // The first request stays open until `respondToWrongNumber` is called. The second one takes the
  // next queued answer and finishes at once, which puts the responses in reverse order.
  jest.mocked(executeAuthStrategy).mockReturnValueOnce(
    new Promise(resolve => {
      respondToWrongNumber = () => resolve({ ...answer, verification_session_id: 'wrong' })
    }),
  )
  mockStartResponse('right', false)
  // The player left the form while the request for the wrong number was in flight, and opened it again.
  const [left, opened] = [
    renderHook(useStartPhone, { wrapper }),
    renderHook(useStartPhone, { wrapper }),
  ]
  await act(async () => {
    // Not awaited yet, so that the second request can overtake it. The outdated write may reject,
    // which doesn't matter here: only the store is checked.
    const wrong = left.result.current.mutateAsync({ phone: '5550000000' }).catch(() => undefined)
    await opened.result.current.mutateAsync({ phone: '5551234567' })
    respondToWrongNumber()
    await wrong
  })
  const right = { phone: '5551234567', verificationSessionId: 'right' }
  expect(useAuthFlow.getState()).toMatchObject(right)
})

test('a code is never sent to the service if no sign-in is in progress', async () => {
  // `beforeEach` has emptied the store, so there is no verification session that the code could
  // belong to.
  expect(await errorMessageOf(useVerifyCode, { code: '12345' })).toBe(
    'Your session expired — enter your phone number again.',
  )
  expect(verifyAuthStrategy).not.toHaveBeenCalled()
})

// The answers are functions so that the rejected promise is created only when the write asks for
// it. Created in the table, it would be rejected before anything handles it.
test.each([
  [
    'refuses the code',
    async () => ({ result: 'fail' as const, message: 'Bad token' }),
    'That code didn’t work. Check it, or send a new one.',
  ],
  ['doesn’t respond', () => Promise.reject(new UnansweredError('Network Error')), 'Network Error'],
])(
  'the error message blames a typed code only if the service has refused it: the service %s',
  async (_case, answer, message) => {
    mockStartResponse('first', false)
    await errorMessageOf(useStartPhone, { phone: '5551234567' })
    jest.mocked(verifyAuthStrategy).mockImplementationOnce(answer)
    expect(await errorMessageOf(useVerifyCode, { code: '12345' })).toBe(message)
  },
)

// The service accepts the password in both cases, and the failure comes from `refresh`. Whether it
// reports no session or throws, the player gets the same message and the half-started session is
// undone.
test.each([
  ['the new session doesn’t start', async () => ({ ready: true, authenticated: false })],
  ['the device can’t store the tokens', () => Promise.reject(new Error('storage is full'))],
])('signing in fails with an error message if %s', async (_case, start) => {
  jest.mocked(authLogin).mockResolvedValueOnce({ result: 'success', ...TOKENS })
  mockApi.refresh.mockImplementationOnce(start)
  expect(await errorMessageOf(useSignIn, { identifier: 'rosa', password: 'secret' })).toBe(
    'We couldn’t keep you signed in on this device. Try again.',
  )
  expect(APIOverrides.logoutApp).toHaveBeenCalled()
  expect(mockApi.endSession).toHaveBeenCalled()
})

test('a refused password doesn’t sign out the current player', async () => {
  jest.mocked(authLogin).mockResolvedValueOnce({ result: 'fail', message: 'Too many tries.' })
  expect(await errorMessageOf(useSignIn, { identifier: 'rosa', password: 'no' })).toBe(
    'Too many tries.',
  )
  expect(APIOverrides.logoutApp).not.toHaveBeenCalled()
})

test('a sign-in response is ignored if the player has left the form', async () => {
  let page = 'form'
  setCurrentPageGetter(() => page)
  // The page changes while the request is running: the player is on the form when it starts and
  // gone when the response arrives.
  jest.mocked(authLogin).mockImplementationOnce(async () => {
    page = 'markets'
    return { result: 'success', ...TOKENS }
  })
  await errorMessageOf(useSignIn, { identifier: 'rosa', password: 'secret' })
  expect(APIOverrides.authenticateApp).not.toHaveBeenCalled()
  // The getter outlives this test and `beforeEach` doesn't touch it, so it would go on reporting
  // the markets page to later tests.
  setCurrentPageGetter(() => undefined)
})

test('signing out unregisters the device first, and succeeds even if the next session can’t start', async () => {
  const order: string[] = []
  // `push` returns the new length. `void` discards it, so that the mock resolves to undefined like
  // the default one.
  jest.mocked(releaseDevice).mockImplementationOnce(async () => void order.push('release'))
  jest.mocked(APIOverrides.logoutApp).mockImplementationOnce(async () => {
    order.push('log out')
    return { result: 'success' }
  })
  mockApi.endSession.mockImplementationOnce(() => void order.push('end'))
  mockApi.refresh.mockRejectedValueOnce(new Error('no service'))
  // Gives the store something to lose, so that the last check can tell that signing out emptied
  // it.
  useAuthFlow.setState({ phone: '5551234567' })

  expect(await errorMessageOf(useSignOut, undefined)).toBeUndefined()
  expect(order).toEqual(['release', 'log out', 'end'])
  expect(useAuthFlow.getState().phone).toBe('')
})
