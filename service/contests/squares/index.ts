import { openGame } from '@quorvex/service/exchange'
import { fields, Numeric, validatorFor } from '@quorvex/service/http'
import { Refusal } from '@quorvex/service/world'
import type { ContestKind } from '../core/engagement'
import { close } from './auction'
import { boardOf, boardPot, create, isCutShort, latestEntryTime } from './board'
import { pushBoard } from './notifications'
import { payPeriod, payPlayedPeriods } from './periods'
import { detail, legsOn, record, standings } from './records'
import { routes } from './routes'
import { seed, seedPlayed } from './seeds'

const readScore = validatorFor(fields({ home_score: Numeric, away_score: Numeric }))

/**
 * Players buy squares that stand for the last digits of a game's score. At the end of each period, the
 * square that matches the score wins a prize.
 */
export const squares: ContestKind = {
  type: 'squares',
  create,
  detail,
  standings,
  scoreLabel: ({ status }) => (status === 'open' ? 'Squares' : 'Winnings'),
  // The account's balance would be wrong here: it includes sealed bids, and lacks
  // the prizes that were already paid.
  pot: (_world, engagement) => boardPot(boardOf(engagement)),
  record,
  isCutShort: isCutShort,
  legsOn,
  needsNoJoining: true,
  latestEntryTime,
  onLeave: () => {
    throw new Refusal(409, 'A bid is binding, so nobody can leave a squares board.')
  },
  onLock: close,
  onCancel: (world, engagement) => {
    const board = boardOf(engagement)
    const { squares } = board
    Object.assign(board, { bids: [], offers: [] })
    for (const square of squares) square.holding = undefined
    pushBoard(world, engagement, { squares })
  },
  // The board pays each period by itself while the game is played. `grade` only makes it check the game
  // right away, and leaves no shares to pay.
  grade: (world, engagement) => {
    payPlayedPeriods(world, engagement)
    return undefined
  },
  routes: { competitions: routes },
  exampleFields: (world, { event_id }) => ({
    event_id: event_id ?? openGame(world, {}).contest_id,
  }),
  moves: {
    score: (world, engagement, given) => {
      if (engagement.status !== 'locked') throw new Refusal(409, 'This board isn’t being played.')
      const { home_score: home, away_score: away } = readScore(given)
      payPeriod(world, engagement, { home, away })
    },
  },
  seed,
  seedPlayed,
}
