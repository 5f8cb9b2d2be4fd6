/** Whether somebody is signed in, and who. */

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
