/*
 * Plays through brackets, trivia, squares and a tournament auction as one player in the app.
 * `newContest` creates a contest in the service and returns functions to move it on and read it,
 * while rivals join and bid through requests. Amounts are chosen so that the cash shown after each
 * step proves a charge, a refund or a payout. Contests are locked or closed before they are
 * scored, and the payout is checked last.
 */
import type { TestPlayer } from '../controls'
import { device, overflowingTexts, see, tap, type } from './phone'
import { control, newPlayer, sendAs } from './service'
import { openAppSignedIn } from './steps'

// Set when the file loads, so it holds for the tests below without a location prompt.
device.location = 'granted'

const ENGAGEMENTS = '/competitions/v2/engagements'

/** Creates a contest, and returns functions that move it on and read it. */
async function newContest(engagement_type: string, settings: object) {
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type,
    ...settings,
  })
  const address = `/contests/${encodeURIComponent(engagement_key)}`
  return {
    engagement_key,
    address,
    // The same address serves as the page in the app and as the path for controlling the contest.
    move: (move: string, more = {}) => control(address, { move, ...more }),
    readAs: async (player: TestPlayer) =>
      (await sendAs(player, `${ENGAGEMENTS}/entry/${engagement_key}`)).detail,
  }
}

type TestContest = Awaited<ReturnType<typeof newContest>>

type Square = {
  square_v2_id: string
  loc_x: number
  loc_y: number
  score_x: number
  score_y: number
  owner_player_id?: string
}

/** Buys or bids for squares as another player. `bids` maps positions such as "3-4" to amounts. */
async function bidAs(player: TestPlayer, board: TestContest, kind: 'buy' | 'bid', bids: object) {
  const { squares }: { squares: Square[] } = await board.readAs(player)
  // Squares are bought by id, but tests name them by position. The id is undefined if the board
  // has no such position.
  const idAt = (position: string) =>
    squares.find(({ loc_x, loc_y }) => `${loc_x}-${loc_y}` === position)?.square_v2_id
  const { engagement_key } = board
  // The two kinds of request differ in the name of their list. `{ '3-4': 5.5 }` becomes one entry
  // with the id of the square at 3 and 4 and an amount of 5.5.
  await sendAs(player, `${ENGAGEMENTS}/squares/${kind}`, {
    engagement_key,
    [kind === 'buy' ? 'player_squares' : 'bids']: Object.entries(bids).map(
      ([position, amount]) => ({
        square_v2_id: idAt(position),
        amount,
      }),
    ),
  })
}

test('a player can join a bracket, save a pick and name the bracket', async () => {
  const { address } = await newContest('bracket', { buy_in: 10 })
  await openAppSignedIn(await newPlayer({ cash: 100 }), address)
  await tap('Join · $10.00')
  await see('0 / 7')
  await tap(/^bracket-\d+001-home$/)
  await see('1 unsaved')
  expect(overflowingTexts()).toEqual([])
  await tap('bracket-save')
  await see('1 / 7')
  await tap('bracket-rename')
  await type('Bracket name', 'Favourites')
  await tap('bracket-rename-save')
  await see('Favourites')
  expect(overflowingTexts()).toEqual([])
})

test('a player can answer trivia questions with a time limit', async () => {
  const player = await newPlayer({ practice: 300 })
  const { address } = await newContest('poll', {
    players: [player.player_id],
    questions: [
      {
        prompt: 'Which team moves the ball first?',
        options: [{ label: 'The one that receives', correct: true }, { label: 'The other' }],
        seconds_allowed: 300,
      },
      { prompt: 'How long is the field?', input_type: 'number', answer: '100' },
    ],
  })
  await openAppSignedIn(player, address)
  await tap(/^Which team moves the ball first\?/)
  // Of the 300 seconds allowed, the clock has to show between 290.0 and 299.9, so the question
  // must appear within about ten seconds of its start.
  await see(/^29\d\.\ds$/)
  expect(overflowingTexts()).toEqual([])
  await tap('The one that receives')
  await see('Answered · staked 1.00 units')

  await tap(/^How long is the field\?/)
  await type('How long is the field?', '90')
  await tap('Submit')
  await see('0 / 2')
  expect(overflowingTexts()).toEqual([])
})

