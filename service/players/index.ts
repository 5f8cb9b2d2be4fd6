export { type Attribute, createPlayer, findPlayer, playerById, validateClaim } from './accounts'
export { addAddress, findAddress } from './addresses'
export { balanceOf } from './balance'
export { experiencedGuidance, newGuidance, recordFact } from './guidance'
export { locationVerdict } from './identity/locations'
export { PHOTO_OUTCOMES, realMoneyProblem, verifyByPhoto } from './identity/verification'
export { CATEGORIES, IMPORTANCES, type News } from './notifications/inbox'
export {
  deleteNewsFrom,
  keepNews,
  markRead,
  notify,
  sortInbox,
} from './notifications/notifications'
export { publicProfile } from './profiles'
export { signUpWithCode } from './referrals'
export { playersRoutes } from './routes/playersRoutes'
export { seedPlayers } from './seeds'
export { countAttempt } from './signIn/attempts'
export { latestCode } from './signIn/codes'
export { hashPassword, hashSecret, type SecretHash, verifySecret } from './signIn/passwords'
export {
  deviceOf,
  expireAccess,
  installsOf,
  isOpen,
  liveSession,
  openSession,
  optionalPlayer,
  playerIdOfToken,
  requireAdministrator,
  requirePlayer,
  revokeSessions,
} from './signIn/sessions'
export { type Player, type PlayersState, playersIn, type Session } from './state'
export { usernameSearch } from './usernameSearch'
export { isBlockedBetween, maySee } from './visibility'
