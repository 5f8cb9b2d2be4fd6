/*
 * Tests the location store against a fake device and a fake verdict service, with fake timers in
 * place of real waiting. By default each fake answers at once with a granted permission, a
 * position and an allowed verdict, and a test overrides only the step it is about. The tests cover
 * how long a result is reused, how failures are classified, and when the player may be prompted.
 */
import { pause } from '@quorvex/platform/pause'
import { useLocationStore } from './useLocationStore'

const mockDevice = { permission: jest.fn(), askPermission: jest.fn(), position: jest.fn() }
const mockVerdict = jest.fn()
// Jest hoists this call above the imports, so the factory can run before mockDevice has its value.
// The arrow functions put off the lookup until the store calls them. The mock prefix is what
// allows a hoisted factory to refer to outer variables.
jest.mock('@quorvex/platform/location', () => ({
  location: {
    permission: () => mockDevice.permission(),
    askPermission: () => mockDevice.askPermission(),
    position: () => mockDevice.position(),
  },
}))
jest.mock('@quorvex/api', () => ({
  resolveGeoLocation: (...position: number[]) => mockVerdict(...position),
}))

const HERE = { latitude: 39.74, longitude: -104.99 }
const COLORADO = { allowed: true, state_name: 'Colorado', state_code: 'CO' }
const FRESH = useLocationStore.getInitialState()
const NEVER = new Promise(() => undefined)

const store = () => useLocationStore.getState()

beforeEach(() => {
  jest.useFakeTimers()
  // Passing true replaces the whole state, so optional fields such as coords or checkedAt don't
  // leak from one test into the next. The promise of a running check lives in the store's closure
  // and isn't reset here, so a test has to let its check finish.
  useLocationStore.setState(FRESH, true)
  mockDevice.permission.mockReset().mockResolvedValue('granted')
  mockDevice.askPermission.mockReset().mockResolvedValue('granted')
  mockDevice.position.mockReset().mockResolvedValue(HERE)
  mockVerdict.mockReset().mockResolvedValue(COLORADO)
})

test('an allowed location is valid for 15 minutes, and concurrent checks share one request', async () => {
  // The second call joins the running check although it sets force, so both resolve to the same
  // state object.
  const [first, second] = await Promise.all([store().resolve(), store().resolve({ force: true })])
  expect(first).toMatchObject({ status: 'allowed', legal: true, coords: HERE, stateCode: 'CO' })
  expect(second).toBe(first)

  // An age of 899,999 ms is below the limit of 900,000, so this result is reused.
  jest.advanceTimersByTime(899_999)
  await store().resolve()
  expect(mockVerdict).toHaveBeenCalledTimes(1)

  // At exactly 900,000 ms the result has expired, which causes the second request. The forced
  // check right after it is the third.
  jest.advanceTimersByTime(1)
  await store().resolve()
  await store().resolve({ force: true })
  expect(mockVerdict).toHaveBeenCalledTimes(3)
})

test('the 15 minutes of an allowed location start when the device’s position is read', async () => {
  mockVerdict.mockImplementationOnce(() => pause(9_000).then(() => COLORADO))
  const check = store().resolve()
  await jest.advanceTimersByTimeAsync(9_000)
  await check
  // 9,000 + 891,000 = 900,000 ms since the position was read, so the result has expired. Counted
  // from the verdict, it would be only 891,000 ms old and still be reused.
  jest.advanceTimersByTime(891_000)
  await store().resolve()
  expect(mockVerdict).toHaveBeenCalledTimes(2)
})

test('a blocked location keeps the last allowed coordinates, and is checked again each time', async () => {
  await store().resolve()
  const salina = { latitude: 38.96, longitude: -111.86 }
  mockDevice.position.mockResolvedValue(salina)
  mockVerdict.mockResolvedValue({ allowed: false, state_name: 'Utah' })
  expect(await store().resolve({ force: true })).toMatchObject({
    status: 'blocked',
    legal: false,
    stateName: 'Utah',
    reason: 'Real-money trading isn’t available where you are.',
    coords: HERE,
  })
  // Only an allowed result is reused, so this call makes the third request even without force.
  await store().resolve()
  expect(mockVerdict).toHaveBeenCalledTimes(3)
})

/**
 * Without a code the property exists but is undefined, so the failure is recognised by its message
 * instead.
 */
const mockFailure = (message: string, code?: number) => async () => {
  throw Object.assign(new Error(message), { code })
}

test.each([
  ['if nobody answers the prompt', { askPermission: () => NEVER }, 'permission_denied', true],
  ['if the player refuses', { askPermission: async () => 'prompt' }, 'permission_denied', true],
  ['if permission is blocked', { askPermission: async () => 'denied' }, 'permission_blocked', true],
  ['if the site has no permission', { position: mockFailure('', 1) }, 'permission_blocked', true],
  [
    'if location is switched off on the phone',
    { position: mockFailure('Location is switched off') },
    'switched_off',
    false,
  ],
  [
    'if the device can’t determine its position',
    { position: mockFailure('Location is unavailable') },
    'position_unavailable',
    false,
  ],
  ['if the device takes too long', { position: () => NEVER }, 'timeout', false],
  ['if the device reports an error', { position: mockFailure('Oops') }, 'service_error', false],
  ['if the service doesn’t respond', { verdict: () => NEVER }, 'service_error', false],
  [
    'if the service can’t decide',
    { verdict: async () => ({ decision: 'unresolved' }) },
    'service_error',
    false,
  ],
])(
  'the location is unavailable %s',
  async (_what, { verdict, ...device }: Fakes, problem, needsPermission) => {
    // The keys left after taking out verdict match those of mockDevice, so each fake replaces the
    // step of the same name.
    for (const [name, fake] of Object.entries(device)) {
      mockDevice[name as keyof typeof mockDevice].mockImplementation(fake)
    }
    if (verdict) mockVerdict.mockImplementation(verdict)
    const check = store().resolve()
    // Long enough for the longest single wait, the 30 seconds for the prompt. The position and the
    // verdict each time out after 10.
    await jest.advanceTimersByTimeAsync(30_000)
    expect(await check).toMatchObject({
      status: 'unavailable',
      legal: false,
      progress: undefined,
      problem,
      needsPermission,
    })
  },
)

test('a permission that is granted after the timeout still counts', async () => {
  // The answer comes at 45 seconds, 15 after the check gave up. It starts a second check, for
  // which the default fake grants permission at once.
  mockDevice.askPermission.mockImplementationOnce(() => pause(45_000))
  const check = store().resolve()
  await jest.advanceTimersByTimeAsync(30_000)
  expect(await check).toMatchObject({ status: 'unavailable' })
  await jest.advanceTimersByTimeAsync(15_000)
  expect(store()).toMatchObject({ status: 'allowed', coords: HERE })
})

type Fakes = { verdict?: () => Promise<unknown> } & Partial<
  Record<keyof typeof mockDevice, () => Promise<unknown>>
>

test.each([
  ['granted', 'allowed'],
  ['prompt', 'unknown'],
  ['denied', 'unavailable'],
])(
  'with the permission "%s", the check without a prompt ends with the status "%s"',
  async (permission, status) => {
    mockDevice.permission.mockResolvedValue(permission)
    expect(await store().resolveIfGranted()).toMatchObject({ status })
    // Only a granted permission leads to the full check, which calls askPermission itself. The
    // other two cases must end before that call.
    expect(mockDevice.askPermission).toHaveBeenCalledTimes(status === 'allowed' ? 1 : 0)
  },
)
