import { expect, type Page, type Request, type Route } from '@playwright/test'
import { SERVICE } from './sites'

/** Keeps the page's next write there waiting: as long as the player has other things to do. */
export async function hold(page: Page, path: string) {
  let end = (_refusal?: string) => {}
  const ended = new Promise<string | undefined>(resolve => {
    end = resolve
  })
  const sent: unknown[] = []
  const answered: unknown[] = []
  await page.route(`**${path}`, async route => {
    const call = route.request()
    if (call.method() === 'GET') return route.fallback()
    sent.push(call.postDataJSON())
    const message = sent.length === 1 ? await ended : undefined
    if (message === undefined) return route.continue()
    const headers = { 'access-control-allow-origin': '*' }
    return route.fulfill({ status: 409, json: { message }, headers })
  })
  page.on('requestfinished', call => {
    if (call.method() !== 'GET' && call.url().endsWith(path)) answered.push(call.postDataJSON())
  })
  return {
    /** Once the service has been asked for the first one. */
    isSent: () => expect.poll(() => sent.length).toBeGreaterThan(0),
    /** In the order in which the answers came. */
    answered: () => expect.poll(() => answered),
    letGo: () => end(),
    refuse: (words: string) => end(words),
  }
}

/** What is asked for by a list of ids is a POST, too. */
export const isRead = (call: Request) => call.method() === 'GET' || call.url().endsWith('/bulk/get')

/**
 * From now on nothing comes that the page reads from the service there: each read waits until it is let go, or fails
 * until then, as it does where nobody answers.
 */
export async function holdReads(page: Page, path = '', end: 'late' | 'failing' = 'late') {
  let letGo = () => {}
  const isLetGo = new Promise<void>(resolve => {
    letGo = resolve
  })
  const receive = async (route: Route) => {
    const call = route.request()
    if (!isRead(call) || !call.url().includes(path)) return route.fallback()
    if (end === 'failing') return route.abort()
    await isLetGo
    return route.fallback()
  }
  await page.route(`${SERVICE}/**`, receive)
  return {
    letGo: async () => {
      letGo()
      await page.unroute(`${SERVICE}/**`, receive)
    },
  }
}
