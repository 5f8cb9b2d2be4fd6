import type {
  BoardContest,
  BoardMarket,
  BoardSide,
  MarketDefinition,
  MarketSideOption,
  PriceLevel,
} from '@quorvex/api'
import {
  type BoardCell,
  boardMarketOutcomes,
  competitorOf,
  eligibleAthletes,
  opposingLine,
  orderedSides,
} from '@quorvex/exchange/games'
import { isOutright } from '../game/visibleSections'

/** An athlete, or a participant of a tournament, with order books of their own within a market. */
export type Subject = { id: string; name: string; image?: string }

export function subjectsOf(
  contest: BoardContest,
  market: BoardMarket,
  definition: MarketDefinition,
): Subject[] {
  const { sides = [] } = market
  const isOnAthletes = definition.level === 'athlete'
  if (!isOnAthletes && !isOutright(contest, market)) return []

  const traded = sides.filter(side => !isOnAthletes || side.side_type === 'athlete')
  const ids = [
    ...(isOnAthletes ? eligibleAthletes(contest, market).map(each => each.athlete_id) : []),
    ...traded.flatMap(({ side_id }) => side_id ?? []),
  ]
  return [...new Set(ids.map(String))]
    .filter(Boolean)
    .map(id => {
      const { name = id, image } = competitorOf(contest, id, isOnAthletes)
      return { id, name, image }
    })
    .sort((one, other) => one.name.localeCompare(other.name))
}

/**
 * Returns the lines at which there are offers, lowest first. The sides of a point spread have opposite
 * lines, such as −3.5 and +3.5. All are converted to the line of one side, the market's `trade_side`.
 */
export function linesWithOffers(
  market: BoardMarket,
  definition: MarketDefinition,
  subject: Subject | undefined,
): number[] {
  const lines = sidesOf(market, subject).flatMap(({ side, liquidities = [] }) =>
    liquidities.flatMap(({ variable }) =>
      variable === undefined ? [] : toTradeSideLine(definition, side, variable),
    ),
  )
  return [...new Set(lines)].sort((one, other) => one - other)
}

/**
 * Converts a side's line to that of the market's `trade_side`, or back. In a point spread, the two sides
 * have opposite lines, such as −3.5 and +3.5.
 */
export function toTradeSideLine(
  { type, trade_side }: MarketDefinition,
  side: string,
  line: number,
) {
  return opposingLine(line, type === 'Spread' && Boolean(trade_side) && side !== trade_side)
}

/** Returns the outcomes at a line, each with the best price offered at exactly that line. */
export function outcomesAt(
  contest: BoardContest,
  market: BoardMarket,
  definition: MarketDefinition,
  subject: Subject | undefined,
  line: number | undefined,
): BoardCell[] {
  const options = definition.side_options ?? []
  const sides = options.map(option => {
    const sideOnBoard = sidesOf(market, subject).find(({ side }) => side === option.side)
    const sideLine = line === undefined ? undefined : toTradeSideLine(definition, option.side, line)
    return {
      ...sideOnBoard,
      side: option.side,
      side_type: sideTypeOf(option.id_source),
      side_id: subject?.id ?? sideIdOf(contest, option),
      liquidities: bestOffer(sideOnBoard, sideLine),
    }
  })
  const isSpread = definition.type === 'Spread'
  const [first] = orderedSides({ ...market, sides })
  const cells = boardMarketOutcomes(
    contest,
    { ...market, is_spread_market: isSpread, sides },
    () => definition,
    line === undefined || !first ? undefined : toTradeSideLine(definition, first.side, line),
  )
  return cells.map((cell, index) =>
    // If the title is only the service's word for the side, such as "yes", show the option's label instead.
    cell.title === cell.side ? { ...cell, title: options[index]?.label || cell.side } : cell,
  )
}

function sideTypeOf(idSource: string | undefined): 'team' | 'athlete' | 'side' {
  return idSource === 'team' || idSource === 'athlete' ? idSource : 'side'
}

function sideIdOf({ participants = [] }: BoardContest, { side, id_source }: MarketSideOption) {
  // No athlete is selected, so there is no id.
  if (id_source === 'athlete') return ''
  const index = ['away', 'home'].indexOf(side)
  return id_source === 'team' ? (participants[index]?.id ?? side) : side
}

function sidesOf({ sides = [] }: BoardMarket, subject: Subject | undefined): BoardSide[] {
  return subject ? sides.filter(({ side_id }) => String(side_id) === subject.id) : sides
}

function bestOffer({ liquidities = [] }: Partial<BoardSide> = {}, line?: number): PriceLevel[] {
  const levels = liquidities.filter(({ variable }) => line === undefined || variable === line)
  const price = Math.min(...levels.map(level => level.price))
  const available = levels
    .filter(level => level.price === price)
    .reduce((sum, level) => sum + (level.available ?? 0), 0)
  return levels.length > 0 ? [{ variable: line, price, available }] : []
}
