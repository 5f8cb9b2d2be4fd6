/** The signed-in player, and the names and reference lists that every screen shows. */
export { useAccountQuery } from './accountQuery'
export { type ActiveBalance, purseAmount, useActiveBalance } from './activeBalance'
export { meQueryKey, useMe } from './me'
export { type PlayerIdentity, usePlayerNames } from './playerNames'
export {
  useLeague,
  useLeagues,
  useLeaguesMap,
  useMarketDef,
  useMarketDefs,
  useMarketDefsMap,
} from './referenceData'
export { REFERRAL_KEY, useClaimReferralReward, useMyReferral } from './referral'
export {
  type BalancePreference,
  quickAmounts,
  type SettingGroup,
  type SettingRow,
  type TradingSettings,
} from './settingRules'
export {
  SETTINGS_KEY,
  usePlayerSettings,
  useSaveSetting,
  useSettingRows,
  useSettingsQuery,
} from './settings'
export {
  useBalance,
  useCancelTransaction,
  useInvalidateWallet,
  useWalletAccounts,
  walletKeys,
} from './wallet'
export { useWalletHandoff } from './walletHandoff'
