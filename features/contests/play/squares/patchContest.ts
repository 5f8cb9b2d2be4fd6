import type { EngagementDetail, EngagementStatus, Id } from '@quorvex/api'
import { roundToCents } from '@quorvex/exchange/money'
import type { SquaresPush } from '@quorvex/frame/realtime'
import { idOf, idToString, ownerOf } from './board'

export type Contest = EngagementDetail<'squares'>

/** Applies a push to the cached contest. */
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
    const viewer = idToString(playerId)
    const pot = roundToCents(
      squares.reduce((sum, { purchase_price = 0 }) => sum + Number(purchase_price), 0),
    )
    detail.squares = squares
    if (viewer) detail.my_squares = squares.filter(square => ownerOf(square) === viewer)
    detail.squares_sold = squares.filter(ownerOf).length
    detail.pot = pot
    // The fee and the payout depend on the pot.
    const { fee_preview: preview } = detail
    if (preview) {
      const fee = roundToCents(pot * (preview.fee_pct ?? 0))
      detail.fee_preview = { ...preview, pot, fee, payout: roundToCents(pot - fee) }
    }
  }
  if (Object.keys(bid_counts).length > 0) detail.bid_counts = bid_counts
  if (status) detail.auction_open = status === 'open'

  // The players are those who own squares. While bids are sealed, nobody owns one yet, so keep the
  // number that the service has sent.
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

/**
 * Whether the push ends the auction. The contest then needs a refetch, because pushes don't
 * include the digits, offers and results.
 */
export function endsAuction({ status = 'open' }: SquaresPush) {
  return status !== 'open'
}

/**
 * Whether the pot may now be large enough for a fee. Only the service knows
 * the limit, so this needs a refetch.
 */
export function mayOweFee({ squares = [] }: SquaresPush, contest?: Contest) {
  const { free, fee_pct } = contest?.detail?.fee_preview ?? { free: true }
  return squares.length > 0 && !free && !fee_pct
}

/** Returns the squares on which the player was outbid. */
export function outbidSquaresIn({ outbid = [] }: SquaresPush, playerId: Id | undefined): string[] {
  const player = idToString(playerId)
  return outbid
    .filter(({ player_id }) => player !== undefined && String(player_id) === player)
    .map(({ square_v2_id }) => String(square_v2_id))
}
