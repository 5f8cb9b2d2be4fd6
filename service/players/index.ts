export { type Attribute, claimed, createPlayer, playerById } from './accounts'
export { balanceOf } from './balance'
export { latestCode } from './codes'
export { locationVerdict } from './locations'
export { CATEGORIES, IMPORTANCES, type News, notify } from './notifications'
export { hashPassword } from './passwords'
export { playersRoutes } from './routes/playersRoutes'
export { seedPlayers } from './seeds'
export {
  callerOf,
  expireAccess,
  isOpen,
  liveSession,
  openSession,
  revokeSessions,
  type Session,
  signedIn,
} from './sessions'
export { type Player, type PlayersState, playersIn } from './state'
export { realMoneyProblem } from './verification'
