/** Turns the board's data about a game into what screens show: its markets, lines and price buttons. */

export {
  type BoardCell,
  boardMarketOutcomes,
  competitorOf,
  type GetDefinition,
  hasLines,
} from './cells'
export { buildGameViewV2, type GameView } from './gameView'
export { opposingLine, orderedSides, quotedLines } from './lines'
export { boardPlayerProps, eligibleAthletes, type PlayerPropRow } from './playerProps'
export { type MarketSection, marketLabel, marketSections } from './sections'
