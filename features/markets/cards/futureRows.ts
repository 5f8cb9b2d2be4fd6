import type { BoardContest, BoardMarket, BoardParticipant, MarketDefinition } from '@quorvex/api'
import { type BoardCell, boardMarketOutcomes, type GetDefinition } from '@quorvex/exchange/games'
import { buyPrice } from '@quorvex/exchange/money'
import { renderOutcomeTitle } from '@quorvex/exchange/outcomes'

type FavouriteRow = { participant: BoardParticipant; yes?: BoardCell; no?: BoardCell }

/** Returns the market that represents a tournament: the "Winner" market with most prices, or the first. */
export function mainMarket(
  { markets = [] }: BoardContest,
  getDef: GetDefinition,
): BoardMarket | undefined {
  const priced = ({ sides = [] }: BoardMarket) => sides.filter(side => side.best_price).length
  const [mostPriced] = markets
    .filter(({ market_id }) => getDef(String(market_id))?.type === 'Winner')
    .sort(
      (one, other) =>
        priced(other) - priced(one) || (other.sides?.length ?? 0) - (one.sides?.length ?? 0),
    )
  return mostPriced ?? markets[0]
}

/**
 * Returns the favourites to win. A tournament may have a hundred participants, so only those shown get their
 * prices calculated.
 */
export function favouriteRows(
  contest: BoardContest,
  market: BoardMarket | undefined,
  getDef: GetDefinition,
  shown: number,
): FavouriteRow[] {
  const definition = market && getDef(String(market.market_id))
  const cellOf = (participant: BoardParticipant, side: string) =>
    market && definition && futureCell(contest, market, definition, participant, side)
  const yesPrices = new Map(
    market?.sides
      ?.filter(({ side }) => side === 'yes')
      .map(({ side_id, best_price }) => [String(side_id), buyPrice(best_price)]),
  )
  const yesPriceOf = ({ id }: BoardParticipant) => yesPrices.get(String(id)) ?? 0
  return [...(contest.participants ?? [])]
    .sort((one, other) => yesPriceOf(other) - yesPriceOf(one))
    .slice(0, shown)
    .map(participant => ({
      participant,
      yes: cellOf(participant, 'yes'),
      no: cellOf(participant, 'no'),
    }))
}

/**
 * Returns one outcome of a participant. The service only tells the best price of a future, not how much is
 * offered at it. So the outcome can be bought, but not be part of a parlay or be bought with practice coins.
 */
function futureCell(
  contest: BoardContest,
  market: BoardMarket,
  definition: MarketDefinition,
  { id, type, name }: BoardParticipant,
  side: string,
): BoardCell | undefined {
  const option = definition.side_options?.find(each => each.side === side)
  if (!option) return undefined
  const quoted = market.sides?.find(
    each => each.side === side && String(each.side_id) === String(id),
  )
  const priced = {
    side,
    side_type: option.id_source || type || 'team',
    side_id: id,
    best_price: quoted?.best_price,
  }
  const [cell] = boardMarketOutcomes(contest, { ...market, sides: [priced] }, () => definition)
  // The title's template has a placeholder for either a team or an athlete.
  const names = { team: name, athlete: name, tournament: contest.title }
  const title = renderOutcomeTitle(definition, side, names) ?? `${name} — ${side}`
  return cell && { ...cell, title, liquid: cell.price > 0 }
}
