import { notify, playerById } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { isVisibleTo } from '../core/access'
import type { Engagement } from '../core/engagement'
import { visibleId } from '../core/privacy'
import { linkTo } from '../core/stages'
import { type Board, boardOf, canBuy, type Square } from './board'

/**
 * Pushes a change to everybody who watches the board. Each viewer gets aliases for
 * players who are anonymous to them.
 */
export function pushBoard(
  world: World,
  engagement: Engagement,
  {
    squares,
    outbid = [],
  }: { squares?: Square[]; outbid?: { square: Square; player_id: string }[] },
) {
  const { engagement_key, status } = engagement
  const board = boardOf(engagement)
  world.outbox.send({
    room: `board:${engagement_key}`,
    frame: (viewer, install) =>
      isVisibleTo(world, engagement, viewer, install)
        ? {
            type: 'V2_SQUARES_UPDATE',
            engagement_key,
            status,
            squares: squares?.map(({ square_id, holding }) => ({
              square_v2_id: square_id,
              owner_player_id: holding && visibleId(world, engagement, holding.player_id, viewer),
              purchase_price: holding && holding.cents / 100,
            })),
            bid_counts: board.isSealed ? bidCounts(board) : undefined,
            outbid: outbid.map(({ square, player_id }) => ({
              player_id: visibleId(world, engagement, player_id, viewer),
              square_v2_id: square.square_id,
            })),
          }
        : undefined,
  })
}

/** Notifies a player whose squares or money have changed because of what another player did. */
export function notifyPlayer(
  world: World,
  engagement: Engagement,
  player_id: string,
  news: { body: string; mergeKey?: string },
) {
  notify(world, playerById(world, player_id), {
    ...news,
    // Starts with fixed words, because organisers choose the contest's title and could make it misleading.
    title: `News from ${engagement.title}`,
    category: 'contests.activity',
    link: linkTo(engagement),
  })
}

/**
 * Returns the offers to sell and to buy squares. Money only moves when an offer is accepted, so an offer to
 * buy that its player can't pay for any more is hidden from everybody else.
 */
export function offersOf(world: World, engagement: Engagement, viewer?: string) {
  const offers = boardOf(engagement).offers.filter(
    ({ type, player_id, cents }) =>
      type === 'ask' || player_id === viewer || canBuy(world, engagement, player_id, cents),
  )
  return offers.map(({ offer_id, square, player_id, type, cents }) => ({
    squares_offer_v2_id: offer_id,
    square_v2_id: square.square_id,
    player_id: visibleId(world, engagement, player_id, viewer),
    offer_type: type,
    amount: cents / 100,
  }))
}

/**
 * Returns the number of sealed bids on each square. Squares without bids are included, because
 * the app ignores an empty object.
 */
export function bidCounts({ squares, bids }: Board): Record<string, number> {
  const counts = Object.fromEntries(squares.map(({ square_id }) => [square_id, 0]))
  for (const { square } of bids) counts[square.square_id] = (counts[square.square_id] ?? 0) + 1
  return counts
}
