import type {
  EngagementDetail,
  EngagementRecord,
  Id,
  MarketType,
  Square,
  SquaresOffer,
  SquaresPayoutRule,
  SquaresPeriodScore,
  SquaresResult,
  SquaresTeam,
} from '@quorvex/api'
import { engagementIdOf, money } from '@quorvex/exchange/engagements'
import { groupBy } from '@quorvex/exchange/holdings'
import { roundToCents } from '@quorvex/exchange/money'

export type Team = { name: string; abbr: string; image?: string }

/** A squares board from the viewer's perspective. The ids of squares and players are strings. */
export type Board = {
  key: string
  id: string
  marketType: MarketType
  viewer?: string
  isOrganiser: boolean
  canPlay: boolean
  squares: Square[]
  byId: Map<string, Square>
  /** The minimum bid. */
  minBid: number
  pot: number
  /** The amount that all periods together pay out. */
  totalPayout: number
  hasDigits: boolean
  /** Neither settled nor cancelled. */
  isActive: boolean
  isOpen: boolean
  isSealed: boolean
  isTrading: boolean
  ownSquares: Square[]
  /** Squares with a pending bid of the viewer. They can't be changed until the service has responded. */
  underWay: Set<string>
  /** The viewer's sealed bids, keyed by the square's id. */
  bids: Map<string, { id: Id; amount: number }>
  offers: Map<string, SquaresOffer[]>
  results: Map<number, SquaresResult>
  winningSquares: Set<string>
  /** The period that is being played, or has just ended. */
  live?: SquaresPeriodScore
  home: Team
  away: Team
}

type ViewerOptions = Pick<Board, 'canPlay' | 'underWay'> & { playerId?: Id }

export function buildBoard(
  { engagement, detail }: EngagementDetail<'squares'>,
  { canPlay, playerId, underWay }: ViewerOptions,
): Board {
  const { admin_id, market_type = 'FOR_MONEY', my_entry } = engagement
  const { squares = [], my_bids = [], offers = [], results = [], period_scores = [] } = detail
  const viewer = idToString(playerId ?? my_entry?.player_id)
  const hasDigits = detail.digits_assigned === true
  const isActive = isActiveContest(engagement)
  const isTrading = detail.secondary_market === true && hasDigits && isActive
  const pot = detail.pot ?? engagement.prize_pool ?? 0
  return {
    key: engagement.engagement_key,
    id: engagementIdOf(engagement),
    marketType: market_type,
    viewer,
    isOrganiser: viewer !== undefined && idToString(admin_id) === viewer,
    canPlay,
    squares,
    byId: new Map(squares.map(square => [idOf(square), square])),
    minBid: detail.square_price ?? engagement.entry_cost ?? 0,
    pot,
    totalPayout: detail.fee_preview?.payout ?? pot,
    hasDigits,
    isActive,
    isOpen: detail.auction_open === true,
    isSealed: detail.auction_type === 'silent',
    isTrading,
    ownSquares: viewer === undefined ? [] : squares.filter(square => ownerOf(square) === viewer),
    underWay,
    bids: new Map(
      my_bids.map(bid => [
        String(bid.square_v2_id),
        { id: bid.squares_bid_v2_id, amount: bid.amount },
      ]),
    ),
    // Offers left over when the contest ends can't be accepted or cancelled any more.
    offers: new Map(groupBy(isTrading ? offers : [], each => String(each.square_v2_id))),
    results: new Map(results.map(result => [result.period, result])),
    winningSquares: new Set(results.flatMap(({ square_v2_id }) => idToString(square_v2_id) ?? [])),
    live: period_scores.find(each => each.live),
    home: teamOf(detail.event?.home, 'Home'),
    away: teamOf(detail.event?.away, 'Away'),
  }
}

export function idToString(id: Id | null | undefined): string | undefined {
  return id === null || id === undefined || id === '' ? undefined : String(id)
}

export function idOf({ square_v2_id }: Square): string {
  return String(square_v2_id)
}

export function ownerOf({ owner_player_id }: Square): string | undefined {
  return idToString(owner_player_id)
}

function teamOf(team: SquaresTeam | undefined, side: string): Team {
  const { market_name, name, abbr, image } = team ?? {}
  return {
    name: market_name || name || side,
    abbr: abbr || (market_name || side).slice(0, 4).toUpperCase(),
    image: image?.url,
  }
}

/**
 * Names a square by its digits: "Dockyard 3, Harbour 7". Before the digits are drawn, it is named by its
 * position, worded so that nobody mistakes the numbers for digits: "Row 8, column 4".
 */
export function titleOf({ home, away, hasDigits }: Board, square: Square): string {
  const { score_x = '?', score_y = '?', loc_x, loc_y } = square
  return hasDigits || loc_x === undefined || loc_y === undefined
    ? `${home.name} ${score_x}, ${away.name} ${score_y}`
    : `Row ${loc_y + 1}, column ${loc_x + 1}`
}

/** Formats a square's digits: "3/7". */
export function formatDigits({ score_x, score_y }: Partial<Square>): string {
  return `${score_x ?? '?'}/${score_y ?? '?'}`
}

/** Formats an amount for narrow cells: "$5", "$2.50". */
export function formatShortMoney(amount: number, marketType: MarketType): string {
  return money(amount, marketType).replace(/\.00$/, '')
}

/** Whether something can still be won, because the contest is neither settled nor cancelled. */
export function isActiveContest({ status }: EngagementRecord): boolean {
  return status === 'open' || status === 'locked'
}

/** Returns what a period has paid or, if it isn't over, what it would pay. */
export function payoutOf(board: Board, rule: SquaresPayoutRule): number {
  const { results, isActive, totalPayout } = board
  const result = results.get(rule.period)
  if (result || !isActive) return result?.payout ?? 0
  return shareOf(totalPayout, rule)
}

export function shareOf(totalPayout: number, { payout_pct }: SquaresPayoutRule): number {
  return roundToCents((totalPayout * payout_pct) / 100)
}

export function periodLabel({ label, period }: { label?: string; period: number }): string {
  return label || `Period ${period}`
}
