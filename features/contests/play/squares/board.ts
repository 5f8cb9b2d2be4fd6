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
import { toCents } from '@quorvex/exchange/money'

export type Team = { name: string; abbr: string; image?: string }

/** A board as its viewer sees it. Ids are texts. */
export type Board = {
  key: string
  id: string
  marketType: MarketType
  viewer?: string
  isOrganiser: boolean
  canPlay: boolean
  squares: Square[]
  byId: Map<string, Square>
  /** The lowest bid. */
  price: number
  pot: number
  /** What the periods share. */
  paidOut: number
  hasDigits: boolean
  /** Neither paid out nor called off. */
  isPlayed: boolean
  isOpen: boolean
  isSealed: boolean
  isTrading: boolean
  own: Square[]
  /** Squares that the viewer is bidding on: until that is answered they take no changes. */
  underWay: Set<string>
  /** The viewer's sealed bids, by square. */
  bids: Map<string, { id: Id; amount: number }>
  offers: Map<string, SquaresOffer[]>
  results: Map<number, SquaresResult>
  won: Set<string>
  /** The period that is being played, or has just ended. */
  live?: SquaresPeriodScore
  home: Team
  away: Team
}

type Viewing = Pick<Board, 'canPlay' | 'underWay'> & { playerId?: Id }

export function readBoard(
  { engagement, detail }: EngagementDetail<'squares'>,
  { canPlay, playerId, underWay }: Viewing,
): Board {
  const { admin_id, market_type = 'FOR_MONEY', my_entry } = engagement
  const { squares = [], my_bids = [], offers = [], results = [], period_scores = [] } = detail
  const viewer = textOf(playerId ?? my_entry?.player_id)
  const hasDigits = detail.digits_assigned === true
  const isPlayed = isStillPlayed(engagement)
  const isTrading = detail.secondary_market === true && hasDigits && isPlayed
  const pot = detail.pot ?? engagement.prize_pool ?? 0
  return {
    key: engagement.engagement_key,
    id: engagementIdOf(engagement),
    marketType: market_type,
    viewer,
    isOrganiser: viewer !== undefined && textOf(admin_id) === viewer,
    canPlay,
    squares,
    byId: new Map(squares.map(square => [idOf(square), square])),
    price: detail.square_price ?? engagement.entry_cost ?? 0,
    pot,
    paidOut: detail.fee_preview?.payout ?? pot,
    hasDigits,
    isPlayed,
    isOpen: detail.auction_open === true,
    isSealed: detail.auction_type === 'silent',
    isTrading,
    own: viewer === undefined ? [] : squares.filter(square => ownerOf(square) === viewer),
    underWay,
    bids: new Map(
      my_bids.map(bid => [
        String(bid.square_v2_id),
        { id: bid.squares_bid_v2_id, amount: bid.amount },
      ]),
    ),
    // What is left over when a board ends can't be taken or taken back any more.
    offers: new Map(groupBy(isTrading ? offers : [], each => String(each.square_v2_id))),
    results: new Map(results.map(result => [result.period, result])),
    won: new Set(results.flatMap(({ square_v2_id }) => textOf(square_v2_id) ?? [])),
    live: period_scores.find(each => each.live),
    home: teamOf(detail.event?.home, 'Home'),
    away: teamOf(detail.event?.away, 'Away'),
  }
}

export function textOf(id: Id | null | undefined): string | undefined {
  return id === null || id === undefined || id === '' ? undefined : String(id)
}

export function idOf({ square_v2_id }: Square): string {
  return String(square_v2_id)
}

export function ownerOf({ owner_player_id }: Square): string | undefined {
  return textOf(owner_player_id)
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
 * "Dockyard 3, Harbour 7": the square's digits. Until they are drawn it has none, only a place, which
 * mustn't be taken for them: "Row 8, column 4".
 */
export function titleOf({ home, away, hasDigits }: Board, square: Square): string {
  const { score_x = '?', score_y = '?', loc_x, loc_y } = square
  return hasDigits || loc_x === undefined || loc_y === undefined
    ? `${home.name} ${score_x}, ${away.name} ${score_y}`
    : `Row ${loc_y + 1}, column ${loc_x + 1}`
}

/** "3/7". */
export function digitsOf({ score_x, score_y }: Partial<Square>): string {
  return `${score_x ?? '?'}/${score_y ?? '?'}`
}

/** An amount in little room: "$5", "$2.50". */
export function shortMoney(amount: number, marketType: MarketType): string {
  return money(amount, marketType).replace(/\.00$/, '')
}

/** Something may still be won: it has neither been settled nor called off. */
export function isStillPlayed({ status }: EngagementRecord): boolean {
  return status === 'open' || status === 'locked'
}

/** What a period has paid. Until it has, what it would. */
export function payoutOf(board: Board, rule: SquaresPayoutRule): number {
  const { results, isPlayed, paidOut } = board
  const result = results.get(rule.period)
  if (result || !isPlayed) return result?.payout ?? 0
  return shareOf(paidOut, rule)
}

export function shareOf(paidOut: number, { payout_pct }: SquaresPayoutRule): number {
  return toCents((paidOut * payout_pct) / 100)
}

export function periodLabel({ label, period }: { label?: string; period: number }): string {
  return label || `Period ${period}`
}
