import type { ReferralLookup } from '@quorvex/api'

type TypedCode = {
  code: string
  /** The service's data about the typed code; null if there is no such code. */
  data?: ReferralLookup | null
  isLoading: boolean
  /** The lookup failed, so the code may still be valid. */
  isError: boolean
  settled: boolean
}

/** The text below the referral code field while the player types. */
export function referralHint(
  { code, data, isLoading, isError, settled }: TypedCode,
  /** The offer that applies without a code. */
  welcomeOffer: string | undefined,
): { error?: string; hint?: string } {
  if (!code) {
    return welcomeOffer ? { hint: `No code? We’ll apply our ${welcomeOffer} welcome offer.` } : {}
  }
  if (isLoading) return { hint: 'Checking…' }
  if (!settled) return {}
  if (isError) return { hint: 'We couldn’t check that code. If it’s right, it still counts.' }
  if (!data) return { error: 'We don’t recognise that code. Check it, or leave it blank.' }
  return { hint: describeReferral(data) }
}

function describeReferral({ referrer, company, promo }: ReferralLookup): string {
  const sender = referrer?.username || company?.name
  return (sender ? `${sender} — ` : '') + describeReward(promo)
}

function describeReward({
  visible_description,
  type,
}: NonNullable<ReferralLookup['promo']> = {}): string {
  if (!visible_description) return 'code applied.'
  return type === 'referral_sweepstakes'
    ? `${visible_description} Verify your identity to enter.`
    : `${visible_description} once you verify your identity.`
}
