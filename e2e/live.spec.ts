/*
 * Opens contest pages in a browser, changes the contests through the service, and expects the
 * pages to show it without a reload. A table holds, for each engagement type, extra settings, a
 * change and the text that must appear, and a loop makes a test of each entry. Such a test waits
 * until the page has joined the contest before it makes the change, then cancels the contest while
 * the connection is cut and expects the page to catch up once it is mended. The last test follows
 * a card in the list of contests in the same manner.
 */
import { expect, type Page, test } from '@playwright/test'
import { holdConnection } from './connection'
import { newGame } from './games'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

/**
 * The key is enough: paths, moves and the search through the frames are all derived from it.
 */
type Contest = { engagement_key: string }

/**
 * Serves both as the address of the page and as the path for `control`. Encoding keeps a key with
 * a colon or slash within one segment.
 */
const pathOf = ({ engagement_key }: Contest) => `/contests/${encodeURIComponent(engagement_key)}`

type Kind = {
  /**
   * A function, so that a game is created when the test runs and not while the table is built. Its
   * result is spread last over the common fields and wins over them.
   */
  settings?: () => Promise<object>
  /** What happens elsewhere while the page stays open. */
  happens: (contest: Contest, player: TestPlayer) => Promise<unknown>
  shows: (page: Page) => Promise<void>
}

/**
 * Takes the move first and the contest later, so that the result fits `happens`. `move('void', {
 * reason: 'Rain' })` sends `{ move: 'void', reason: 'Rain' }` to the path of the contest.
 */
const move =
  (name: string, more: object = {}) =>
  (contest: Contest) =>
    control(pathOf(contest), { move: name, ...more })

/**
 * The same words may stand in several places, and an expectation on more than one element would
 * fail, hence the first.
 */
const text = (words: string) => (page: Page) =>
  expect(page.getByText(words, { exact: true }).first()).toBeVisible({ timeout: 10_000 })

/** A figure of the header, by its label. */
const figure = (label: string, value: string) => (page: Page) =>
  expect(page.getByText(label, { exact: true }).locator('..').first()).toContainText(value, {
    timeout: 10_000,
  })

/** Sooner than a page asks by itself. */
const KINDS: Record<string, Kind> = {
  squares: {
    settings: async () => ({ event_id: (await newGame()).contest_id, status: 'locked' }),
    happens: async (contest, player) => {
      // `happens` is given only the key of the contest, so the game to score is read back from the
      // player's entry.
      const { engagement } = await sendAs(player, 'GET', entryOf(contest))
      const score = { status: 'live', away_score: 7, home_score: 10 }
      await control(`/games/${engagement.event_id}`, score)
    },
    shows: text('10-7'),
  },
  competition: {
    happens: async (contest, player) => {
      const { detail } = await sendAs(player, 'GET', entryOf(contest))
      const { order_context_hash, event_id } = detail.contracts[0]
      const pick = { engagement_key: contest.engagement_key, order_context_hash }
      await sendAs(player, 'POST', '/competitions/v2/engagements/competition/pick', pick)
      // The score follows the picked side, so the pick wins whichever contract comes first: a home
      // pick ends 0 to 21, another one 21 to 0. The pick has to be sent before the final score
      // settles it.
      const isHome = order_context_hash.includes(':home:')
      await control(`/games/${event_id}`, {
        status: 'final',
        away_score: isHome ? 0 : 21,
        home_score: isHome ? 21 : 0,
        settle: true,
      })
    },
    shows: figure('Wins', '1'),
  },
  bracket: {
    settings: async () => ({ status: 'locked' }),
    happens: move('play_round'),
    shows: text('W'),
  },
  calcutta: { happens: move('start'), shows: text('Live') },
  flash: {
    settings: async () => ({ outcomes: ['They go', 'They punt'] }),
    happens: move('void', { reason: 'Rain' }),
    shows: text('Voided — Rain. Every stake was refunded in full.'),
  },
  poll: {
    // The prompt is also what `open_question` names below, so both have to stay the same.
    settings: async () => ({ questions: [{ prompt: 'Heads?', status: 'draft', answer: 'Yes' }] }),
    happens: move('open_question', { prompt: 'Heads?' }),
    shows: text('Answer'),
  },
}

/**
 * Declared after the table that uses it, which works because `happens` runs only once the module
 * has loaded.
 */
const entryOf = ({ engagement_key }: Contest) =>
  `/competitions/v2/engagements/entry/${encodeURIComponent(engagement_key)}`

type Frames = { frame: { type: string; engagement_key?: string } }[]

/** The service tells an open page of the contest only from then on. */
async function isFollowed({ engagement_key }: Contest): Promise<boolean> {
  const frames = await control<Frames>('/frames')
  return frames.some(
    ({ frame }) => frame.type === 'JOIN_BOARD' && frame.engagement_key === engagement_key,
  )
}

for (const [engagement_type, { settings, happens, shows }] of Object.entries(KINDS)) {
  // The type is part of the title because Playwright rejects two tests with the same title in a
  // file.
  test(`an open page of a ${engagement_type} contest follows what happens, also while the line was down`, async ({
    page,
  }) => {
    const connection = await holdConnection(page)
    const funds = { cash: 100, practice: 100 }
    const [player, rival] = await Promise.all([newPlayer(funds), newPlayer(funds)])
    const contest = await control<Contest>('/contests', {
      engagement_type,
      players: [player.player_id, rival.player_id],
      title: 'Saturday',
      ...(await settings?.()),
    })
    await openAs(page, player, pathOf(contest))
    await expect(page.getByRole('heading', { name: 'Saturday' })).toBeVisible()
    // A change made before the page has joined could be missed, and the test would then depend on
    // timing.
    await expect.poll(() => isFollowed(contest)).toBe(true)
    await happens(contest, player)
    await shows(page)

    connection.cut()
    // Falls between cut and mend, so the page has to learn of it after the connection is back.
    await move('cancel')(contest)
    connection.mend()
    await expect(page.getByText('Cancelled', { exact: true })).toBeVisible()
  })
}

test('a list of contests shows what is joined elsewhere, who else has, and when entries close', async ({
  page,
}) => {
  const [player, other] = [await newPlayer(), await newPlayer({ cash: 100 })]
  // Created without players, so the list starts out empty and the count on the card begins with
  // this player's own join.
  const contest = await control<Contest>('/contests', {
    engagement_type: 'competition',
    buy_in: 0,
    max_players: 7,
  })
  const { engagement_key } = contest
  const join = { engagement_key, options: {} }
  await openAs(page, player, '/contests')
  await expect(page.getByText("You're not in any contests yet")).toBeVisible()
  // Sent to the service directly instead of pressed on the page, so the open list has to find out
  // by itself.
  await sendAs(player, 'POST', '/competitions/v2/engagements/join', join)
  const card = page.getByTestId(`engagement-card-${engagement_key}`)
  await expect(card).toContainText('1 of 7 playing')
  await sendAs(other, 'POST', '/competitions/v2/engagements/join', join)
  await expect(card).toContainText('2 of 7 playing', { timeout: 10_000 })
  await move('lock')(contest)
  await expect(card).toContainText('In Progress', { timeout: 10_000 })
})
