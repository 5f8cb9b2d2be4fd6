import type { MyReferral } from '@quorvex/api'
import { useLocationStore } from '@quorvex/exchange/location'
import {
  BALANCES,
  purseAmount,
  useActiveBalance,
  useBalance,
  useMe,
  useMyReferral,
  useSettingsQuery,
} from '@quorvex/frame/player'
import { afterCheck, isOnboardingComplete, isUnderMinAge } from '@quorvex/frame/profileRules'
import { useApi } from '@quorvex/frame/session'
import { decideMoneyGate, type MoneyGateDecision, type Spend } from './decideMoneyGate'

/** Whether the player may spend this amount now. It follows the player, the balance and the location. */
export function useMoneyGate(amount: number, spend: Spend = {}): MoneyGateDecision {
  const { authenticated } = useApi()
  const { data: player } = useMe()
  const chosen = useActiveBalance()
  const { data: balances } = useBalance()
  const { paidFrom } = spend
  const balance = paidFrom
    ? { kind: paidFrom, amount: purseAmount(balances?.[BALANCES[paidFrom].field]) }
    : chosen
  const hasSettings = useSettingsQuery().data !== undefined
  const { data: referral } = useMyReferral()
  const promo = {
    held: purseAmount(balances?.promo_balance) ?? 0,
    claimable: worthOf(referral),
  }
  const location = useLocationStore()
  return decideMoneyGate(amount, {
    ...spend,
    authenticated,
    vouched: player?.vouched_status === 'verified',
    checked: afterCheck(player),
    profileReady: isOnboardingComplete(player),
    underAge: isUnderMinAge(player?.dob),
    balanceKind: hasSettings ? balance.kind : undefined,
    // One that has not been read is no reason to refuse: the service knows.
    balanceAmount: balance.amount ?? Number.POSITIVE_INFINITY,
    promo: paidFrom ? undefined : promo,
    location,
  })
}

/** What the player's reward brings when it is claimed. A draw has no worth to promise. */
function worthOf(referral: MyReferral | null | undefined): number {
  const { claimable, promo_amount, promo_type = '' } = referral ?? {}
  const isDraw = String(promo_type).includes('sweepstakes')
  return claimable && !isDraw ? (purseAmount(promo_amount) ?? 0) : 0
}
