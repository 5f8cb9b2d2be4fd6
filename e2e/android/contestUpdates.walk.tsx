/*
 * Checks that an open contest page, and the list of contests, pick up what happened while another
 * app was in front. Each entry of the table pairs a change made through the service with a pattern
 * that matches only once the page has new data. The shared test body creates a contest for two
 * players, opens it, applies the change, switches away and back, and then repeats the switch after
 * cancelling. The list test uses the same rhythm of change, switch and look for three steps in a
 * row.
 */
import type { TestPlayer } from '../controls'
import { device, see, seeText, switchAppAndBack } from './phone'
import { control, newGame, newPlayer, sendAs } from './service'
import { openAppSignedIn } from './steps'

type Contest = { engagement_key: string }

/**
 * Encoding keeps a key with reserved characters inside one path segment. Both `control` and the
 * app are given this path.
 */
const pathOf = ({ engagement_key }: Contest) => `/contests/${encodeURIComponent(engagement_key)}`

/**
 * Sends a named move to the contest, with any further fields beside it in the same body, such as
 * the reason for voiding.
 */
const move = (contest: Contest, name: string, more: object = {}) =>
  control(pathOf(contest), { move: name, ...more })

type Settings = { event_id?: string; [setting: string]: unknown }

type Kind = {
  settings?: () => Promise<Settings>
  /** Changes the contest from outside the app. */
  changeContest: (contest: Contest, player: TestPlayer, settings: Settings) => Promise<unknown>
  expected: RegExp
}

const KINDS: Record<string, Kind> = {
  squares: {
    // The board needs a game of its own, whose id is returned here so that `changeContest` can
    // later set the score of that same game.
    settings: async () => ({ event_id: (await newGame()).contest_id, status: 'locked' }),
    changeContest: (_contest, _player, { event_id }) =>
      control(`/games/${event_id}`, { status: 'live', away_score: 7, home_score: 10 }),
    expected: /10-7/,
  },
  competition: {
    changeContest: async (contest, player) => {
      const key = encodeURIComponent(contest.engagement_key)
      const { detail } = await sendAs(player, `/competitions/v2/engagements/entry/${key}`)
      const { order_context_hash, event_id } = detail.contracts[0]
      // A pick needs the contest's key and the hash of a contract on offer, which is why the entry
      // is fetched first.
      const pick = { engagement_key: contest.engagement_key, order_context_hash }
      await sendAs(player, '/competitions/v2/engagements/competition/pick', pick)
      // Whichever side the first contract is on must win, or the standings would not show one win.
      // With ':home:' in the hash the home team gets 21 and the away team 0; otherwise it is the
      // reverse.
      const isHome = order_context_hash.includes(':home:')
      await control(`/games/${event_id}`, {
        status: 'final',
        away_score: isHome ? 0 : 21,
        home_score: isHome ? 21 : 0,
        settle: true,
      })
    },
    expected: /Wins \| 1 \|/,
  },
  bracket: {
    settings: async () => ({ status: 'locked' }),
    changeContest: contest => move(contest, 'play_round'),
    expected: /\| W \|/,
  },
  calcutta: { changeContest: contest => move(contest, 'start'), expected: /\| Live \|/ },
  flash: {
    settings: async () => ({ outcomes: ['They go', 'They punt'] }),
    changeContest: contest => move(contest, 'void', { reason: 'Rain' }),
    expected: /Voided — Rain\. Every stake was refunded in full\./,
  },
  poll: {
    // The question starts as a draft and is opened later by its prompt, so the prompt here and the
    // one in the move must stay equal.
    settings: async () => ({ questions: [{ prompt: 'Heads?', status: 'draft', answer: 'Yes' }] }),
    changeContest: contest => move(contest, 'open_question', { prompt: 'Heads?' }),
    expected: /\| Answer \|/,
  },
}

// Lists render only the rows that fit the screen, so a tall screen shows the whole page.
beforeAll(() => {
  device.screen = { width: 412, height: 2_000 }
})

test.each(Object.entries(KINDS))(
  'the page of a %s contest shows what has changed while the app was in the background',
  async (engagement_type, { settings, changeContest, expected }) => {
    const given = (await settings?.()) ?? {}
    // Both players get cash and practice money, because the same body runs for every kind of
    // contest.
    const funds = { cash: 100, practice: 100 }
    const [player, rival] = [await newPlayer(funds), await newPlayer(funds)]
    const contest = await control<Contest>('/contests', {
      engagement_type,
      players: [player.player_id, rival.player_id],
      title: 'Saturday',
      ...given,
    })
    await openAppSignedIn(player, pathOf(contest))
    // The old state has to be on screen before the contest changes; a page that loads afterwards
    // would show the new state without any refresh.
    await see('Saturday')
    await changeContest(contest, player, given)
    await switchAppAndBack({ minutes: 1 })
    await seeText(expected)
    // Cancelling applies to every kind in the table, so each page is also tested with a second
    // change after it has already refreshed once.
    await move(contest, 'cancel')
    await switchAppAndBack({ minutes: 1 })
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
  // Both players send this same body; the buy-in of 0 means that joining costs them nothing.
  const join = { engagement_key: contest.engagement_key, options: {} }
  await openAppSignedIn(player, '/contests')
  await see("You're not in any contests yet")
  await sendAs(player, '/competitions/v2/engagements/join', join)
  await switchAppAndBack({ minutes: 1 })
  await see(/1 of 7 playing$/)
  await sendAs(other, '/competitions/v2/engagements/join', join)
  await switchAppAndBack({ minutes: 1 })
  await see(/2 of 7 playing$/)
  await move(contest, 'lock')
  await switchAppAndBack({ minutes: 1 })
  await see('In Progress')
})
