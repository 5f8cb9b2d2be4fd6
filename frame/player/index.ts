/** The signed-in player, the names of other players, and the reference data that every screen needs. */

export { useAccountPages, useAccountQuery } from './accountQuery'
export { type ActiveBalance, useActiveBalance } from './activeBalance'
export { BALANCES, type BalanceKind, balanceForMarket } from './balances'
export { meQuery, useMe } from './me'
export type { OddsFormat } from './oddsFormat'
export {
  displayName,
  isAnonymous,
  type PlayerIdentity,
  usePlayerNames,
} from './playerNames'
export {
  fetchLeagues,
  prefetchPlayer,
  prefetchReferenceData,
  usePrefetchReferenceData,
} from './prefetch'
export { useLeagues, useMarketDefs, useMarketDefsMap } from './referenceData'
export { useClaimReferralReward, useMyReferral } from './referral'
export {
  quickAmounts,
  type SettingGroup,
  type SettingRow,
  type TradingSettings,
} from './settingRules'
export {
  PREFERENCES_KEY,
  usePlayerSettings,
  useSaveSetting,
  useSettingRows,
  useSettingsQuery,
} from './settings'
export { useSuggestions } from './suggestions'
export { useViewerKey } from './viewerKey'
export { useBalance, useWalletAccounts, walletKeys } from './wallet'
export { useWalletHandoff } from './walletHandoff'
export { withCachedFallback } from './withCachedFallback'
