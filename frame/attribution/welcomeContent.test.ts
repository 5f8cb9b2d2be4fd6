/*
 * Checks which headline welcomeContent picks for a lookup. Each row lays a partial lookup over one
 * with an empty player_referral, and rows that give both a company and a friend show which sender
 * wins.
 */
import type { ReferralLookup } from '@quorvex/api'
import { welcomeContent } from './welcomeContent'

/**
 * The other offers spread this one, so they stay active and differ only in what their case is
 * about.
 */
const GIFT = { status: 'active', type: 'referral_reward', amount: 25, amount_type: 'PROMO' }
const CASH = { ...GIFT, amount: 12.5, amount_type: 'FOR_MONEY' }
const NOTHING = { ...GIFT, amount: 0 }
/**
 * Keeps the amount of 25, so the row would fail if a sweepstakes headline mentioned it.
 */
const DRAW = { ...GIFT, type: 'promo_sweepstakes' }
/**
 * The type stays referral_reward, so only the description, here in capitals, can make this a
 * sweepstakes entry.
 */
const HIDDEN_DRAW = { ...GIFT, visible_description: 'Win UP TO $500' }

const GENERIC = 'Trade against other people, not the house.'
const company = { name: 'Tidewater' }
const referrer = { username: 'rosa' }

test.each<[string, Partial<ReferralLookup>, string]>([
  [
    'a withdrawn offer shows the general headline',
    { promo: { ...GIFT, status: 'ended' } },
    GENERIC,
  ],
  ['a code without an offer shows the general headline', {}, GENERIC],
  [
    'a company’s gift names the company and the amount',
    { promo: GIFT, company, referrer },
    'Tidewater is giving you $25 in promo funds to start',
  ],
  [
    'a company’s offer without an amount names only the company',
    { promo: NOTHING, company },
    'Tidewater has an offer for you',
  ],
  [
    'a friend’s gift names the friend and the amount',
    { promo: CASH, referrer },
    'rosa gave you $12.50 to start',
  ],
  [
    'a friend’s offer without an amount names only the friend',
    { promo: NOTHING, referrer },
    'rosa invited you',
  ],
  ['a gift without a sender names only the amount', { promo: GIFT }, '$25 in promo funds to start'],
  [
    'a sweepstakes entry never names an amount',
    { promo: DRAW, company, referrer },
    'rosa sent you a sweepstakes entry',
  ],
  [
    'an offer of “up to” an amount counts as a sweepstakes entry',
    { promo: HIDDEN_DRAW },
    'You have a sweepstakes entry',
  ],
])('%s', (_offer, lookup, headline) => {
  // Without player_referral every row would get the general headline, whatever its promo.
  expect(welcomeContent({ player_referral: {}, ...lookup }).headline).toBe(headline)
})