test('a player who is outbid for a square can win it back, and is paid when it wins', async () => {
  const [ann, ben] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const board = await newContest('squares', { square_price: 5 })
  await openAppSignedIn(ann, board.address)
  await tap('square-3-4')
  await tap('squares-review')
  await tap('squares-buy')
  await see(/^Cash, \$95.00/)

  // The page shows the higher bid and the refund without a reload.
  await bidAs(ben, board, 'buy', { '3-4': 5.5 })
  await see('Outbid')
  // The first $5.00 has come back. The next bid of $6.50 is therefore taken from the full $100.00
  // and leaves $93.50.
  await see(/^Cash, \$100.00/)
  await tap('square-3-4')
  await tap('squares-review')
  await tap(/^Bid more for/)
  await tap('Bid $6.50')
  await see(/^Cash, \$93.50/)

  // Gives the pot a second buyer. It then holds 6.50 + 5.00 = 11.50, and winning all of it lifts
  // the cash from 93.50 to 105.00.
  await bidAs(ben, board, 'buy', { '8-8': 5 })
  await board.move('lock')
  await see('0 of 4 periods scored.')
  const { squares }: { squares: Square[] } = await board.readAs(ann)
  // The owner's id is turned into a string because the comparison is strict and the ids may differ
  // in type.
  const own = squares.find(({ owner_player_id }) => String(owner_player_id) === ann.player_id)
  // The scores are taken from the player's own square, so that it wins in each of the four
  // periods.
  const score = { home_score: own?.score_x, away_score: own?.score_y }
  for (const _period of [1, 2, 3, 4]) await board.move('score', score)
  await see('4 of 4 periods scored.')
  await see(/^Cash, \$105.00/)
})

test('a player who is outbid in a tournament auction can bid again, and is paid when the side wins', async () => {
  const [ann, ben] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const auction = await newContest('calcutta', { entry_fee: 5, player_id: ann.player_id })
  const { engagement_key } = auction
  // The rival needs a place in the auction, with $50 set aside, before he can bid.
  await sendAs(ben, `${ENGAGEMENTS}/join`, { engagement_key, options: { escrow_amount: 50 } })
  type Item = { calcutta_auction_item_id: string }
  const { items }: { items: Item[] } = await auction.readAs(ben)
  const [first = '', second = ''] = items.map(item => item.calcutta_auction_item_id)
  const bidAsBen = (calcutta_auction_item_id: string, amount: number) =>
    sendAs(ben, `${ENGAGEMENTS}/calcutta/bid`, { calcutta_auction_item_id, amount })

  await openAppSignedIn(ann, auction.address)
  await tap('Join · $55.00')
  // Joining takes the $5.00 fee and $50.00 for bidding, which leaves $45.00.
  await see(/^Cash, \$45.00/)
  await see('Leave')
  await tap('Manage')
  await tap('Start auction')
  await tap('Play')
  await tap(`calcutta-item-${first}`)
  await type('bid-amount', '30')
  await tap('confirm-bid')
  await see(/Your bid \$30.00/)

  // The page shows the higher bid without a reload, and the refund can pay for the next bid.
  await bidAsBen(first, 40)
  await see(/High bid \$40.00/)
  await tap(`calcutta-item-${first}`)
  await see('Minimum $1.00 · increments of $1.00')
  // Only $50.00 is set aside for bids. A bid of 45 fits only if the 30 from the first one has been
  // released.
  await type('bid-amount', '45')
  await tap('confirm-bid')
  await see(/Your bid \$45.00/)
  // Needs the same release on the other side, as the rival's 40 and 50 together exceed his $50.
  await bidAsBen(second, 50)

  await tap('Manage')
  await tap('Close auction')
  await tap('Play')
  await see('Sold')
  for (const _round of [1, 2, 3]) await auction.move('play_round')
  // Pays out the pot, which is made up of the winning bids of 45 and 50 and two entry fees of 5.
  // Cash of 45.00, the unused 5.00 and the pot of 105.00 make 155.00, and the expected 149.75
  // leaves 5.25 for the fee, or 5% of the pot.
  await auction.move('settle')
  await see('Final')
  // The player gets back the $5.00 that they didn't bid, and wins the whole pot of $105.00, less the fee.
  await see(/^Cash, \$149.75/)
})
