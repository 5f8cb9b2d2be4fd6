/*
 * Checks the sentences that tierSentence writes for each type of payout tier.
 */
import { tierSentence } from './rules'

test.each([
  [1, '1st'],
  [2, '2nd'],
  [3, '3rd'],
  [4, '4th'],
  [11, '11th'],
  [12, '12th'],
  [13, '13th'],
  [21, '21st'],
  [101, '101st'],
  [111, '111th'],
])('the payout rule for place %i calls it “%s place”', (tier, ordinal) => {
  // 11, 12, 13 and 111 take 'th' despite their last digit, while 21 and 101 take 'st'.
  expect(tierSentence({ tier, tier_type: 'place', payout: 20 })).toBe(
    `${ordinal} place — 20% of the pot`,
  )
})

test('a payout can be shared by a percentage of the field, or by a number of places', () => {
  expect(tierSentence({ tier_type: 'pct', tier_amt: 50, payout: 100 })).toBe(
    'Top 50% of the field share 100% of the pot',
  )
  expect(tierSentence({ tier_type: 'top', tier_amt: 3, payout: 60 })).toBe(
    'Top 3 share 60% of the pot',
  )
  // An amount of 1 switches to the singular wording, instead of 'Top 1 share'.
  expect(tierSentence({ tier_type: 'top', tier_amt: 1, payout: 60 })).toBe(
    'First place — 60% of the pot',
  )
})
