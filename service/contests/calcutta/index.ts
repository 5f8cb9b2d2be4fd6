/*
 * Joins the auction, payout and record functions into one contest kind. Joining and leaving move
 * escrow, and locking makes sure that the auction is closed before the tournament decides the
 * shares.
 */
import type { ContestKind } from '../core/engagement'
import { tournamentMoves } from '../tournament/moves'
import { newTournament } from '../tournament/newTournament'
import { startTimeOf } from '../tournament/tree'
import { auctionOf, close, create, escrowOf, releaseEscrow, start, takeEscrow } from './auction'
import { grade, pot, standings } from './payouts'
import { detail } from './records'
import { routes } from './routes'
import { seed } from './seeds'

/** Players buy the sides of a tournament in an auction, and win more of the pot the further their sides get. */
export const calcutta: ContestKind = {
  type: 'calcutta',
  create,
  detail,
  standings,
  scoreLabel: () => 'Winnings',
  pot,
  entryDetail: (_world, engagement, { player_id }) => ({
    escrow_balance: escrowOf(auctionOf(engagement), player_id) / 100,
  }),
  legsOn: (engagement, contest_id) =>
    auctionOf(engagement).tree.tournament.contest_id === contest_id
      ? [{ title: 'An auction of everybody who plays' }]
      : [],
  latestEntryTime: (world, engagement) => startTimeOf(world, auctionOf(engagement)),
  onJoin: takeEscrow,
  onLeave: releaseEscrow,
  // The pot is the account's balance minus escrow, so amounts left here would still be subtracted
  // from it.
  onCancel: (_world, engagement) => auctionOf(engagement).escrow.clear(),
  // Closing locks the contest as well. It marks the auction closed before that, so this check
  // stops the two from calling each other endlessly.
  onLock: (world, engagement) => {
    if (auctionOf(engagement).state !== 'closed') close(world, engagement)
  },
  grade,
  routes: { competitions: routes },
  // A new tournament is created only when no template is given.
  exampleFields: (world, { calcutta_template_id = newTournament(world) }) => ({
    calcutta_template_id,
  }),
  moves: {
    start: (_world, engagement) => start(engagement, auctionOf(engagement)),
    close,
    ...tournamentMoves(auctionOf),
  },
  seed,
}
