/*
 * Creates contests by tapping through the steps of the form: format, games, details and a last
 * look before creation. The tests cover going back without losing input, two further formats, and
 * a choice that must not leak from one format into another. That last check reads the requests the
 * service has recorded, because the screen doesn't show what was sent.
 */
import { formatDate } from '@quorvex/ui'
import { goBack, overflowingTexts, see, tap, type } from './phone'
import { control, newPlayer } from './service'
import { openAppSignedIn } from './steps'

/**
 * A day that always has games to pick from. Late in the evening, today has none left, and other tests
 * may have started tomorrow's early.
 */
const IN_TWO_DAYS = formatDate(Date.now() + 48 * 60 * 60_000, 'date')

/**
 * Lists just the fields that the search and the check below use.
 */
type RecordedRequest = { path: string; player_id?: string; body: object }

test('a player can create a pick’em, and the system’s back button keeps what they entered', async () => {
  await openAppSignedIn(await newPlayer({ cash: 100 }), '/contests')
  await tap('create-engagement')
  await tap(/^Pick'em/)
  await tap(IN_TWO_DAYS)
  // The count must start with 1 to 9, which skips games that have 0 markets.
  await tap(/ at .*\. [1-9]\d* markets/)
  await tap('Add all')
  expect(overflowingTexts()).toEqual([])

  await tap('Continue')
  await type('Name', 'Walkers’ pool')
  await type('Description', 'For friends')
  expect(overflowingTexts()).toEqual([])
  await goBack()
  await see('Picks per player')

  // Going back led to the picks, so the first tap returns to the name and description and the
  // second moves on. Nothing is typed again, so the name seen next is the one entered before.
  await tap('Continue')
  await tap('Continue')
  await see('Walkers’ pool')
  expect(overflowingTexts()).toEqual([])
  await tap('Create & open')
  await see('Manage')
  await see('Walkers’ pool')
})

test.each([
  ['a wager contest', /^Wager/, / at .*\. [1-9]\d* markets/, ['Add all']],
  ['a board of squares', /^Auction Squares/, /^create-event-/, []],
])('a player can create %s', async (_what, format, game, more) => {
  await openAppSignedIn(await newPlayer(), '/contests/create')
  await tap(format)
  await tap(IN_TWO_DAYS)
  // The order matters: a game first, then whatever the format needs, then on to the details.
  // Squares have nothing to add between the game and 'Continue'.
  for (const control of [game, ...more, 'Continue']) await tap(control)
  await type('Name', 'Ours')
  await type('Description', 'For friends')
  await tap('Continue')
  await tap('Create & open')
  await see('Manage')
  await see('Open')
})

test('a league selected for another format is not sent when the player creates a board of squares', async () => {
  const organiser = await newPlayer()
  await openAppSignedIn(organiser, '/contests/create')
  await tap(/^Wager/)
  // This selection is what could leak: the test then returns to the first step and switches the
  // format.
  await tap('Pro Basketball')
  await tap(/^Step 1, Format/)
  await tap(/^Auction Squares/)
  await tap(IN_TWO_DAYS)
  for (const next of [/^create-event-/, 'Continue']) await tap(next)
  await type('Name', 'Ours')
  await type('Description', 'For friends')
  await tap('Continue')
  await tap('Create & open')
  await see('Manage')
  const calls = await control<RecordedRequest[]>('/requests')
  const created = calls.find(
    ({ path, player_id }) => path.endsWith('/create') && player_id === organiser.player_id,
  )
  // If no request was found, the body is undefined, and `toHaveProperty` fails on that even after
  // `not`. A missing request therefore can't pass as a correct one.
  expect(created?.body).not.toHaveProperty('league_id')
})
