import type { MyReferral } from '@quorvex/api'
import { formatMoney } from '@quorvex/ui'

/** Describes the referral reward that the player gets after verifying their identity. */
export function rewardText(referral: MyReferral | null | undefined): string | undefined {
  if (!referral?.pending) return undefined
  const { promo_description, promo_amount } = referral
  return promo_description || (promo_amount ? formatMoney(promo_amount) : undefined)
}
