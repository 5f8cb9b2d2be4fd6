import type { EngagementDetail, EngagementStatus, Id } from '@quorvex/api'
import { toCents } from '@quorvex/exchange/money'
import type { SquaresPush } from '@quorvex/frame/realtime'
import { idOf, ownerOf, textOf } from './board'

export type Contest = EngagementDetail<'squares'>

/** The contest as a push has changed it. */
export function patchContest(contest: Contest, update: SquaresPush, playerId?: Id): Contest {
  const { engagement } = contest
  if (!contest.detail) return contest
  const detail = { ...contest.detail }
  const { status, squares: changed = [], bid_counts = {} } = update

  if (changed.length > 0) {
    const byId = new Map(changed.map(square => [String(square.square_v2_id), square]))
    const squares = (detail.squares ?? []).map(square => {
      const change = byId.get(idOf(square))
      if (!change) return square
      const { owner_player_id, purchase_price } = change
      return { ...square, owner_player_id, purchase_price }
    })
    const viewer = textOf(playerId)
    const pot = toCents(
      squares.reduce((sum, { purchase_price = 0 }) => sum + Number(purchase_price), 0),
    )
    detail.squares = squares
    if (viewer) detail.my_squares = squares.filter(square => ownerOf(square) === viewer)
    detail.squares_sold = squares.filter(ownerOf).length
    detail.pot = pot
    // What the periods pay grows with the pot.
    const { fee_preview: preview } = detail
    if (preview) {
      const fee = toCents(pot * (preview.fee_pct ?? 0))
      detail.fee_preview = { ...preview, pot, fee, payout: toCents(pot - fee) }
    }
  }
  if (Object.keys(bid_counts).length > 0) detail.bid_counts = bid_counts
  if (status) detail.auction_open = status === 'open'

  // While bids are sealed nobody owns a square yet: only the service knows who takes part.
  const owners = changed.length > 0 && new Set(detail.squares?.flatMap(each => ownerOf(each) ?? []))
  return {
    detail,
    engagement: {
      ...engagement,
      status: (status as EngagementStatus | undefined) ?? engagement.status,
      prize_pool: detail.fee_preview?.payout ?? detail.pot ?? engagement.prize_pool,
      participant_count: owners ? owners.size : engagement.participant_count,
    },
  }
}

/** Digits, offers and results come with the contest alone, once the auction is over. */
export function endsAuction({ status = 'open' }: SquaresPush) {
  return status !== 'open'
}

/** Only the service knows when a pot has grown too large to go without a fee. */
export function mayOweFee({ squares = [] }: SquaresPush, contest?: Contest) {
  const { free, fee_pct } = contest?.detail?.fee_preview ?? { free: true }
  return squares.length > 0 && !free && !fee_pct
}

/** The squares that somebody has just taken over from the player. */
export function lostIn({ outbid = [] }: SquaresPush, playerId: Id | undefined): string[] {
  const player = textOf(playerId)
  return outbid
    .filter(({ player_id }) => player !== undefined && String(player_id) === player)
    .map(({ square_v2_id }) => String(square_v2_id))
}
