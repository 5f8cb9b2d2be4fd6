import type { EngagementDetail, EngagementEntry, EngagementStatus, Id, Square } from '@quorvex/api'
import { groupBy } from '@quorvex/exchange/holdings'
import { toCents } from '@quorvex/exchange/money'
import type { ContestPush } from '@quorvex/frame/realtime'
import { idOf, ownerOf, textOf } from './board'

type Contest = EngagementDetail<'squares'>

/** The contest as a push has changed it. */
export function patchContest(contest: Contest, update: ContestPush, playerId?: Id): Contest {
  const { engagement } = contest
  if (!contest.detail) return contest
  const detail = { ...contest.detail }
  const { status, squares: changed = [], bid_counts = {}, fee_preview, offers } = update

  if (changed.length > 0) {
    const byId = new Map(changed.map(square => [String(square.square_v2_id), square]))
    const squares = (detail.squares ?? []).map(square => {
      const change = byId.get(idOf(square))
      if (!change) return square
      const { owner_player_id, purchase_price } = change
      const { score_x = square.score_x, score_y = square.score_y } = change
      return { ...square, owner_player_id, purchase_price, score_x, score_y }
    })
    const viewer = textOf(playerId)
    detail.squares = squares
    if (changed.some(({ score_x }) => score_x !== undefined)) detail.digits_assigned = true
    if (viewer) detail.my_squares = squares.filter(square => ownerOf(square) === viewer)
    detail.squares_sold = squares.filter(ownerOf).length
    detail.pot = toCents(
      squares.reduce((sum, { purchase_price = 0 }) => sum + Number(purchase_price), 0),
    )
  }
  const lost = lostIn(update, playerId)
  if (lost.length > 0) {
    detail.my_holdings = [
      ...(detail.my_holdings ?? []),
      ...lost.map(square_v2_id => ({ square_v2_id, ended_reason: 'outbid' })),
    ]
  }
  if (Object.keys(bid_counts).length > 0) detail.bid_counts = bid_counts
  if (fee_preview) detail.fee_preview = fee_preview
  if (offers) detail.offers = offers
  if (status) detail.auction_open = status === 'open'

  const held = detail.squares && new Map(groupBy(detail.squares, ownerOf))
  return {
    detail,
    engagement: {
      ...engagement,
      status: (status as EngagementStatus | undefined) ?? engagement.status,
      prize_pool: detail.fee_preview?.payout ?? detail.pot ?? engagement.prize_pool,
      participant_count: held?.size ?? engagement.participant_count,
      // Until the auction closes the squares are the score.
      my_entry:
        held && detail.auction_open ? ranked(engagement.my_entry, held) : engagement.my_entry,
    },
  }
}

/** The entry as it stands by the squares that each player holds. */
function ranked(entry: EngagementEntry | undefined, held: Map<string, Square[]>) {
  if (!entry) return undefined
  const score = held.get(String(entry.player_id))?.length ?? 0
  const ahead = [...held.values()].filter(({ length }) => length > score).length
  return { ...entry, score, place: score > 0 ? ahead + 1 : undefined }
}

/** The squares that somebody has just taken over from the player. */
export function lostIn({ outbid = [] }: ContestPush, playerId: Id | undefined): string[] {
  const player = textOf(playerId)
  return outbid
    .filter(({ player_id }) => player !== undefined && String(player_id) === player)
    .map(({ square_v2_id }) => String(square_v2_id))
}
