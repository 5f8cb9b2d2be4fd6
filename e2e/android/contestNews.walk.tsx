/*
 * Changes contests from outside while the app is in the background, and checks that the screen has
 * caught up after the return. One table gives each kind of contest its settings, its change and
 * the text that proves the change arrived, and a single test body runs over that table. The
 * changes go through the service and not through taps, so a page that kept its earlier data would
 * still show the old text. A second test follows the list of contests through joining, a new
 * entrant and locking.
 */
import type { TestPlayer } from '../controls'
import { device, lookAway, read, see } from './phone'
import { control, newGame, newPlayer, sendAs } from './service'
import { comeBackAs } from './steps'

type Contest = { engagement_key: string }

/**
 * The key becomes one path segment, so it is encoded. The same path addresses the contest in the
 * control service and its page in the app.
 */
const pathOf = ({ engagement_key }: Contest) => `/contests/${encodeURIComponent(engagement_key)}`

const move = (contest: Contest, name: string, more: object = {}) =>
  control(pathOf(contest), { move: name, ...more })

/**
 * Only `event_id` is named, because the squares entry reads it back later; other settings just
 * pass through to the contest's creation.
 */
type Settings = { event_id?: string; [setting: string]: unknown }

type Kind = {
  settings?: () => Promise<Settings>
  /** Changes the contest from outside the app. */
  happens: (contest: Contest, player: TestPlayer, settings: Settings) => Promise<unknown>
  shows: RegExp
}

const KINDS: Record<string, Kind> = {
  squares: {
    settings: async () => ({ event_id: (await newGame()).contest_id, status: 'locked' }),
    happens: (_contest, _player, { event_id }) =>
      control(`/games/${event_id}`, { status: 'live', away_score: 7, home_score: 10 }),
    shows: /10-7/,
  },
  competition: {
    happens: async (contest, player) => {
      const key = encodeURIComponent(contest.engagement_key)
      // The entry is read as the player to learn which contracts the contest offers. The first one
      // is enough for a pick.
      const { detail } = await sendAs(player, `/competitions/v2/engagements/entry/${key}`)
      const { order_context_hash, event_id } = detail.contracts[0]
      const pick = { engagement_key: contest.engagement_key, order_context_hash }
      await sendAs(player, '/competitions/v2/engagements/competition/pick', pick)
      // The final score follows the pick so that it wins on either side: a home pick ends 0 to 21,
      // an away pick 21 to 0. Both give the one win that `shows` looks for.
      const isHome = order_context_hash.includes(':home:')
      await control(`/games/${event_id}`, {
        status: 'final',
        away_score: isHome ? 0 : 21,
        home_score: isHome ? 21 : 0,
        settle: true,
      })
    },
    shows: /Wins \| 1 \|/,
  },
  bracket: {
    settings: async () => ({ status: 'locked' }),
    happens: contest => move(contest, 'play_round'),
    shows: /\| W \|/,
  },
  calcutta: { happens: contest => move(contest, 'start'), shows: /\| Live \|/ },
  flash: {
    settings: async () => ({ outcomes: ['They go', 'They punt'] }),
    happens: contest => move(contest, 'void', { reason: 'Rain' }),
    shows: /Voided — Rain\. Every stake was refunded in full\./,
  },
  poll: {
    settings: async () => ({ questions: [{ prompt: 'Heads?', status: 'draft', answer: 'Yes' }] }),
    happens: contest => move(contest, 'open_question', { prompt: 'Heads?' }),
    shows: /\| Answer \|/,
  },
}

// Lists render only the rows that fit the screen, so a tall screen shows the whole page.
beforeAll(() => {
  device.screen = { width: 412, height: 2_000 }
})

test.each(Object.entries(KINDS))(
  'the page of a %s contest shows what has changed while the app was in the background',
  async (engagement_type, { settings, happens, shows }) => {
    // Kept for two uses: the contest is created with it, and `happens` gets it, so squares changes
    // the very game its board belongs to. Kinds without settings use an empty object.
    const given = (await settings?.()) ?? {}
    const funds = { cash: 100, practice: 100 }
    const [player, rival] = [await newPlayer(funds), await newPlayer(funds)]
    const contest = await control<Contest>('/contests', {
      engagement_type,
      players: [player.player_id, rival.player_id],
      title: 'Saturday',
      ...given,
    })
    await comeBackAs(player, pathOf(contest))
    // Wait for the page before the change. Otherwise its first load could already contain the
    // news, and the return would prove nothing.
    await see('Saturday')
    await happens(contest, player, given)
    await lookAway({ minutes: 1 })
    await read(shows)
    await move(contest, 'cancel')
    await lookAway({ minutes: 1 })
    await see('Cancelled')
  },
)

test('after a return to the app, the list of contests shows newly joined contests, new entrants and closed entries', async () => {
  const [player, other] = [await newPlayer(), await newPlayer({ cash: 100 })]
  const contest = await control<Contest>('/contests', {
    engagement_type: 'competition',
    buy_in: 0,
    max_players: 7,
  })
  const join = { engagement_key: contest.engagement_key, options: {} }
  await comeBackAs(player, '/contests')
  // The empty list must be on screen before the first join, so that the contest can only appear
  // through the return.
  await see("You're not in any contests yet")
  await sendAs(player, '/competitions/v2/engagements/join', join)
  await lookAway({ minutes: 1 })
  await see(/1 of 7 playing$/)
  await sendAs(other, '/competitions/v2/engagements/join', join)
  await lookAway({ minutes: 1 })
  await see(/2 of 7 playing$/)
  await move(contest, 'lock')
  await lookAway({ minutes: 1 })
  await see('In Progress')
})
