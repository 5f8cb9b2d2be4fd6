import type { Game } from '../games'
import { device, hearAll, openApp, see, words } from './phone'
import { control, newPlayer, place, sendAs } from './service'
import { keepSession } from './steps'

/** Without these there is no page: who plays, and what has been seen. */
const EVERYWHERE = 'player/me|guidance/me'

/** Questions too long for an address. */
const ASKING = 'GET|POST .*/(bulk/get|prices|check|summary|resolve)$'

/** What says that there is none of something, or nothing left. */
const NONE = /\b(no|none|nothing|not|haven[’']t|isn[’']t|limit|yet|add|0|\$0(\.00)?)\b/i
/** What a page says of the reading itself. */
const UNREAD_HERE = /couldn[’']t|could not|not loaded|something went wrong/i
/** The same, or the notice above all pages. */
const UNREAD = new RegExp(`${UNREAD_HERE.source}|having trouble`, 'i')

/** A page tries a failed read again, up to twice. Only then it tells the player. */
const LONGEST_PAUSE_MS = 3_000

/** What each page is about. Whatever else it reads stands beside that. */
const PAGES = {
  game: 'markets/available',
  portfolio: 'portfolio/me',
  wallet: 'accounts/me',
  contest: 'engagements/entry/',
  group: String.raw`groups/\d+$`,
  opponent: 'h2h/record/',
}

/** The page itself, not what it reads. */
const FAILED = /This page couldn’t be opened/

let addresses: Record<keyof typeof PAGES, string>

/** A player who has some of everything. */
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
  keepSession(player)
  device.screen = { width: 1100, height: 2_000 }
  addresses = {
    game: `/markets/${contest_id}`,
    portfolio: '/portfolio',
    wallet: '/wallet',
    contest: `/contests/${encodeURIComponent(engagement_key)}`,
    group: `/groups/${group.group_id}`,
    opponent: `/h2h/${other.player_id}`,
  }
})

/** Of each answer that fails, only half arrives. */
async function lookAt(address: string, failing?: RegExp) {
  device.breaksOff = failing
  await openApp(address)
  await hearAll()
}

const lines = () => words().split(' | ')

describe.each(Object.entries(PAGES))('the page of one %s', (name, main) => {
  const address = () => addresses[name as keyof typeof PAGES]
  let whole: string[]

  const news = () => lines().filter(line => !whole.includes(line))
  const lies = () =>
    news().filter(line => FAILED.test(line) || (NONE.test(line) && !UNREAD.test(line)))

  test('shows what it is about', async () => {
    await lookAt(address())
    whole = lines()
    expect(whole).not.toContainEqual(expect.stringMatching(UNREAD_HERE))
  })

  test('says so when that can’t be read, and not that there is none', async () => {
    await lookAt(address(), new RegExp(`^(${ASKING}).*(${main})`))
    await see(UNREAD_HERE)
    expect(lies()).toEqual([])
  })

  test('takes nothing else for none that can’t be read', async () => {
    await lookAt(address(), new RegExp(`^(?!.*(${main}|${EVERYWHERE}))(${ASKING})`))
    await hearAll({ againAfterMs: LONGEST_PAUSE_MS })
    expect(lies()).toEqual([])
  })
})
