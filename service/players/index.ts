export { type Attribute, claimed, createPlayer, findPlayer, playerById } from './accounts'
export { addAddress, findAddress } from './addresses'
export { balanceOf } from './balance'
export { experienced, newGuidance, recordFact } from './guidance'
export { locationVerdict } from './identity/locations'
export { PHOTO_OUTCOMES, realMoneyProblem, verifyByPhoto } from './identity/verification'
export { CATEGORIES, IMPORTANCES, type News } from './notifications/inbox'
export {
  forgetNewsFrom,
  inboxInOrder,
  keepNews,
  markRead,
  notify,
} from './notifications/notifications'
export { publicProfile } from './profiles'
export { signUpWithCode } from './referrals'
export { playersRoutes } from './routes/playersRoutes'
export { seedPlayers } from './seeds'
export { areApart, maySee } from './sight'
export { latestCode } from './signIn/codes'
export { countGuess } from './signIn/guessing'
export { hashPassword, hashSecret, type SecretHash, secretFits } from './signIn/passwords'
export {
  administrator,
  callerOf,
  deviceOf,
  expireAccess,
  installsOf,
  isOpen,
  liveSession,
  openSession,
  optionalPlayer,
  revokeSessions,
  signedIn,
} from './signIn/sessions'
export { type Player, type PlayersState, playersIn, type Session } from './state'
export { usernameSearch } from './usernameSearch'
