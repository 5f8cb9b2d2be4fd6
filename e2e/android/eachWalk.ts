import { sockets } from './phone/system/reactNative'
import { ORIGIN } from './service'

process.env.EXPO_PUBLIC_PROXY_ORIGIN = ORIGIN

// The first walk after a change translates the whole app.
jest.setTimeout(300_000)

const timers: NodeJS.Timeout[] = []
globalThis.setTimeout = remembering(globalThis.setTimeout)
globalThis.setInterval = remembering(globalThis.setInterval)

function remembering<Start extends object>(start: Start): Start {
  return new Proxy(start, {
    apply(_start, self, given) {
      const timer = Reflect.apply(start as () => NodeJS.Timeout, self, given)
      timers.push(timer)
      return timer
    },
  })
}

/** The phone is switched off: an app that goes on would keep the run from ending. */
afterAll(() => {
  for (const socket of sockets.values()) socket.terminate()
  for (const timer of timers) clearTimeout(timer)
})
