export { DateStrip } from './schedule/DateStrip'
export { dateOfDay, dayKey, type ScheduleDay } from './schedule/days'
export {
  contestStatus,
  type EventStatus,
  periodScores,
  type ScheduleStatus,
  scheduleStatus,
} from './schedule/eventStatus'
export { TeamFilter } from './schedule/TeamFilter'
export type { TeamFilterValue } from './schedule/teamFilters'
export { useScheduleBrowser } from './schedule/useScheduleBrowser'
