/** Replaces `fetch`, so that a write between the app and its service can be refused, lost or delayed. */
import { act } from '@testing-library/react-native'

export const FAULTS = [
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
export type Fault = (typeof FAULTS)[number]

const DELAY_MS: Partial<Record<Fault, number>> = {
  'a delay of 5 s': 5_000,
  'a delay of 40 s': 40_000,
}

const { fetch: realFetch, setImmediate: realSetImmediate } = globalThis

const network = { fault: undefined as Fault | undefined, pending: 0, delayed: 0 }

/** Applies this fault to the next write. */
export function setFault(fault: Fault) {
  network.fault = fault
}

const jsonResponse = (status: number, body: object) =>
  new Response(JSON.stringify(body), { status, headers: { 'content-type': 'application/json' } })

/** Sends a request to the service, and completes it even if the app aborts it. */
async function forward(...[url, init]: Parameters<typeof fetch>) {
  network.pending += 1
  try {
    const response = await realFetch(url, { ...init, signal: undefined })
    return new Response(await response.text(), {
      status: response.status,
      headers: response.headers,
    })
  } finally {
    network.pending -= 1
  }
}

globalThis.fetch = async (url, init) => {
  const isFromApp = !String(url).includes('/control/')
  const isWrite = isFromApp && init?.method !== undefined && init.method !== 'GET'
  const fault = isWrite ? network.fault : undefined
  if (fault) network.fault = undefined
  switch (fault) {
    case undefined:
      return forward(url, init)
    case 'a refusal':
      return jsonResponse(409, { message: 'Too late.' })
    case 'a refusal with status 500':
      return jsonResponse(500, { message: 'Too late.' })
    case 'an unavailable service':
      return jsonResponse(503, { message: 'Come back later.' })
    case 'a gateway timeout':
      await forward(url, init)
      return new Response('', { status: 504 })
    case 'a lost request':
      throw new TypeError('Network request failed')
    case 'a lost response':
      await forward(url, init)
      throw new TypeError('Network request failed')
    case 'a delay of 5 s':
    case 'a delay of 40 s':
      network.delayed += 1
      return new Promise((resolve, reject) => {
        init?.signal?.addEventListener('abort', () => reject(new Error('Aborted')))
        setTimeout(() => {
          network.delayed -= 1
          forward(url, init).then(resolve, reject)
        }, DELAY_MS[fault])
      })
    case 'a truncated response': {
      const response = await (await forward(url, init)).text()
      return new Response(response.slice(0, response.length / 2))
    }
    case 'an empty response':
      await forward(url, init)
      return jsonResponse(200, {})
  }
}

/** Waits until the app has sent a write that is delayed on its way to the service. */
export const waitForDelayedWrite = () => advanceUntil(() => network.delayed > 0)

/** Waits until no request is in flight, not even a delayed one. */
export const waitForIdle = () => advanceUntil(() => network.pending === 0 && network.delayed === 0)

/**
 * Advances the fake clock until the condition is met. It first waits for requests in flight, so that the
 * clock doesn't run ahead of the service.
 */
export async function advanceUntil(isDone: () => boolean, timeoutMs = 300_000) {
  const latest = Date.now() + timeoutMs
  while (!isDone()) {
    if (Date.now() > latest) throw new Error('It never came to be')
    await act(async () => {
      do await new Promise(resolve => realSetImmediate(() => realSetImmediate(resolve)))
      while (network.pending > 0)
      await jest.advanceTimersByTimeAsync(1_000)
    })
  }
}
