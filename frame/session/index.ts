/** The session: whether a player is signed in, and which one. */

export { ApiProvider } from './ApiProvider'
export {
  isPlayerSessionOf,
  resetWithPlayerSession,
  usePlayerSessionId,
  useSignOutCount,
} from './playerSession'
export {
  ApiContext,
  type ApiState,
  installIdReady,
  NOT_STARTED,
  type Session,
  startSessionEarly,
  useApi,
} from './session'
