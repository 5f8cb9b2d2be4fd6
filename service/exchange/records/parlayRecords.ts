import { maySee, playerById } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { americanOdds } from '../core/markets/odds'
import { fullTitle } from '../core/markets/outcomes'
import { fromHundredths } from '../core/money'
import { parlayTitle } from '../core/parlayNames'
import { maxCounterStake, otherSide, positionPayout } from '../core/parlays'
import { exchangeIn, type MarketType, type Parlay, type ParlayPosition } from '../state'

/** How long a finished parlay stays in the portfolio, so that its players can see how it ended. */
const SHOWN_AFTER_END_MS = 48 * 3_600_000

/** Returns the owner of a parlay and everybody who has staked on it. */
export function playersOf({ owner, positions }: Parlay): string[] {
  return [...new Set([owner, ...positions.map(position => position.owner)])]
}

/** Returns the parlay's entry in the player's portfolio, or null if there is nothing left to show. */
export function parlayEntry(world: World, parlay: Parlay, player_id: string) {
  const { legs, parlay_id, market_type, closed_at, status } = parlay
  const own = ownPositions(parlay, player_id)
  const isOver = closed_at !== undefined && world.clock.now() - closed_at > SHOWN_AFTER_END_MS
  const isOwner = parlay.owner === player_id
  if (isOver || status === 'cancelled' || (own.length === 0 && !isOwner)) return null
  return {
    order_context_hash: `parlay:${parlay_id}`,
    title: parlayTitle(parlay),
    market_type,
    parlay: parlayRecord(parlay, player_id),
    legs: Object.fromEntries(
      legs.map(leg => [
        leg.outcome.key,
        {
          order_context_hash: leg.outcome.key,
          title: fullTitle(leg.outcome),
          result_ind: leg.result,
        },
      ]),
    ),
    parlay_positions: own.map(({ stake, side }) => ({ stake: fromHundredths(stake), side })),
  }
}

/** Returns the parlays in the player's portfolio, either those with real money or those for practice. */
export function parlayEntries(world: World, player_id: string, market_type: MarketType) {
  return Object.fromEntries(
    [...exchangeIn(world).parlays.values()]
      .filter(parlay => parlay.market_type === market_type)
      .flatMap(parlay => parlayEntry(world, parlay, player_id) ?? [])
      .map(entry => [entry.order_context_hash, entry]),
  )
}

/** Returns a decided parlay for the trade history, or undefined if the player had no stake in it. */
export function endedParlay(world: World, parlay: Parlay, player_id: string) {
  const own = ownPositions(parlay, player_id)
  const { closed_at, market_type, parlay_id } = parlay
  if (own.length === 0 || closed_at === undefined) return undefined
  const returned = totalPayout(own)
  const result_ind = own[0]?.result
  return {
    order_context_hash: `parlay:${parlay_id}`,
    title: parlayTitle(parlay),
    market_type,
    parlay: parlayRecord(parlay, player_id),
    invested: fromHundredths(totalStake(own)),
    cash_from_sales: 0,
    net_winnings: fromHundredths(returned),
    winnings: fromHundredths(result_ind === 'win' ? returned : 0),
    result_ind,
    settled_at: world.clock.iso(closed_at),
  }
}

/** Returns the parlay as one of its players sees it. */
export function parlayRecord(parlay: Parlay, player_id: string) {
  const { parlay_id, owner, side, market_type, legs, open } = parlay
  const isOwner = owner === player_id
  const own = ownPositions(parlay, player_id)
  const staked = totalStake(own)
  return {
    parlay_id,
    status: statusFor(parlay, isOwner),
    legs: legs.length,
    offer_side: isOwner ? side : otherSide(side),
    offer_amt: fromHundredths(isOwner ? staked + open : staked),
    // Like `offer_amt`, this includes the part of the offer that nobody has taken yet.
    potential_winnings: fromHundredths(
      totalPayout(own) + (isOwner ? open + maxCounterStake(parlay) : 0),
    ),
    market_type,
  }
}

