import { type BrowserContext, expect, test } from '@playwright/test'
import { newGame } from './games'
import {
  appIsHere,
  control,
  keepSession,
  newPlayer,
  SERVICE,
  sendAs,
  type TestPlayer,
} from './service'

/** Questions too long for an address. */
const ASKING_POSTS = /\/(bulk\/get|prices|check|summary|resolve)$/

/** What each page is about. Whatever else it reads stands beside that. */
const PAGES = {
  game: /markets\/available$/,
  portfolio: /portfolio\/me$/,
  wallet: /accounts\/me$/,
  contest: /engagements\/entry\//,
  group: /groups\/\d+$/,
  opponent: /h2h\/record\//,
}

/** Longer than a page ever waits before it tries a failed read again. */
const LONGEST_PAUSE_MS = 5_000

const MOST_LOOKS = 8

/** Without these there is no page: who plays, and what has been seen. */
const EVERYWHERE = /(player\/me|guidance\/me)$/

/** What says that there is none of something, or nothing left. */
const NONE = /\b(no|none|nothing|not|haven[’']t|isn[’']t|limit|yet|add|0|\$0(\.00)?)\b/i
/** What says so of the reading itself. */
const UNREAD = /couldn[’']t|could not|not loaded|having trouble|something went wrong/i

type Look = { lines: string[]; reads: string[]; failures: string[] }

/** Opens the page until it asks for nothing more. Of each answer that is halved, only a shell arrives. */
async function lookAt(
  context: BrowserContext,
  address: string,
  main: RegExp,
  isHalved?: (read: string) => boolean,
): Promise<Look> {
  const page = await context.newPage()
  const reads = new Set<string>()
  const failures: string[] = []
  let underWay = 0
  let halves = 0
  page.on('pageerror', error => failures.push(error.message))
  page.on('request', () => underWay++)
  page.on('requestfinished', () => underWay--)
  page.on('requestfailed', () => underWay--)
  await page.route(`${SERVICE}/**`, route => {
    const request = route.request()
    const { pathname } = new URL(request.url())
    const isRead = request.method() === 'GET' || ASKING_POSTS.test(pathname)
    if (!isRead || pathname.startsWith('/images')) return route.continue()
    reads.add(pathname)
    if (!isHalved?.(pathname)) return route.continue()
    return route.fulfill({ json: halves++ % 2 === 0 ? {} : null })
  })
  await page.clock.install()
  await page.goto(address)
  await appIsHere(page)
  const read = async () => {
    await page.clock.fastForward(LONGEST_PAUSE_MS)
    await expect.poll(() => underWay).toBeLessThanOrEqual(0)
    const text = await page.locator('body').innerText()
    return text.split('\n').filter(line => line.trim())
  }
  const hasMain = async () => (await read()) && [...reads].some(each => main.test(each))
  await expect.poll(hasMain).toBe(true)
  if (isHalved) await expect.poll(read).toContainEqual(expect.stringMatching(UNREAD))
  // What else there is to say comes soon after. A read that fails for ever is tried again for ever.
  let lines = await read()
  for (let known = 0, looks = 0; known !== lines.length && looks < MOST_LOOKS; looks++) {
    known = lines.length
    await read()
    lines = await read()
  }
  await page.close()
  return { lines, reads: [...reads], failures }
}

/** A player who has some of everything, and the pages that show it. */
async function richPlayer() {
  const [player, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  await control('/payments', {
    player_id: player.player_id,
    pin: '2468',
    methods: ['bank', 'card'],
  })
  const { contest_id, outcomes } = await newGame({ starts_in_minutes: 600 })
  const [away = '', home = ''] = ['away', 'home'].map(
    side =>
      outcomes.find(each => each.market === 'Winner' && each.side === side)?.order_context_hash,
  )
  const buy = ({ player_id }: TestPlayer, order_context_hash: string, price: number) =>
    control<{ order_context: { order_ids: string[] } }>('/orders', {
      player_id,
      order_context_hash,
      price,
      amount: 6,
    })
  await buy(other, home, 0.6)
  await buy(player, away, 0.4)
  await buy(player, away, 0.2)

  await sendAs(player, 'PUT', `/social/v2/social/graph/follow/${other.player_id}`)
  await sendAs(other, 'PUT', `/social/v2/social/graph/follow/${player.player_id}`)
  await sendAs(other, 'POST', '/social/v2/social/posts', { body: 'Good evening' })
  const groups = '/social/v2/social/groups'
  const { group } = await sendAs(player, 'POST', groups, { name: 'Regulars' })
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'competition',
    player_id: other.player_id,
    players: [player.player_id],
    contest_ids: [contest_id],
    title: 'Regulars’ pick’em',
  })
  const picks = '/competitions/v2/engagements/competition'
  const contracts = [home, away].map(key => ({ order_context_hash: key, title: 'To win' }))
  await sendAs(other, 'POST', `${picks}/contest`, { engagement_key, contracts })
  await sendAs(player, 'POST', `${picks}/pick`, { engagement_key, order_context_hash: home })
  await sendAs(player, 'POST', `${groups}/${group.group_id}/engagements`, { engagement_key })
  await control('/notifications', {
    player_id: player.player_id,
    title: 'Filled',
    category: 'trading.fills',
  })
  const addresses: Record<keyof typeof PAGES, string> = {
    game: `/markets/${contest_id}`,
    portfolio: '/portfolio',
    wallet: '/wallet',
    contest: `/contests/${encodeURIComponent(engagement_key)}`,
    group: `/groups/${group.group_id}`,
    opponent: `/h2h/${other.player_id}`,
  }
  return { player, addresses }
}

test.use({
  // All of a page is drawn, and real money may be spent there.
  viewport: { width: 1100, height: 2_000 },
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

for (const [name, main] of Object.entries(PAGES)) {
  test(`failed reads are told as such, never as none: ${name}`, async ({ page }) => {
    const { player, addresses } = await richPlayer()
    await keepSession(page, player)
    const context = page.context()
    const address = addresses[name as keyof typeof PAGES]
    const whole = await lookAt(context, address, main)
    for (const isHalved of [
      (read: string) => main.test(read),
      (read: string) => !main.test(read) && !EVERYWHERE.test(read),
    ]) {
      const { lines, failures } = await lookAt(context, address, main, isHalved)
      // Nothing clears here, and the wallet may say so: depending on what is read first, it has a line for it.
      const clearing = lines.indexOf('Clearing') + 1
      const news = lines.filter(
        (line, place) => !whole.lines.includes(line) && (clearing === 0 || place !== clearing),
      )
      expect({
        lies: news.filter(line => NONE.test(line) && !UNREAD.test(line)),
        failures,
      }).toEqual({ lies: [], failures: [] })
    }
  })
}
