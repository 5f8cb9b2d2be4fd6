export {
  contestById,
  contestsOf,
  findContest,
  isOpen,
  isSetOver,
  matchesOf,
  ofType,
  onStatusChange,
  scheduleContest,
  scoreOf,
  setScore,
  setStatus,
} from './contests'
export { LEAGUES, leagueById, newTeam } from './leagues'
export { athleteRecord, eventRecord, imageOf, matchRecord, teamRecord } from './records'
export { eventsRoutes } from './routes/eventsRoutes'
export {
  type Competitor,
  type Contest,
  type ContestType,
  type League,
  type Score,
  type Sport,
  sportsIn,
} from './state'
