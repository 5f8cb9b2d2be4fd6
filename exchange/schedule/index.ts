/** Games by day, league and team, with their status. */

export { DateStrip } from './DateStrip'
export {
  type EventStatus,
  gameStatus,
  type PeriodScore,
  periodScores,
  SCHEDULE_GROUP_LABEL,
  SCHEDULE_GROUP_ORDER,
  type ScheduleGroup,
  type ScheduleStatus,
  scheduleGroup,
  scheduleStatus,
  tidy,
} from './eventStatus'
export { normalizeForSearch } from './normalizeForSearch'
export { TeamFilter } from './TeamFilter'
export { applyGameSearch, type TeamFilterValue } from './teamFilters'
export { useScheduleBrowser } from './useScheduleBrowser'
