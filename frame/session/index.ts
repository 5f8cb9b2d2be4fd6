/** The session: whether a player is signed in, and which one. */

export { ApiProvider } from './ApiProvider'
export {
  ApiContext,
  type ApiState,
  identified,
  NOT_STARTED,
  type Session,
  startAhead,
  useApi,
} from './session'
export { endsWithTurn, isTurnOf, useSessionsEnded, useTurn } from './turns'
