import { athleteRecord, type Contest, imageOf } from '@quorvex/service/sports'
import { defineState, type World } from '@quorvex/service/world'
import { definitionById, hasLines, type MarketDefinition } from '../core/markets/definitions'
import { subjectsOf } from '../core/markets/outcomes'
import { OutcomePair } from '../core/markets/pair'
import { fromHundredths } from '../core/money'
import { offersOf } from '../core/trading/book'
import { exchangeIn, type Pair, type Side } from '../state'

type PriceLevel = {
  /** The line from this side's point of view. Markets without lines have none. */
  variable?: number
  price: number
  available: number
  order_context_hash: string
}

type BoardSide = {
  side: string
  side_type: string
  side_id: string
  best_price?: number
  liquidity: number
  liquidities: PriceLevel[]
}

type BoardMarket = {
  market_id: string
  level: string
  description: string
  is_spread_market: boolean
  supported_positions?: string[]
  liquidity: number
  volume: number
  sides: BoardSide[]
}

export type BoardContest = ReturnType<typeof buildBoard>

/** Cached boards by contest id. `invalidateBoard` removes a board when its contest changes. */
const boardsIn = defineState(() => new Map<string, BoardContest>())

/** Returns a contest with everything that can be traded on it. */
export function boardOf(world: World, contest: Contest): BoardContest {
  const boards = boardsIn(world)
  const board = boards.get(contest.contest_id) ?? buildBoard(world, contest)
  boards.set(contest.contest_id, board)
  return board
}

/** Invalidates the cached board of a contest that has changed. */
export function invalidateBoard(world: World, { contest_id }: Contest) {
  boardsIn(world).delete(contest_id)
}

function buildBoard(world: World, contest: Contest) {
  const { contest_id, contest_type, title, league, parent, competitors } = contest
  const markets = [...(exchangeIn(world).markets.get(contest_id) ?? [])].flatMap(([id, pairs]) => {
    const definition = definitionById(id)
    return definition ? [marketRecord(contest, definition, pairs)] : []
  })
  return {
    contest_id,
    contest_type,
    title,
    scheduled_datetime: world.clock.iso(contest.starts_at),
    league_id: league.league_id,
    liquidity: total(markets, market => market.liquidity),
    volume: total(markets, market => market.volume),
    parent: parent && { contest_id: parent.contest_id, title: parent.title },
    participants: competitors.map(competitor => {
      const { id, name, type } = competitor
      return { id, name, type, image: imageOf(competitor) }
    }),
    athletes: markets.some(({ level }) => level === 'athlete')
      ? competitors.flatMap(({ athletes }) => athletes.map(athleteRecord))
      : [],
    markets,
  }
}

function marketRecord(contest: Contest, definition: MarketDefinition, pairs: Pair[]): BoardMarket {
  const sides = subjectsOf(contest, definition).flatMap(subject => {
    const traded = pairs.filter(pair => pair.subject.id === subject.id)
    // Leave out athletes on whom nobody has made an offer yet. The app lists them by itself.
    if (traded.length === 0 && definition.level === 'athlete') return []
    const shown = traded[0] ?? new OutcomePair(contest, definition, subject, 0)
    return [sideRecord(shown, traded, 0), sideRecord(shown, traded, 1)]
  })
  return {
    market_id: definition.market_id,
    level: definition.level,
    description: definition.description,
    is_spread_market: definition.type === 'Spread',
    supported_positions: definition.supported_positions,
    liquidity: total(sides, side => side.liquidity),
    volume: fromHundredths(pairs.reduce((sum, pair) => sum + pair.volume, 0)),
    sides,
  }
}

function sideRecord(shown: Pair, traded: Pair[], index: Side): BoardSide {
  const { side, side_type, side_id } = shown.outcomes[index]
  const liquidities = traded.flatMap(pair => levelsOf(pair, index))
  const prices = liquidities.map(level => level.price)
  return {
    side,
    side_type,
    side_id,
    best_price: prices.length > 0 ? Math.min(...prices) : undefined,
    liquidity: total(liquidities, level => level.available),
    liquidities,
  }
}

/** Returns the offers on one side of a pair. A closed market shows its last prices, with nothing available. */
function levelsOf(pair: Pair, index: Side): PriceLevel[] {
  const { key, line } = pair.outcomes[index]
  const last = pair.lastOffers?.[index]
  const offers = last === undefined ? offersOf(pair.outcomes[index]) : [{ price: last, cents: 0 }]
  return offers.map(({ price, cents }) => ({
    variable: hasLines(pair.definition) ? line : undefined,
    price: fromHundredths(price),
    available: fromHundredths(cents),
    order_context_hash: key,
  }))
}

/** Adds up amounts in whole cents, because sums of dollars collect rounding errors. */
function total<Item>(items: Item[], dollars: (item: Item) => number): number {
  return fromHundredths(items.reduce((sum, item) => sum + Math.round(dollars(item) * 100), 0))
}
