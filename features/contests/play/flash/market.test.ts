/*
 * Checks the texts that describe outcomes, and the limits and suggestion for a stake. The
 * functions are pure, so plain objects with only the needed fields are enough.
 */
import { describeOutcome, describeSettled, isWithin, stakeBounds, suggestedStake } from './market'

/**
 * The share tests rounding: 0.285 * 100 is slightly below 28.5 in floating point, so `toPercent`
 * rounds to cents first and gets 29, not 28.
 */
const outcome = { flash_market_outcome_id: 7, label: 'Run', stake_total: 40, pool_share: 0.285 }

/**
 * The id is a string here but a number in `outcome`, so these cases also need ids to be compared
 * as strings.
 */
const quote = (market_odds?: number) => ({
  stake: 5,
  quotes: [
    { flash_market_outcome_id: '7', estimated_payout: 9.5, estimated_odds: 1.9, market_odds },
  ],
})

// Odds of 1.95 against 1.90 differ by exactly the threshold of 0.05, which isn't enough; 1.96 is.
test.each([
  [
    'the quote, the share of the pool and the player’s stake',
    outcome,
    5,
    quote(),
    'Z5 returns ~Z9.50 (1.90x) · 29% of pool · you backed Z5.00',
  ],
  [
    'no market odds if the stake hardly changes them',
    outcome,
    0,
    quote(1.95),
    'Z5 returns ~Z9.50 (1.90x) · 29% of pool',
  ],
  [
    'the market odds if the stake changes them',
    outcome,
    0,
    quote(1.96),
    'Z5 returns ~Z9.50 (1.90x) · market 1.96x before your stake · 29% of pool',
  ],
  ['only the share of the pool if there is no quote', outcome, 0, undefined, '29% of pool'],
  [
    'that nobody has backed it',
    { ...outcome, stake_total: 0 },
    0,
    undefined,
    "No pool yet — you'd have it to yourself",
  ],
])('an outcome shows %s', (_what, backed, mine, quoted, text) => {
  expect(describeOutcome(backed, mine, quoted)).toBe(text)
})

test('a settled outcome shows its number of backers and its payout', () => {
  expect(describeSettled({ ...outcome, player_count: 1, winnings: 76 })).toBe(
    'Z40.00 backed · 29% of pool · 1 backer · paid Z76.00',
  )
  expect(describeSettled({ ...outcome, player_count: 2, winnings: 0 })).toBe(
    'Z40.00 backed · 29% of pool · 2 backers',
  )
})

test.each([
  ['is 5 by default', {}, '5', true],
  ['is the minimum stake if that is higher', { min_stake: 7.5 }, '7.5', true],
  ['can be above the maximum stake', { min_stake: 1, max_stake: 3 }, '5', false],
  ['has no maximum if the maximum is 0', { max_stake: 0 }, '5', true],
])('the suggested stake %s', (_promise, detail, first, fits) => {
  const bounds = stakeBounds(detail)
  // The suggestion ignores the maximum, so with a maximum of 3 it is still '5' and `isWithin`
  // rejects it.
  expect(suggestedStake(bounds)).toBe(first)
  expect(isWithin(Number(first), bounds)).toBe(fits)
})
