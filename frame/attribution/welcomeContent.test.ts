import type { ReferralLookup } from '@quorvex/api'
import { welcomeContent } from './welcomeContent'

const GIFT = { status: 'active', type: 'referral_reward', amount: 25, amount_type: 'PROMO' }
const CASH = { ...GIFT, amount: 12.5, amount_type: 'FOR_MONEY' }
const NOTHING = { ...GIFT, amount: 0 }
const DRAW = { ...GIFT, type: 'promo_sweepstakes' }
const HIDDEN_DRAW = { ...GIFT, visible_description: 'Win UP TO $500' }

const GENERIC = 'Trade against other people, not the house.'
const company = { name: 'Tidewater' }
const referrer = { username: 'rosa' }

test.each<[string, Partial<ReferralLookup>, string]>([
  ['a withdrawn offer', { promo: { ...GIFT, status: 'ended' } }, GENERIC],
  ['a code without an offer', {}, GENERIC],
  [
    'a company’s gift',
    { promo: GIFT, company, referrer },
    'Tidewater is giving you $25 in promo funds to start',
  ],
  ['a company’s offer', { promo: NOTHING, company }, 'Tidewater has an offer for you'],
  ['a friend’s gift', { promo: CASH, referrer }, 'rosa gave you $12.50 to start'],
  ['a friend’s invitation', { promo: NOTHING, referrer }, 'rosa invited you'],
  ['a gift from nobody', { promo: GIFT }, '$25 in promo funds to start'],
  ['a draw', { promo: DRAW, company, referrer }, 'rosa sent you a sweepstakes entry'],
  ['a draw by its words', { promo: HIDDEN_DRAW }, 'You have a sweepstakes entry'],
])('%s is announced as what it is', (_offer, lookup, headline) => {
  expect(welcomeContent({ player_referral: {}, ...lookup }).headline).toBe(headline)
})
