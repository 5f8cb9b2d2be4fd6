export { type Attribute, claimed, createPlayer, findPlayer, playerById } from './accounts'
export { addAddress, findAddress } from './addresses'
export { balanceOf } from './balance'
export { areApart } from './blocks'
export { latestCode } from './codes'
export { countGuess } from './guessing'
export { experienced, newGuidance, recordFact } from './guidance'
export { locationVerdict } from './locations'
export { CATEGORIES, IMPORTANCES, markRead, type News, notify } from './notifications'
export { hashPassword, hashSecret, type SecretHash, secretFits } from './passwords'
export { publicProfile } from './profiles'
export { signUpWithCode } from './referrals'
export { playersRoutes } from './routes/playersRoutes'
export { seedPlayers } from './seeds'
export {
  administrator,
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
export { audienceOf } from './settings'
export { type Player, type PlayersState, playersIn } from './state'
export { PHOTO_OUTCOMES, realMoneyProblem, verifyByPhoto } from './verification'
