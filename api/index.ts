/**
 * Exports the services both as namespaces and as single functions. Partner liquidity, flash markets and
 * notifications V2 are only exported as namespaces, because some of their functions have the same names as
 * older ones.
 */

export { serviceTime } from '@quorvex/platform/serviceTime'
export * from './admin'
export * as BracketsApi from './brackets'
export * from './brackets'
export * as CalcuttaApi from './calcutta'
export * from './calcutta'
export * as CompaniesApi from './companies'
export * from './companies'
export * as CompetitionsApi from './competitions'
export * from './competitions'
export * as EngagementsApi from './engagements'
export * from './engagements'
export * as LinksApi from './links'
export * from './links'
export * as MarketsApi from './markets'
export * from './markets'
export * as BetRouterApi from './markets/betRouter'
export * as FlashApi from './markets/flash'
export * as PlayersApi from './players'
export * from './players'
export * from './players/feedback'
export * from './players/guidance'
export { NotificationsV2Api } from './players/notificationsV2Api'
export * as PromosApi from './promos'
export * from './promos'
export { APIOverrides, type AuthResult, type SessionStart, type TokenBundle } from './session'
export { isSignedIn } from './session/headers'
export { createSessionCheck } from './session/sessionEvents'
export * from './signIn'
export * as SocialApi from './social'
export * from './social'
export * from './socialV2'
export * as ContestsApi from './sports'
export * from './sports'
export { ENVIRONMENT_ENDPOINTS, type EnvironmentEndpoints } from './transport/environment'
export {
  ApiError,
  type HttpResponse,
  isInputRefused,
  NotFoundError,
  RefusedError,
  ServiceFault,
  UnansweredError,
} from './transport/http'
export { readJson, toSingleLine } from './transport/readJson'
export type {
  ContestType,
  DevicePosition,
  Id,
  MarketType,
  OrderContextHash,
} from './transport/wire'
export * from './validators'
export * as VerificationApi from './verification'
export * from './verification'
export * as WalletApi from './wallet'
export * from './wallet'
