import { NotificationsV2Api } from '@quorvex/api'
import { push } from '@quorvex/platform/push'
import { releaseDevice, requestPermission, syncDevice } from './device'

let mockIsKept = false
jest.mock('@quorvex/api', () => ({
  APIOverrides: {
    getDistinctID: async () => 'install-1',
    keepLeftSession: async () => {
      mockIsKept = true
    },
    forgetLeftSession: async () => {
      mockIsKept = false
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
afterEach(() => {
  mockIsKept = false
  jest.clearAllMocks()
})

test('the device is registered once the player has allowed it, and not before', async () => {
  jest.mocked(push.permission).mockResolvedValueOnce('undetermined')
  expect(await syncDevice()).toBeNull()
  expect(NotificationsV2Api.registerDevice).not.toHaveBeenCalled()

  expect(await syncDevice()).toEqual({ install_id: 'install-1' })
  expect(NotificationsV2Api.registerDevice).toHaveBeenCalledWith(
    expect.objectContaining({ install_id: 'install-1', expo_token: 'token-1', kind: 'expo' }),
  )
})

test('the player finds fifteen channels in the system’s settings when asked', async () => {
  expect(await requestPermission()).toBe('granted')
  const [channels] = jest.mocked(push.setChannels).mock.calls[0] ?? []
  expect(channels).toHaveLength(15)
  expect(jest.mocked(push.setChannels).mock.invocationCallOrder[0]).toBeLessThan(
    jest.mocked(push.askPermission).mock.invocationCallOrder[0] ?? 0,
  )
})

test('a failing service keeps nothing of the player on the device', async () => {
  jest.mocked(NotificationsV2Api.signOutDevice).mockRejectedValueOnce(new Error('down'))
  await releaseDevice()
  expect(push.dismissAll).toHaveBeenCalled()
  expect(push.setBadge).toHaveBeenCalledWith(0)
})

test.each([
  ['where the service has not heard that they left', 'down', 'granted', true],
  ['but not once it has', 'up', 'granted', false],
  ['nor where nothing can ring', 'down', 'denied', false],
] as const)(
  'the device keeps what a goodbye takes %s',
  async (_promise, service, permission, isKept) => {
    if (service === 'down') {
      jest.mocked(NotificationsV2Api.signOutDevice).mockRejectedValueOnce(new Error('down'))
    }
    jest.mocked(push.permission).mockResolvedValueOnce(permission)
    await releaseDevice()
    await jest.advanceTimersByTimeAsync(0)
    expect(mockIsKept).toBe(isKept)
  },
)

test('a service that never answers holds nobody up', async () => {
  jest.mocked(NotificationsV2Api.signOutDevice).mockReturnValueOnce(new Promise(() => undefined))
  await releaseDevice()
  // The session is stored, so that the request can be repeated later.
  expect(mockIsKept).toBe(true)
})

test('whoever signs in again keeps the device, however late the service lets go of it', async () => {
  let letGo = () => {}
  jest.mocked(NotificationsV2Api.signOutDevice).mockReturnValueOnce(
    new Promise(resolve => {
      letGo = resolve
    }),
  )
  await releaseDevice()
  const registered = syncDevice()
  await jest.advanceTimersByTimeAsync(0)
  expect(NotificationsV2Api.registerDevice).not.toHaveBeenCalled()
  letGo()
  await registered
  expect(NotificationsV2Api.registerDevice).toHaveBeenCalled()
})
