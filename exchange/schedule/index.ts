/** Games by day, league and team, and how far each has come. */

export { DateStrip } from './DateStrip'
export { dateOfDay, dayKey } from './days'
export {
  contestStatus,
  type PeriodScore,
  periodScores,
  SCHEDULE_GROUP_LABEL,
  SCHEDULE_GROUP_ORDER,
  type ScheduleStatus,
  scheduleGroup,
  scheduleStatus,
  tidy,
} from './eventStatus'
export { useActiveMatch } from './queries'
export { TeamFilter } from './TeamFilter'
export { applyContestSearch, type TeamFilterValue } from './teamFilters'
export { useMinute } from './useMinute'
export { useScheduleBrowser } from './useScheduleBrowser'
