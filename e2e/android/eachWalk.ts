import { configure } from '@testing-library/react-native'
import { switchOff } from './phone/system/clock'
import { sockets } from './phone/system/reactNative'
import { ORIGIN } from './service'

process.env.EXPO_PUBLIC_PROXY_ORIGIN = ORIGIN

// The first walk after a change translates the whole app.
jest.setTimeout(600_000)

/** A busy machine is slow, not broken. */
configure({ asyncUtilTimeout: 60_000 })

// As in browsers. What passes only then is named.
jest.retryTimes(1)

// On a phone the app lives on between two touches: what changes then is no mistake of the walk's to be warned of.
beforeAll(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false })
})

afterAll(() => {
  for (const socket of sockets.values()) socket.terminate()
  switchOff()
})
