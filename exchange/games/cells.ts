import type {
  BoardContest,
  BoardMarket,
  BoardSide,
  Id,
  MarketDefinition,
  OrderContextHash,
} from '@quorvex/api'
import { buyPrice } from '@quorvex/exchange/money'
import { formatLine, outcomeKeyOf, renderOutcomeTitle } from '@quorvex/exchange/outcomes'
import { opposingLine, orderedSides, pairedLine } from './lines'

/** The data of one price button: an outcome with its best offer. */
export type BoardCell = {
  /** The line, shown above the price: "+3.5" or "O 47.5". Empty if the market has no lines. */
  label: string
  /** What a contract costs, as a fraction of a dollar. 0 if there is no price. */
  price: number
  /** Dollars offered at this price. */
  available: number
  orderContextHash: OrderContextHash
  /** Whether there is an offer to trade with. */
  liquid: boolean
  title: string
  side: string
  /** Whether the market has lines, such as the points of a spread. */
  requiresLine: boolean
  /** 0 in a market without lines. Undefined if there are no offers at any line. */
  line?: number
}

export type GetDefinition = (marketId: string) => MarketDefinition | undefined

const TYPES_WITH_LINES = ['Spread', 'Total', 'Stat']

/**
 * Returns a cell for each side of a market, in the market's order. If the market has lines, the cells are for
 * `line` (as seen from the first side), or for the line whose prices are nearest to even money.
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
  const lineOf = requiresLine ? createLineGetter(market, isSpread, line) : () => 0

  return (market.sides ?? []).map(side => {
    const sideLine = lineOf(side)
    const { price, available, order_context_hash } = offerAt(side, requiresLine, sideLine)
    return {
      label: requiresLine ? lineLabel(market, side, sideLine) : '',
      price,
      available,
      orderContextHash: outcomeKeyOf(contest, market, side, {
        order_context_hash,
        variable: sideLine,
      }),
      liquid: available > 0 && price > 0,
      title: outcomeTitle(contest, market, side, sideLine, definition),
      side: side.side,
      requiresLine,
      line: sideLine,
    }
  })
}

/** Whether a market has lines, such as the points of a spread. */
export function hasLines({ is_spread_market }: BoardMarket, definition?: MarketDefinition) {
  return is_spread_market || TYPES_WITH_LINES.includes(definition?.type ?? '')
}

/** Finds a team or an athlete by id. Both may have the same id, so `isAthlete` says which one is preferred. */
export function competitorOf(
  { participants, athletes }: BoardContest,
  id: Id | undefined,
  isAthlete: boolean,
): { name?: string; image?: string } {
  const participant = participants?.find(each => String(each.id) === String(id))
  const athlete = athletes?.find(each => String(each.athlete_id) === String(id))
  const [preferred, other] = isAthlete ? [athlete, participant] : [participant, athlete]
  return {
    name: preferred?.name || other?.name || undefined,
    image: preferred?.image ?? other?.image,
  }
}

/**
 * Returns a function that gives each side's line. The two opposing sides share one line, any other side has
 * its own.
 */
function createLineGetter(market: BoardMarket, isSpread: boolean, chosenLine: number | undefined) {
  const [first, second] = orderedSides(market)
  const line = chosenLine ?? (first && second && pairedLine(first, second, isSpread))
  return (side: BoardSide) => {
    if (line === undefined || (side !== first && side !== second)) return pairedLine(side)
    return side === first ? line : opposingLine(line, isSpread)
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
  // Without price levels, use the side's best price. In a market with lines that is impossible, because it
  // doesn't say for which line it is.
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
