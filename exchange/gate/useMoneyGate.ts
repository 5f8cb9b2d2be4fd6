import { useLocationStore } from '@quorvex/exchange/location'
import {
  BALANCES,
  balanceForMarket,
  useActiveBalance,
  useBalance,
  useMe,
  useSettingsQuery,
} from '@quorvex/frame/player'
import { isOnboardingComplete, isUnderMinAge } from '@quorvex/frame/profileRules'
import { useApi } from '@quorvex/frame/session'
import { decideMoneyGate, type MoneyGateDecision, type SpendOptions } from './decideMoneyGate'

/** Whether the player may spend this amount now. Updates with the player, the balance and the location. */
export function useMoneyGate(amount: number, spend: SpendOptions = {}): MoneyGateDecision {
  const { authenticated } = useApi()
  const { data: player } = useMe()
  const chosen = useActiveBalance()
  const { data: balances } = useBalance()
  const { isAcceptingChallenge, usesDefaultBalance, marketType } = spend
  const { field } = BALANCES[balanceForMarket(marketType)]
  const defaultAmount = balances && (balances[field] ?? 0)
  const hasSettings = useSettingsQuery().data !== undefined
  const location = useLocationStore()
  return decideMoneyGate(amount, {
    ...spend,
    authenticated,
    // Data that hasn't loaded is no reason to refuse, because the service checks every payment itself.
    isVerified: !player || player.vouched_status === 'verified',
    profileReady: !player || isOnboardingComplete(player),
    underAge: isUnderMinAge(player?.dob),
    balanceKind: hasSettings ? chosen.kind : undefined,
    balanceAmount:
      (isAcceptingChallenge || usesDefaultBalance ? defaultAmount : chosen.amount) ??
      Number.POSITIVE_INFINITY,
    location,
  })
}
