import { expect, type Page, type Request, type Route } from '@playwright/test'
import { SERVICE } from './sites'

/**
 * Delays the page's next write to `path` until the test calls `release` or `refuse`. Later writes pass at
 * once.
 */
export async function holdWrite(page: Page, path: string) {
  await disableTimeouts(page)
  let end = (_refusal?: string) => {}
  const ended = new Promise<string | undefined>(resolve => {
    end = resolve
  })
  const sent: unknown[] = []
  const answered: unknown[] = []
  await page.route(`**${path}`, async route => {
    const request = route.request()
    if (request.method() === 'GET') return route.fallback()
    sent.push(request.postDataJSON())
    const message = sent.length === 1 ? await ended : undefined
    if (message === undefined) return route.continue()
    const headers = { 'access-control-allow-origin': '*' }
    return route.fulfill({ status: 409, json: { message }, headers })
  })
  page.on('requestfinished', request => {
    if (request.method() !== 'GET' && request.url().endsWith(path))
      answered.push(request.postDataJSON())
  })
  return {
    /** Waits until the page has sent the first write. */
    waitUntilSent: () => expect.poll(() => sent.length).toBeGreaterThan(0),
    /** Polls the bodies of the writes that were answered, in the order of their responses. */
    expectAnswered: () => expect.poll(() => answered),
    release: () => end(),
    refuse: (message: string) => end(message),
  }
}

/**
 * The app cancels a request that has no response after 30 s. On a busy machine, the steps of a test can take
 * longer.
 */
const disableTimeouts = (page: Page) =>
  page.evaluate(() => {
    const { fetch } = window
    window.fetch = (url, init) => fetch(url, { ...init, signal: undefined })
  })

/** Whether a request only reads. Reads by a list of IDs are POST requests. */
export const isRead = (request: Request) =>
  request.method() === 'GET' || request.url().endsWith('/bulk/get')

/**
 * Holds back the page's reads whose URL contains `path`, until the test calls `release`. "late" delays them
 * until then, and "failing" makes them fail as if the service were unreachable.
 */
export async function holdReads(page: Page, path = '', end: 'late' | 'failing' = 'late') {
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  const receive = async (route: Route) => {
    const request = route.request()
    if (!isRead(request) || !request.url().includes(path)) return route.fallback()
    if (end === 'failing') return route.abort()
    await released
    return route.fallback()
  }
  await page.route(`${SERVICE}/**`, receive)
  return {
    release: async () => {
      release()
      await page.unroute(`${SERVICE}/**`, receive)
    },
  }
}
