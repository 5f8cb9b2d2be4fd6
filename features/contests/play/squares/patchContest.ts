import type { EngagementDetail, EngagementEntry, EngagementStatus, Id, Square } from '@quorvex/api'
import { groupBy } from '@quorvex/exchange/holdings'
import { toCents } from '@quorvex/exchange/money'
import type { SquaresPush } from '@quorvex/frame/realtime'
import { idOf, ownerOf, textOf } from './board'

type Contest = EngagementDetail<'squares'>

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
    detail.squares = squares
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
  if (status) detail.auction_open = status === 'open'

  const held = detail.squares && new Map(groupBy(detail.squares, ownerOf))
  return {
    detail,
    engagement: {
      ...engagement,
      status: (status as EngagementStatus | undefined) ?? engagement.status,
      prize_pool: detail.pot ?? engagement.prize_pool,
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
export function lostIn({ outbid = [] }: SquaresPush, playerId: Id | undefined): string[] {
  const player = textOf(playerId)
  return outbid
    .filter(({ player_id }) => player !== undefined && String(player_id) === player)
    .map(({ square_v2_id }) => String(square_v2_id))
}
