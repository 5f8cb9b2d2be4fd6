import type { Game } from '../games'
import { device, openApp, screenText, see, waitForResponses } from './phone'
import { control, newPlayer, place, sendAs } from './service'
import { storeSession } from './steps'

/** Requests that no page can do without: the player, and which guides they have seen. */
const SHARED_REQUESTS = 'player/me|guidance/me'

/** Reads: GET requests, and POST requests whose parameters are too long for a URL. */
const READS = 'GET|POST .*/(bulk/get|prices|check|summary|resolve)$'

/** Matches texts that say that something is empty, missing or used up. */
const EMPTY_STATE = /\b(no|none|nothing|not|haven[’']t|isn[’']t|limit|yet|add|0|\$0(\.00)?)\b/i
/** Matches what a page says when one of its requests has failed. */
const PAGE_ERROR = /couldn[’']t|could not|not loaded|something went wrong/i
/** The same, and the notice about connection problems above all pages. */
const ANY_ERROR = new RegExp(`${PAGE_ERROR.source}|having trouble`, 'i')

/** The longest pause before a retry. A page retries a failed read up to twice before it tells the player. */
const MAX_RETRY_DELAY_MS = 3_000

/** For each page, the URL of its main request. The page's other requests are secondary. */
const PAGES = {
  game: 'markets/available',
  portfolio: 'portfolio/me',
  wallet: 'accounts/me',
  contest: 'engagements/entry/',
  group: String.raw`groups/\d+$`,
  opponent: 'h2h/record/',
}

/** Shown when a page crashes, not when one of its requests fails. */
const CRASHED = /This page couldn’t be opened/

let urls: Record<keyof typeof PAGES, string>

// Creates a player who has something to see on each of the pages.
beforeAll(async () => {
  const [player, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  const { player_id } = player
  await control('/payments', { player_id, pin: '2468', methods: ['bank', 'card'] })
  const { contest_id, outcomes } = await control<Game>('/games', { starts_in_minutes: 600 })
  const hashOf = (side: string) =>
    outcomes.find(each => each.market === 'Winner' && each.side === side)?.order_context_hash ?? ''
  const [away, home] = [hashOf('away'), hashOf('home')]
  await place(other, home, { price: 0.6, amount: 6 })
  await place(player, away, { price: 0.4, amount: 6 })
  await place(player, away, { price: 0.2, amount: 6 })

  await sendAs(other, '/social/v2/social/posts', { body: 'Good evening' })
  const groups = '/social/v2/social/groups'
  const { group } = await sendAs(player, groups, { name: 'Regulars' })
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'competition',
    player_id: other.player_id,
    players: [player_id],
    contest_ids: [contest_id],
    title: 'Regulars’ pick’em',
  })
  const picks = '/competitions/v2/engagements/competition'
  const contracts = [home, away].map(key => ({ order_context_hash: key, title: 'To win' }))
  await sendAs(other, `${picks}/contest`, { engagement_key, contracts })
  await sendAs(player, `${picks}/pick`, { engagement_key, order_context_hash: home })
  await sendAs(player, `${groups}/${group.group_id}/engagements`, { engagement_key })
  storeSession(player)
  device.screen = { width: 1100, height: 2_000 }
  urls = {
    game: `/markets/${contest_id}`,
    portfolio: '/portfolio',
    wallet: '/wallet',
    contest: `/contests/${encodeURIComponent(engagement_key)}`,
    group: `/groups/${group.group_id}`,
    opponent: `/h2h/${other.player_id}`,
  }
})

/** Opens a page while the responses to the matching requests break off halfway. */
async function openWithFailures(url: string, failing?: RegExp) {
  device.truncatedResponses = failing
  await openApp(url)
  await waitForResponses()
}

const shownTexts = () => screenText().split(' | ')

describe.each(Object.entries(PAGES))('the %s page', (name, main) => {
  const url = () => urls[name as keyof typeof PAGES]
  let usualTexts: string[]

  const newTexts = () => shownTexts().filter(line => !usualTexts.includes(line))
  const falseClaims = () =>
    newTexts().filter(
      line => CRASHED.test(line) || (EMPTY_STATE.test(line) && !ANY_ERROR.test(line)),
    )

  test('shows no error when all its requests succeed', async () => {
    await openWithFailures(url())
    usualTexts = shownTexts()
    expect(usualTexts).not.toContainEqual(expect.stringMatching(PAGE_ERROR))
  })

  test('shows an error, not an empty state, when its main request fails', async () => {
    await openWithFailures(url(), new RegExp(`^(${READS}).*(${main})`))
    await see(PAGE_ERROR)
    expect(falseClaims()).toEqual([])
  })

  test('doesn’t claim that something is empty when its other requests fail', async () => {
    await openWithFailures(url(), new RegExp(`^(?!.*(${main}|${SHARED_REQUESTS}))(${READS})`))
    await waitForResponses({ againAfterMs: MAX_RETRY_DELAY_MS })
    expect(falseClaims()).toEqual([])
  })
})
