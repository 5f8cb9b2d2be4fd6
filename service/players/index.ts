export {
  type Attribute,
  claimed,
  createPlayer,
  findPlayer,
  playerById,
} from './accounts'
export { balanceOf } from './balance'
export { latestCode } from './codes'
export { recordEvidence } from './guidance'
export { locationVerdict } from './locations'
export { notify } from './notifications'
export { hashPassword } from './passwords'
export { playersRoutes } from './routes'
export { seedPlayers } from './seeds'
export {
  callerOf,
  expireAccess,
  isOpen,
  liveSession,
  openSession,
  optionalPlayer,
  revokeSessions,
  type Session,
  signedIn,
} from './sessions'
export type { Player } from './state'
export { realMoneyProblem } from './verification'
