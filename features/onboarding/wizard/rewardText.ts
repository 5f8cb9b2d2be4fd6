import type { MyReferral } from '@quorvex/api'
import { formatMoney } from '@quorvex/ui'

/** The reward that waits for the player's verification, in words. */
export function rewardText(referral: MyReferral | null | undefined): string | undefined {
  if (!referral?.pending) return undefined
  const { promo_description, promo_amount } = referral
  return promo_description || (promo_amount ? formatMoney(promo_amount) : undefined)
}