/** Returns the status for the app, which offers to cancel a parlay that is "approved". */
function statusFor({ status, open }: Parlay, isOwner: boolean): string {
  if (status !== 'open') return status
  return isOwner && open > 0 ? 'approved' : 'running'
}

/** Returns the offers of other players that are still open, latest first. */
export function openOffers(world: World, player_id: string, market_type?: string) {
  return [...exchangeIn(world).parlays.values()]
    .filter(parlay => parlay.status === 'open' && maxCounterStake(parlay) > 0)
    .filter(parlay => parlay.owner !== player_id)
    .filter(parlay => market_type === undefined || parlay.market_type === market_type)
    .reverse()
    .map(parlay => offerRecord(world, parlay, player_id))
}

function offerRecord(world: World, parlay: Parlay, viewer: string) {
  const { parlay_id, name, legs, market_type, side, price, open, owner } = parlay
  const yourSide = otherSide(side)
  const yours = yourSide === 'taker' ? price : 1 - price
  const player = playerById(world, owner)
  return {
    parlay_id,
    name,
    leg_count: legs.length,
    market_type,
    your_side: yourSide,
    action: yourSide === 'taker' ? 'take' : 'make',
    your_probability: yours,
    their_odds: americanOdds(1 - yours),
    your_max_stake: fromHundredths(maxCounterStake(parlay)),
    your_max_win: fromHundredths(open),
    legs: legs.map(leg => ({ order_id: leg.leg_id, title: fullTitle(leg.outcome) })),
    // Anybody can take the offer. But only those who may see the owner's trades learn whose it is.
    maker: maySee(playerById(world, viewer), player, 'trades')
      ? { username: player.username, image: player.profile_pic ?? undefined }
      : undefined,
  }
}

/** Returns everything that happened to one of the player's parlays. */
export function parlayActivity(world: World, parlay: Parlay, player_id: string) {
  const { name, legs, market_type, open, events, owner } = parlay
  if (!playersOf(parlay).includes(player_id)) throw new Refusal(404, 'Parlay not found.')
  const own = ownPositions(parlay, player_id)
  const isSettled = own.length > 0 && own.every(({ result }) => result !== undefined)
  return {
    parlay: {
      name,
      leg_count: legs.length,
      status: statusFor(parlay, owner === player_id),
      market_type,
      open_amt: fromHundredths(open),
    },
    legs: legs.map(leg => ({
      order_id: leg.leg_id,
      title: fullTitle(leg.outcome),
      settled: leg.result !== undefined,
      result_ind: leg.result,
    })),
    positions: own.map(position => positionRecord(position, parlay.price)),
    activity: events.map(({ at, ...event }) => ({ ...event, at: world.clock.iso(at) })),
    totals: {
      staked: fromHundredths(totalStake(own)),
      potential_winnings: fromHundredths(totalPayout(own)),
      net_winnings: isSettled ? fromHundredths(totalPayout(own) - totalStake(own)) : undefined,
    },
  }
}

function positionRecord(position: ParlayPosition, price: number) {
  const { parlay_position_id, side, stake, result } = position
  return {
    parlay_position_id,
    side,
    probability: side === 'taker' ? price : 1 - price,
    stake: fromHundredths(stake),
    potential_winnings: fromHundredths(positionPayout(position)),
    result_ind: result,
    net_winnings: result && fromHundredths(positionPayout(position) - stake),
  }
}

function ownPositions({ positions }: Parlay, player_id: string): ParlayPosition[] {
  return positions.filter(({ owner }) => owner === player_id)
}

function totalStake(positions: ParlayPosition[]): number {
  return positions.reduce((sum, { stake }) => sum + stake, 0)
}

function totalPayout(positions: ParlayPosition[]): number {
  return positions.reduce((sum, position) => sum + positionPayout(position), 0)
}
