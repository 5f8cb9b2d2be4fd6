type Tap = { notification: { request: { identifier: string; content: { data: object } } } }

const tapOn = (identifier: string): Tap => ({
  notification: { request: { identifier, content: { data: { identifier } } } },
})

/** The tap that once started the app. Android reports it again whenever it recreates the app's screen. */
let mockFirst: Tap | undefined
let mockTell = (_tap: Tap) => {}
jest.mock('expo', () => ({ isRunningInExpoGo: () => false }))
jest.mock('expo-notifications', () => ({
  getLastNotificationResponse: () => mockFirst,
  clearLastNotificationResponse: () => undefined,
  addNotificationResponseReceivedListener: (hear: typeof mockTell) => {
    mockTell = hear
    return { remove: () => undefined }
  },
}))

const mockTexts = new Map<string, string>()
jest.mock('./storage', () => ({
  storage: {
    get: async (key: string) => mockTexts.get(key) ?? null,
    set: async (key: string, text: string) => void mockTexts.set(key, text),
  },
}))

/** Loads the module anew, as if the system had closed the app. */
async function startApp() {
  const opened: unknown[] = []
  jest.resetModules()
  const { push } = require('./push') as typeof import('./push')
  push.onTap(({ identifier }) => opened.push(identifier))
  await new Promise(setImmediate)
  return opened
}

test('a tapped notification opens only once, even if Android reports the tap again after closing the app', async () => {
  mockFirst = tapOn('a')
  const opened = await startApp()
  mockTell(tapOn('a'))
  mockTell(tapOn('b'))
  expect(opened).toEqual(['a', 'b'])

  const later = await startApp()
  mockTell(tapOn('c'))
  expect(later).toEqual(['c'])
})
