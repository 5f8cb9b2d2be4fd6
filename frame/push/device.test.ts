/*
 * Tests how the device is registered for push notifications and released at sign-out, with the
 * service and the platform replaced by mocks. The mocked session storage is reduced to one flag,
 * which shows whether a sign-out left something for a later attempt. The module under test keeps
 * its last unregistration between tests, so their order matters.
 */
import { NotificationsV2Api } from '@quorvex/api'
import { push } from '@quorvex/platform/push'
import { releaseDevice, requestPermission, syncDevice } from './device'

/**
 * Jest moves the mock factories above the imports and lets them refer to outer variables only if
 * the name starts with "mock".
 */
let mockIsSessionStored = false
jest.mock('@quorvex/api', () => ({
  APIOverrides: {
    getDistinctID: async () => 'install-1',
    keepSignedOutToken: async () => {
      mockIsSessionStored = true
    },
    forgetSignedOutToken: async () => {
      mockIsSessionStored = false
    },
  },
  NotificationsV2Api: { signOutDevice: jest.fn(), registerDevice: jest.fn() },
}))
jest.mock('@quorvex/platform/push', () => ({
  push: {
    permission: jest.fn(async () => 'granted'),
    askPermission: jest.fn(async () => 'granted'),
    setChannels: jest.fn(async () => undefined),
    token: jest.fn(async () => 'token-1'),
    dismissAll: jest.fn(async () => undefined),
    setBadge: jest.fn(async () => undefined),
  },
}))

jest.useFakeTimers()
// Clearing forgets the recorded calls but keeps the default implementations, so the permission is
// "granted" again unless a test overrides it.
afterEach(() => {
  mockIsSessionStored = false
  jest.clearAllMocks()
})

test('the device is registered only after the player has allowed notifications', async () => {
  jest.mocked(push.permission).mockResolvedValueOnce('undetermined')
  expect(await syncDevice()).toBeNull()
  expect(NotificationsV2Api.registerDevice).not.toHaveBeenCalled()

  expect(await syncDevice()).toEqual({ install_id: 'install-1' })
  expect(NotificationsV2Api.registerDevice).toHaveBeenCalledWith(
    expect.objectContaining({ install_id: 'install-1', expo_token: 'token-1', kind: 'expo' }),
  )
})

// The 14 categories and the channel for everything else make 15.
test('fifteen notification channels exist before the player is asked for permission', async () => {
  expect(await requestPermission()).toBe('granted')
  const [channels] = jest.mocked(push.setChannels).mock.calls[0] ?? []
  expect(channels).toHaveLength(15)
  // Jest numbers the calls of all mocks in one sequence that starts at 1. If the player was never
  // asked, the fallback of 0 makes the comparison fail.
  expect(jest.mocked(push.setChannels).mock.invocationCallOrder[0]).toBeLessThan(
    jest.mocked(push.askPermission).mock.invocationCallOrder[0] ?? 0,
  )
})

test('signing out removes the player’s notifications from the device even if the service fails', async () => {
  jest.mocked(NotificationsV2Api.signOutDevice).mockRejectedValueOnce(new Error('down'))
  await releaseDevice()
  expect(push.dismissAll).toHaveBeenCalled()
  expect(push.setBadge).toHaveBeenCalledWith(0)
})

// The session is stored while the request is running and deleted only once the request has
// succeeded. A failure skips the deletion, so the flag stays true. Without the permission it is
// never set.
test.each([
  [
    'a sign-out stores the session for another attempt if the service fails',
    'down',
    'granted',
    true,
  ],
  ['a sign-out deletes the stored session after the service has responded', 'up', 'granted', false],
  [
    'a sign-out stores no session if the player hasn’t allowed notifications',
    'down',
    'denied',
    false,
  ],
] as const)('%s', async (_promise, service, permission, isKept) => {
  if (service === 'down') {
    jest.mocked(NotificationsV2Api.signOutDevice).mockRejectedValueOnce(new Error('down'))
  }
  jest.mocked(push.permission).mockResolvedValueOnce(permission)
  await releaseDevice()
  // releaseDevice returns before the service's response is handled, so the deletion of the session
  // may still be pending. This lets the waiting promise callbacks run.
  await jest.advanceTimersByTimeAsync(0)
  expect(mockIsSessionStored).toBe(isKept)
})

// This leaves an unregistration that never ends. A later syncDevice would hang on it, unless
// releaseDevice replaces it first, as the next test does.
test('signing out doesn’t wait for a service that never responds', async () => {
  jest.mocked(NotificationsV2Api.signOutDevice).mockReturnValueOnce(new Promise(() => undefined))
  await releaseDevice()
  // The session is stored, so that the request can be repeated later.
  expect(mockIsSessionStored).toBe(true)
})

test('a new registration of the device waits until the last unregistration has ended', async () => {
  let unregister = () => {}
  jest.mocked(NotificationsV2Api.signOutDevice).mockReturnValueOnce(
    new Promise(resolve => {
      unregister = resolve
    }),
  )
  await releaseDevice()
  const registered = syncDevice()
  // Lets syncDevice get as far as the unregistration. Without this, the check below would pass
  // merely because syncDevice had hardly begun.
  await jest.advanceTimersByTimeAsync(0)
  expect(NotificationsV2Api.registerDevice).not.toHaveBeenCalled()
  unregister()
  await registered
  expect(NotificationsV2Api.registerDevice).toHaveBeenCalled()
})
