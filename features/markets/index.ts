export {
  type BoardCell,
  boardMarketOutcomes,
  competitorName,
  type GetDefinition,
} from './board/cells'
export { buildGameViewMapV2, buildGameViewV2, type CellPair, type GameView } from './board/gameView'
export { boardPlayerProps, eligibleAthletes, type PlayerPropRow } from './board/playerProps'
export { type MarketSection, marketLabel, marketSections } from './board/sections'
export { LeagueFilter, POPULAR_SCOPE } from './LeagueFilter'
export { DateStrip } from './schedule/DateStrip'
export { dateOfDay, dayKey, type ScheduleDay } from './schedule/days'
export {
  contestStatus,
  type EventStatus,
  periodScores,
  type ScheduleStatus,
  scheduleStatus,
  tidy,
} from './schedule/eventStatus'
export { TeamFilter } from './schedule/TeamFilter'
export type { TeamFilterValue } from './schedule/teamFilters'
export { useScheduleBrowser } from './schedule/useScheduleBrowser'
export { useScrollBottomPadding } from './useScrollBottomPadding'
