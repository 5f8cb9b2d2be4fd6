/** Replaces `fetch`, so that a write between the app and its service can be refused, lost or delayed. */
import { act } from '@testing-library/react-native'

export const MISHAPS = [
  'a refusal',
  'a refusal with status 500',
  'an unavailable service',
  'a gateway timeout',
  'a lost request',
  'a lost response',
  'a delay of 5 s',
  'a delay of 40 s',
  'a truncated response',
  'an empty response',
] as const
export type Mishap = (typeof MISHAPS)[number]

const LATE_MS: Partial<Record<Mishap, number>> = {
  'a delay of 5 s': 5_000,
  'a delay of 40 s': 40_000,
}

const { fetch: call, setImmediate: breathe } = globalThis

const line = { mishap: undefined as Mishap | undefined, underWay: 0, late: 0 }

/** Applies this fault to the next write. */
export function meet(mishap: Mishap) {
  line.mishap = mishap
}

const told = (status: number, body: object) =>
  new Response(JSON.stringify(body), { status, headers: { 'content-type': 'application/json' } })

/** Sends a request to the service, and completes it even if the app aborts it. */
async function pass(...[url, init]: Parameters<typeof fetch>) {
  line.underWay += 1
  try {
    const answer = await call(url, { ...init, signal: undefined })
    return new Response(await answer.text(), { status: answer.status, headers: answer.headers })
  } finally {
    line.underWay -= 1
  }
}

globalThis.fetch = async (url, init) => {
  const isApps = !String(url).includes('/control/')
  const isWrite = isApps && init?.method !== undefined && init.method !== 'GET'
  const mishap = isWrite ? line.mishap : undefined
  if (mishap) line.mishap = undefined
  switch (mishap) {
    case undefined:
      return pass(url, init)
    case 'a refusal':
      return told(409, { message: 'Too late.' })
    case 'a refusal with status 500':
      return told(500, { message: 'Too late.' })
    case 'an unavailable service':
      return told(503, { message: 'Come back later.' })
    case 'a gateway timeout':
      await pass(url, init)
      return new Response('', { status: 504 })
    case 'a lost request':
      throw new TypeError('Network request failed')
    case 'a lost response':
      await pass(url, init)
      throw new TypeError('Network request failed')
    case 'a delay of 5 s':
    case 'a delay of 40 s':
      line.late += 1
      return new Promise((resolve, reject) => {
        init?.signal?.addEventListener('abort', () => reject(new Error('Aborted')))
        setTimeout(() => {
          line.late -= 1
          pass(url, init).then(resolve, reject)
        }, LATE_MS[mishap])
      })
    case 'a truncated response': {
      const answer = await (await pass(url, init)).text()
      return new Response(answer.slice(0, answer.length / 2))
    }
    case 'an empty response':
      await pass(url, init)
      return told(200, {})
  }
}

/** Waits until the app has sent a write that is delayed on its way to the service. */
export const hasLeft = () => untilSo(() => line.late > 0)

/** Waits until no request is in flight, not even a delayed one. */
export const lineIsFree = () => untilSo(() => line.underWay === 0 && line.late === 0)

/**
 * Advances the fake clock until the condition is met. It first waits for requests in flight, so that the
 * clock doesn't run ahead of the service.
 */
export async function untilSo(isSo: () => boolean, longestMs = 300_000) {
  const latest = Date.now() + longestMs
  while (!isSo()) {
    if (Date.now() > latest) throw new Error('It never came to be')
    await act(async () => {
      do await new Promise(resolve => breathe(() => breathe(resolve)))
      while (line.underWay > 0)
      await jest.advanceTimersByTimeAsync(1_000)
    })
  }
}
