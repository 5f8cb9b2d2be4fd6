/*
 * Chooses the greeting for a visitor from the result of a referral lookup. welcomeContent first
 * rules out lookups without an active offer, then sweepstakes entries, and only then puts an
 * amount in the headline. After that a company takes precedence over a friend, and an offer
 * without a sender comes last.
 */
import type { ReferralLookup } from '@quorvex/api'

type WelcomeContent = {
  kind: 'generic' | 'sweepstakes' | 'company' | 'player' | 'offer'
  headline: string
  detail: string
}

type Promo = NonNullable<ReferralLookup['promo']>

const GENERIC: WelcomeContent = {
  kind: 'generic',
  headline: 'Trade against other people, not the house.',
  detail:
    'Set your own price, or take one that is already on the board. Every price here is another player on the other side.',
}

/**
 * Has no full stop, because the texts that use it add their own ending.
 */
const CLAIM =
  'Sign up and verify your identity to claim it, then trade against other players on any game'

/** Returns the text that greets a visitor, based on the offer that brought them here, if there is one. */
export function welcomeContent(lookup: ReferralLookup | null | undefined): WelcomeContent {
  // An offer counts only if the lookup also has a player_referral; an empty object is enough.
  const promo = lookup?.player_referral && lookup.promo
  // Also catches a missing lookup or promo, whose status is undefined.
  if (promo?.status !== 'active') return GENERIC

  const company = lookup?.company?.name
  const friend = lookup?.referrer?.username
  // A chance to win must never read like a promise of money.
  if (isSweepstakes(promo)) {
    // Here the friend comes before the company, the reverse of the order for other offers below.
    const sender = friend || company
    return {
      kind: 'sweepstakes',
      headline: sender ? `${sender} sent you a sweepstakes entry` : 'You have a sweepstakes entry',
      detail:
        'Sign up and verify your identity to reveal it. Every entry wins a random amount between $2 and $500 in promo funds to trade with — $500 is the maximum, not the usual prize.',
    }
  }
  const grant = formatGrant(promo)
  if (company) {
    return {
      kind: 'company',
      headline: grant
        ? `${company} is giving you ${grant} to start`
        : `${company} has an offer for you`,
      detail: `${CLAIM} on the board.`,
    }
  }
  if (friend) {
    return {
      kind: 'player',
      headline: grant ? `${friend} gave you ${grant} to start` : `${friend} invited you`,
      detail:
        'Sign up and verify your identity to claim it. Then trade against other players on any game here.',
    }
  }
  return {
    kind: 'offer',
    headline: grant ? `${grant} to start` : 'An offer to start',
    detail: `${CLAIM} here.`,
  }
}

/**
 * Either sign is enough: a promo of type referral_reward described as "Win UP TO $500" is still a
 * sweepstakes entry.
 */
function isSweepstakes({ type = '', visible_description = '' }: Promo): boolean {
  return (
    ['referral_sweepstakes', 'promo_sweepstakes'].includes(type) ||
    /\bup to\b/i.test(visible_description)
  )
}

/**
 * Gives "$25 in promo funds" for 25, and "$12.50" for 12.5 of type FOR_MONEY. Zero, negative or
 * absent amounts give undefined, which selects the headlines without an amount.
 */
function formatGrant({ amount: dollars = 0, amount_type }: Promo): string | undefined {
  if (dollars <= 0) return undefined
  const text = `$${Number.isInteger(dollars) ? dollars : dollars.toFixed(2)}`
  return amount_type === 'FOR_MONEY' ? text : `${text} in promo funds`
}
