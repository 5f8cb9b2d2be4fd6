/**
 * Checks that `push.onTap` passes on each tapped notification once, even across restarts of the
 * app. Each start loads a fresh `push` module over the same mocked storage, so ids opened earlier
 * can only come from there. Taps arrive both as the last response and as emitted events.
 */
type Tap = { notification: { request: { identifier: string; content: { data: object } } } }

const tapOn = (identifier: string): Tap => ({
  notification: { request: { identifier, content: { data: { identifier } } } },
})

/** The tap that once started the app. Android reports it again whenever it recreates the app's screen. */
let mockLastResponse: Tap | undefined
let mockEmitTap = (_tap: Tap) => {}
jest.mock('expo', () => ({ isRunningInExpoGo: () => false }))
jest.mock('expo-notifications', () => ({
  getLastNotificationResponse: () => mockLastResponse,
  clearLastNotificationResponse: () => undefined,
  addNotificationResponseReceivedListener: (hear: typeof mockEmitTap) => {
    mockEmitTap = hear
    return { remove: () => undefined }
  },
}))

const mockStored = new Map<string, string>()
jest.mock('./storage', () => ({
  storage: {
    get: async (key: string) => mockStored.get(key) ?? null,
    set: async (key: string, text: string) => void mockStored.set(key, text),
  },
}))

/** Reloads the module, as if the system had closed the app. */
async function startApp() {
  const openedIds: unknown[] = []
  jest.resetModules()
  const { push } = require('./push') as typeof import('./push')
  push.onTap(({ identifier }) => openedIds.push(identifier))
  // `onTap` subscribes only after its promises have settled. Without this wait, `mockEmitTap`
  // would not reach the new listener yet.
  await new Promise(setImmediate)
  return openedIds
}

test('a tapped notification opens only once, even if Android reports the tap again after closing the app', async () => {
  mockLastResponse = tapOn('a')
  const openedIds = await startApp()
  mockEmitTap(tapOn('a'))
  mockEmitTap(tapOn('b'))
  expect(openedIds).toEqual(['a', 'b'])

  // The last response is still the tap on 'a', but its id is in `mockStored`, so only 'c' gets
  // through.
  const openedLater = await startApp()
  mockEmitTap(tapOn('c'))
  expect(openedLater).toEqual(['c'])
})
