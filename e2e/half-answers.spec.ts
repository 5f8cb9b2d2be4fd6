import { type BrowserContext, expect, test } from '@playwright/test'
import { newGame } from './games'
import { appIsHere, control, newPlayer, openAs, SERVICE, sendAs, type TestPlayer } from './service'

/** Questions too long for an address. */
const ASKING_POSTS = /\/(bulk\/get|prices|check|summary|resolve)$/

/** It shows nothing but words: what it reads, every page reads. */
const PLAINEST = '/account/guide'

/** Without the board: other tests play on it. */
const PAGES = [
  'game',
  'market',
  'parlays',
  'portfolio',
  'history',
  'order',
  'wallet',
  'deposit',
  'contests',
  'contest',
  'account',
  'preferences',
  'privacy',
  'inbox',
  'activity',
  'groups',
  'group',
  'challenges',
  'opponent',
  'profile',
  'network',
  'invite',
] as const

/** So long a page tries again before it says that it can't read something, if nothing interrupts it. */
const USUAL_TRY_S = 5
const LONGEST_TRY_S = 40

/** What says that there is none of something, or nothing left. */
const NONE = /\b(no|none|nothing|not|haven[’']t|isn[’']t|limit|yet|add|0|\$0(\.00)?)\b/i
/** What says so of the reading itself. */
const UNREAD = /couldn[’']t|could not|not loaded|having trouble|something went wrong/i

type Look = { lines: string[]; reads: string[]; failures: string[] }

/** Opens the page until it asks for nothing more. Of each answer to `halved`, only a shell arrives. */
async function lookAt(
  context: BrowserContext,
  address: string,
  halved?: string,
  isComplete = (_lines: string[]) => true,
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
    if (isRead && !pathname.startsWith('/images')) reads.add(pathname)
    if (!isRead || pathname !== halved) return route.continue()
    return route.fulfill({ json: halves++ % 2 === 0 ? {} : null })
  })
  // A read that fails is tried again after a while: the page's clock is led there.
  await page.clock.install()
  await page.goto(address)
  await appIsHere(page)
  let lines: string[] = []
  for (let second = 0; second < LONGEST_TRY_S; second++) {
    await expect.poll(() => underWay).toBeLessThanOrEqual(0)
    await page.clock.runFor(1_000)
    const text = await page.locator('body').innerText()
    lines = text.split('\n').filter(line => line.trim())
    if (second >= USUAL_TRY_S && isComplete(lines)) break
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
  const { order_context } = await buy(player, away, 0.4)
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
  const [, , marketId] = away.split(':')
  const addresses: Record<(typeof PAGES)[number], string> = {
    parlays: '/markets/parlays',
    history: '/portfolio/history',
    network: `/network/${player.player_id}`,
    invite: `/join/${group.invite_code}`,
    game: `/markets/${contest_id}`,
    market: `/markets/market/${marketId}?contest_id=${contest_id}`,
    portfolio: '/portfolio',
    order: `/portfolio/order/${order_context.order_ids[0]}`,
    wallet: '/wallet',
    deposit: '/quick-deposit',
    contests: '/contests',
    contest: `/contests/${encodeURIComponent(engagement_key)}`,
    account: '/account',
    preferences: '/account/notifications',
    privacy: '/account/privacy',
    inbox: '/notifications',
    activity: '/activity',
    groups: '/groups',
    group: `/groups/${group.group_id}`,
    challenges: '/h2h',
    opponent: `/h2h/${other.player_id}`,
    profile: `/player/${other.player_id}`,
  }
  return { player, addresses }
}

test.use({
  // All of a page is drawn, and real money may be spent there.
  viewport: { width: 1100, height: 2_000 },
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

for (const name of PAGES) {
  test(`half an answer is told as a failed read, never as none: ${name}`, async ({ page }) => {
    test.slow()
    const { player, addresses } = await richPlayer()
    await openAs(page, player, PLAINEST)
    const context = page.context()
    const address = addresses[name]
    const plain = await lookAt(context, PLAINEST)
    const whole = await lookAt(context, address)
    expect(whole.lines.length).toBeGreaterThan(3)
    // What every page reads is halved on one of them.
    const reads = whole.reads.filter(read => name === 'account' || !plain.reads.includes(read))
    const isComplete = (lines: string[]) =>
      lines.length > whole.lines.length / 2 || lines.some(line => UNREAD.test(line))
    for (const read of reads) {
      const { lines, failures } = await lookAt(context, address, read, isComplete)
      // Nothing clears here, and the wallet may say so: depending on what is read first, it has a line for it.
      const clearing = lines.indexOf('Clearing') + 1
      const news = lines.filter(
        (line, place) => !whole.lines.includes(line) && (clearing === 0 || place !== clearing),
      )
      const lies = news.filter(line => NONE.test(line) && !UNREAD.test(line))
      expect({ read, lies, failures, isComplete: isComplete(lines) }).toEqual({
        read,
        lies: [],
        failures: [],
        isComplete: true,
      })
    }
  })
}
