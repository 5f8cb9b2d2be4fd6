import { configure } from '@testing-library/react-native'
import { clearTimers } from './phone/system/clock'
import { sockets } from './phone/system/reactNative'
import { ORIGIN } from './service'

process.env.EXPO_PUBLIC_PROXY_ORIGIN = ORIGIN

// After a code change, the first test also waits until the whole app is transpiled.
jest.setTimeout(600_000)

// Long, because tests are slow on a busy machine.
configure({ asyncUtilTimeout: 60_000 })

// Retry once, like the browser tests. `npm test` lists the tests that only passed on the second attempt.
jest.retryTimes(1)

// The app also re-renders between the test's actions. Without this, React would
// warn about each of those updates.
beforeAll(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false })
})

afterAll(() => {
  for (const socket of sockets.values()) socket.terminate()
  clearTimers()
})
