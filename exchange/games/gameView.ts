import type { BoardContest } from '@quorvex/api'
import { oppositePrice } from '@quorvex/exchange/money'
import { type BoardCell, boardMarketOutcomes, type GetDefinition } from './cells'
import { orderedSides } from './lines'

/** The cells of a market's two sides. */
type CellPair = {
  /** Away or over. */
  a?: BoardCell
  /** Home or under. */
  b?: BoardCell
}

/** The prices on a game's card. A pair is undefined if the game has no such market. */
export type GameView = {
  contestId: string
  contestTitle: string
  spread?: CellPair
  moneyline?: CellPair
  total?: CellPair
  anyLiquid: boolean
  /** Dollars on offer in all markets of the game. */
  liquidity: number
  /** Dollars traded so far. */
  volume: number
}

export function buildGameViewV2(contest: BoardContest, getDef: GetDefinition): GameView {
  const pairOf = (type: string) => cellPair(contest, type, getDef)
  const [spread, moneyline, total] = [pairOf('Spread'), pairOf('Winner'), pairOf('Total')]
  const cells = [spread, moneyline, total].flatMap(pair => [pair?.a, pair?.b])
  return {
    contestId: String(contest.contest_id),
    contestTitle: contest.title ?? '',
    spread,
    moneyline,
    total,
    anyLiquid: cells.some(cell => cell?.liquid),
    liquidity: contest.liquidity ?? 0,
    volume: contest.volume ?? 0,
  }
}

function cellPair(contest: BoardContest, type: string, getDef: GetDefinition) {
  const markets = (contest.markets ?? []).filter(
    ({ market_id }) => getDef(String(market_id))?.type === type,
  )
  const market = markets.find(({ level }) => level === 'contest') ?? markets[0]
  if (!market) return undefined

  const cells = boardMarketOutcomes(contest, market, getDef)
  const [a, b] = orderedSides(market).map(side => side && cells[market.sides?.indexOf(side) ?? -1])
  return { a: a && withImpliedPrice(a, b), b: b && withImpliedPrice(b, a) }
}

function withImpliedPrice(cell: BoardCell, opponent: BoardCell | undefined): BoardCell {
  if (cell.price > 0 || !opponent || opponent.price <= 0) return cell
  return { ...cell, price: oppositePrice(opponent.price), liquid: false }
}
