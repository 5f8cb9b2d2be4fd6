import type { Kind } from '../core/engagement'
import { newTournament } from '../tournament/example'
import { tournamentMoves } from '../tournament/moves'
import { startOf } from '../tournament/tree'
import { auctionOf, close, create, escrowOf, payIn, payOutEscrow, start } from './auction'
import { grade, pot, standings } from './payouts'
import { detail } from './records'
import { routes } from './routes'
import { seed } from './seeds'

/** Players buy the sides of a tournament in an auction, and win more of the pot the further their sides get. */
export const calcutta: Kind = {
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
  lastCall: (world, engagement) => startOf(world, auctionOf(engagement)),
  onJoin: payIn,
  onLeave: payOutEscrow,
  onCancel: (_world, engagement) => auctionOf(engagement).escrow.clear(),
  onLock: (world, engagement) => {
    if (auctionOf(engagement).state !== 'closed') close(world, engagement)
  },
  grade,
  routes: { competitions: routes },
  example: (world, { calcutta_template_id = newTournament(world) }) => ({ calcutta_template_id }),
  moves: {
    start: (_world, engagement) => start(engagement, auctionOf(engagement)),
    close,
    ...tournamentMoves(auctionOf),
  },
  seed,
}
