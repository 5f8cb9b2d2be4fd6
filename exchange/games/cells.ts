import type {
  BoardContest,
  BoardMarket,
  BoardSide,
  Id,
  MarketDefinition,
  OrderContextHash,
} from '@quorvex/api'
import { buyPrice } from '@quorvex/exchange/money'
import { formatLine, offerKey, renderOutcomeTitle } from '@quorvex/exchange/outcomes'
import { opposite, orderedSides, pairedLine } from './lines'

/** One outcome with its price, as every price button shows it. */
export type BoardCell = {
  /** The line, shown above the price: "+3.5", "O 47.5", or nothing. */
  label: string
  /** What a contract costs; 0 when nobody has named a price. */
  price: number
  /** Dollars offered at this price. */
  available: number
  orderContextHash: OrderContextHash
  /** There is an offer to take. */
  liquid: boolean
  title: string
  side: string
  /** The market is quoted at lines. */
  requiresLine: boolean
  /** 0 in a market without lines; absent when none is quoted. */
  line?: number
}

/** Finds the definition of a market by the text of its id. */
export type GetDefinition = (marketId: string) => MarketDefinition | undefined

const TYPES_WITH_LINES = ['Spread', 'Total', 'Stat']

/**
 * A cell for each side of a market, in the market's order. A market with lines is shown at the one
 * nearest to even money, unless a `line` is given for its first side.
 */
export function boardMarketOutcomes(
  contest: BoardContest,
  market: BoardMarket,
  getDef: GetDefinition,
  line?: number,
): BoardCell[] {
  const definition = getDef(String(market.market_id))
  const isSpread = market.is_spread_market || definition?.type === 'Spread'
  const requiresLine = hasLines(market, definition)
  const lineOf = requiresLine ? linesOfSides(market, isSpread, line) : () => 0

  return (market.sides ?? []).map(side => {
    const sideLine = lineOf(side)
    const { price, available, order_context_hash } = offerAt(side, requiresLine, sideLine)
    return {
      label: requiresLine ? lineLabel(market, side, sideLine) : '',
      price,
      available,
      orderContextHash: offerKey(contest, market, side, { order_context_hash, variable: sideLine }),
      liquid: available > 0 && price > 0,
      title: outcomeTitle(contest, market, side, sideLine, definition),
      side: side.side,
      requiresLine,
      line: sideLine,
    }
  })
}

/** Whether a market is quoted at lines. */
export function hasLines({ is_spread_market }: BoardMarket, definition?: MarketDefinition) {
  return is_spread_market || TYPES_WITH_LINES.includes(definition?.type ?? '')
}

/** Who takes part under this id. A team and an athlete may bear the same: the outcome tells who is meant. */
export function competitorOf(
  { participants, athletes }: BoardContest,
  id: Id | undefined,
  isAthlete: boolean,
): { name?: string; image?: string } {
  const participant = participants?.find(each => String(each.id) === String(id))
  const athlete = athletes?.find(each => String(each.athlete_id) === String(id))
  const [meant, other] = isAthlete ? [athlete, participant] : [participant, athlete]
  return { name: meant?.name || other?.name || undefined, image: meant?.image ?? other?.image }
}

/** The line of each side: the two that face each other share one, any other has its own. */
function linesOfSides(market: BoardMarket, isSpread: boolean, chosenLine: number | undefined) {
  const [first, second] = orderedSides(market)
  const line = chosenLine ?? (first && second && pairedLine(first, second, isSpread))
  return (side: BoardSide) => {
    if (line === undefined || (side !== first && side !== second)) return pairedLine(side)
    return side === first ? line : opposite(line, isSpread)
  }
}

function offerAt(side: BoardSide, requiresLine: boolean, line: number | undefined) {
  const { liquidities = [], best_price, liquidity = 0 } = side
  const lowest = Math.min(...liquidities.map(({ price }) => price))
  const level = liquidities.find(({ variable, price }) =>
    requiresLine ? variable === line : price === lowest,
  )
  if (level) {
    const { price, available = 0, order_context_hash } = level
    return { price: buyPrice(price), available, order_context_hash }
  }
  // A side that lists no levels still tells its best offer, but not at which line.
  return requiresLine
    ? { price: 0, available: 0 }
    : { price: buyPrice(best_price), available: liquidity }
}

function lineLabel({ is_spread_market }: BoardMarket, { side }: BoardSide, line?: number): string {
  if (line === undefined) return ''
  if (is_spread_market) return formatLine(line, true)
  return `${side === 'over' ? 'O' : 'U'} ${formatLine(line)}`
}

function outcomeTitle(
  contest: BoardContest,
  { is_spread_market }: BoardMarket,
  { side, side_type, side_id }: BoardSide,
  line: number | undefined,
  definition: MarketDefinition | undefined,
): string {
  const isAthlete = side_type === 'athlete'
  const name =
    isAthlete || side_type === 'team' ? competitorOf(contest, side_id, isAthlete).name : undefined
  const title =
    definition &&
    renderOutcomeTitle(definition, side, {
      team: side_type === 'team' ? name : undefined,
      athlete: isAthlete ? name : undefined,
      var_1: line === undefined ? undefined : formatLine(line, is_spread_market),
      stat: definition.stat,
      tournament: contest.title,
    })
  return title || name || side
}
