/*
 * Checks the deposit form's arithmetic and messages without rendering it: first and suggested
 * amounts, limits, fees and the choice of account.
 */
import { getEmptyCardAccount } from '@quorvex/wallet/core'
import { pickAccount } from '../rules/accounts'
import { initialAmount, planDeposit, suggestDeposits } from './depositRules'

const card = { ...getEmptyCardAccount(), account_id: '1' }
/**
 * Leaves 300 - 250 = 50 for today, the figure that the limit message below must name.
 */
const limit = { card_daily_limit: 300, last_days_card_deposits: 250, card_fee: 0.045 }
const NO_RESTRAINTS = { now: 0 }

// In the last row, 49.5 rounds up to 50, which merges with the regular 50, and 100 is dropped
// because only 60 is left.
test.each([
  [0, 500, 25, ['$25', '$50', '$100', '$250']],
  [37.2, 500, 38, ['$38 · covers it', '$50', '$100']],
  [10, 500, 25, ['$25 · covers it', '$50', '$100']],
  [49.5, 60, 50, ['$50 · covers it']],
])('a shortfall of %d with %d left starts at %d, offering %j', (shortfall, left, start, offers) => {
  expect(initialAmount(shortfall)).toBe(start)
  expect(suggestDeposits(shortfall, left).map(({ label }) => label)).toEqual(offers)
})

// An empty field is no error, although its amount of 0 is below the minimum.
test.each([
  ['24.99', 'Minimum deposit is $25.'],
  ['50', undefined],
  ['100', 'Card deposits are limited to $300.00 a day. $50.00 left.'],
  ['', undefined],
])('a deposit of "%s" has the problem "%s"', (typed, problem) => {
  expect(planDeposit(typed, limit, NO_RESTRAINTS, card).problem).toBe(problem)
})

test('a deposit needs a payment method', () => {
  expect(planDeposit('', limit, NO_RESTRAINTS).problem).toBe('Add a payment method to deposit.')
})

test('the form shows the same fee as the order', () => {
  const item = { item_id: '1', identifier: 'deposit', processing_fee: 0.05 }
  // The limit's card rate gives 50 × 0.045 = 2.25. With the item, its higher rate applies: 50 ×
  // 0.05 = 2.50.
  expect(planDeposit('50', limit, NO_RESTRAINTS, card).split.charged).toBe(52.25)
  expect(planDeposit('50', limit, NO_RESTRAINTS, card, item).split.charged).toBe(52.5)
})

test('the picked account pays, or else the default one, or else the first', () => {
  const defaultCard = { ...card, account_id: '2', default_account: true }
  expect(pickAccount([card, defaultCard], '1')).toBe(card)
  // An id that matches no account falls back to the default one instead of leaving none.
  expect(pickAccount([card, defaultCard], 'gone')).toBe(defaultCard)
  expect(pickAccount([card], undefined)).toBe(card)
})
