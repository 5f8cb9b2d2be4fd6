/*
 * Turns the state of a squares board into the plain records that callers read: a short summary,
 * the full detail for one viewer, the standings, and the leg that a game has in the contest. The
 * board from `boardOf` is the common source, and offers, bid counts and period scores are worked
 * out from it on request. In the detail, owners and winners pass through one masking function, so
 * that a viewer gets aliases where needed. Amounts are kept in cents and divided by 100 on the way
 * out.
 */
import { teamRecord } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import type { Engagement, Standing } from '../core/engagement'
import { feePreview } from '../core/money'
import { visibleId } from '../core/privacy'
import { ownBids } from './auction'
import { type Board, boardOf, boardPot, heldBy, type Square } from './board'
import { bidCounts, offersOf } from './notifications'
import { labelOf, periodScores, type Score, squareAt } from './periods'

export function record(_world: World, engagement: Engagement) {
  const board = boardOf(engagement)
  // Bidders in a sealed auction count as participants, although they hold no squares until it closes.
  const bidders = board.bids.map(({ player_id }) => player_id)
  // The pot adds up held squares only, so pending sealed bids don't show in it. The set counts a
  // player with three squares and two bids once.
  return {
    pot: boardPot(board) / 100,
    participant_count: new Set([...holders(board), ...bidders]).size,
  }
}

export function detail(world: World, engagement: Engagement, viewer?: string) {
  const board = boardOf(engagement)
  const { contest, digits, payoutCount, isSealed } = board
  // Unheld squares and periods without a winner have no player id. They stay undefined and never
  // reach `visibleId`.
  const visibleOwner = (player_id?: string) =>
    player_id === undefined ? undefined : visibleId(world, engagement, player_id, viewer)
  const squares = board.squares.map(square => squareRecord(board, square, visibleOwner))
  // Competitors are listed with the away team first, the same order in which `scoreAfter` unpacks
  // the score. Swapping the names here would show the teams the wrong way round.
  const [away, home] = contest.competitors.map(sideRecord)
  // Collects square ids, because the owner in a finished square record may be an alias and can't
  // be compared with the viewer's id.
  const own = viewer === undefined ? [] : heldBy(board, viewer).map(({ square_id }) => square_id)
  const lost = viewer === undefined ? [] : [...(board.outbidSquares.get(viewer) ?? [])]
  const bids = viewer === undefined ? [] : ownBids(board, viewer)
  // `squares_sold` counts squares and not players, so somebody with three squares adds three.
  // `period_scores` lists periods that have begun, while `results` lists only those already paid.
  // With four payouts, each rule shows 25 percent.
  return {
    squares,
    my_squares: squares.filter(({ square_v2_id }) => own.includes(square_v2_id)),
    my_bids: bids.map(({ bid_id, square, cents }) => ({
      squares_bid_v2_id: bid_id,
      square_v2_id: square.square_id,
      amount: cents / 100,
    })),
    my_holdings: lost.map(({ square_id }) => ({ square_v2_id: square_id, ended_reason: 'outbid' })),
    bid_counts: isSealed ? bidCounts(board) : {},
    offers: offersOf(world, engagement, viewer),
    payout_rules: Array.from({ length: payoutCount }, (_, index) => ({
      squares_payout_rule_id: `${engagement.engagement_id}-${index + 1}`,
      period: index + 1,
      label: labelOf(board, index + 1),
      payout_pct: 100 / payoutCount,
    })),
    period_scores: periodScores(board).map(({ period, score, isOver, isLatest }) => ({
      period,
      ...scoreRecord(board, score),
      owner_player_id: visibleOwner(ownerIn(board, period, score)),
      status: isOver ? undefined : 'active',
      live: isLatest,
    })),
    results: board.results.map(({ result_id, period, winner, cents, ...score }) => ({
      squares_result_v2_id: result_id,
      period,
      label: labelOf(board, period),
      ...scoreRecord(board, score),
      winner_player_id: visibleOwner(winner),
      payout: cents / 100,
    })),
    event: { home, away },
    square_price: board.minBid / 100,
    pot: boardPot(board) / 100,
    squares_sold: holders(board).length,
    digits_assigned: digits !== undefined,
    auction_open: engagement.status === 'open',
    auction_type: isSealed ? 'silent' : 'live',
    auction_closes_at:
      engagement.closes_at === undefined ? undefined : world.clock.iso(engagement.closes_at),
    secondary_market: board.allowsResale,
    payout_frequency: payoutCount,
    fee_preview: feePreview(world, engagement),
  }
}

/**
 * Returns who wins a period. If it was already paid, that is the player who held the square then,
 * even if it has been resold since.
 */
function ownerIn(board: Board, period: number, score: Score): string | undefined {
  const result = board.results[period - 1]
  // Tests the result and not its winner: a paid period that nobody won must stay without an owner,
  // even if somebody holds the matching square now.
  return result ? result.winner : squareAt(board, score)?.holding?.player_id
}

/**
 * After a resale, `purchase_price` is still the auction price, and `last_trade_price` has the
 * latest resale. The scores stay undefined until the digits are drawn.
 */
function squareRecord(
  { digits }: Board,
  { square_id, x, y, holding, lastTrade }: Square,
  visibleOwner: (player_id?: string) => string | undefined,
) {
  return {
    square_v2_id: square_id,
    owner_player_id: visibleOwner(holding?.player_id),
    purchase_price: holding && holding.cents / 100,
    last_trade_price: lastTrade === undefined ? undefined : lastTrade / 100,
    loc_x: x,
    loc_y: y,
    score_x: digits?.home[x],
    score_y: digits?.away[y],
  }
}

/**
 * Here `score_x` and `score_y` are last digits, not positions on the board. A score of 27 to 14
 * gives 7 and 4, and `squareAt` then looks up the column and row that carry them.
 */
function scoreRecord(board: Board, { home, away }: Score) {
  return {
    home_score: home,
    away_score: away,
    score_x: home % 10,
    score_y: away % 10,
    square_v2_id: squareAt(board, { home, away })?.square_id,
  }
}

function sideRecord(team: Parameters<typeof teamRecord>[0]) {
  const { name, market_name, abbr, image, primary_color } = teamRecord(team)
  return { name, market_name, abbr, image, primary_color }
}

/**
 * Gives one id for each held square, so ids repeat. Callers that need distinct players must remove
 * the duplicates.
 */
function holders({ squares }: Board): string[] {
  return squares.flatMap(({ holding }) => (holding ? [holding.player_id] : []))
}

/**
 * Returns everybody who holds a square or has won with one. Their score is the number of squares while the
 * auction is open, and what they have won after that.
 */
export function standings(_world: World, engagement: Engagement): Standing[] {
  const board = boardOf(engagement)
  const isOpen = engagement.status === 'open'
  const winners = board.results.flatMap(({ winner }) => winner ?? [])
  // Winners are added because they may have resold all their squares since. Players without an
  // entry are left out.
  return [...new Set([...holders(board), ...winners])].flatMap(player_id => {
    const entry = engagement.entries.get(player_id)
    if (!entry) return []
    const { entry_id } = entry
    const won = (engagement.winnings.get(entry_id) ?? 0) / 100
    return [{ entry_id, player_id, score: isOpen ? heldBy(board, player_id).length : won }]
  })
}

/**
 * The whole board depends on a single game, so there is one leg for that game and none for others.
 */
export function legsOn(engagement: Engagement, contest_id: string) {
  return boardOf(engagement).contest.contest_id === contest_id
    ? [{ title: 'A square for the last digits of the score' }]
    : []
}
