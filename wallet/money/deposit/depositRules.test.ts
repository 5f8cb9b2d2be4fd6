import { getEmptyCardAccount } from '@quorvex/wallet/core'
import { pickAccount } from '../rules/accounts'
import { depositOffers, holdWarning, planDeposit, startAmount } from './depositRules'

const card = { ...getEmptyCardAccount(), account_id: '1' }
const limit = { card_daily_limit: 300, last_days_card_deposits: 250, card_fee: 0.045 }

test.each([
  [0, 500, 200, 25, ['$25', '$50', '$100', '$250']],
  [37.2, 500, 200, 38, ['$38 · covers it', '$50', '$100']],
  [10, 500, 200, 25, ['$25 · covers it', '$50', '$100']],
  [49.5, 60, 200, 50, ['$50 · covers it']],
  // The rest would be held, and cover nothing.
  [30, 500, 29, 30, ['$30', '$50', '$100']],
  [10, 500, 10, 25, ['$25 · covers it', '$50', '$100']],
])(
  'short of %d with %d left today, %d of it at once: %d, or one of %j',
  (shortfall, left, instant_available, start, offers) => {
    expect(startAmount(shortfall)).toBe(start)
    const offered = depositOffers(shortfall, left, { instant_available })
    expect(offered.map(({ label }) => label)).toEqual(offers)
  },
)

const NOT_COVERED = "This deposit won't cover this order"

test.each([
  ['all of it at once', '30', 30, 200, undefined],
  ['less than is needed', '25', 30, 200, [NOT_COVERED, /^You need \$30\.00\.$/]],
  ['part of it at once', '30', 30, 10, [NOT_COVERED, /^Only \$10\.00 .* the rest from \w+ \d+\.$/]],
  ['none of it at once', '30', 30, 0, [NOT_COVERED, /held until \w+ \d+\. \$200\.00 is still/]],
  ['none, for no order', '30', 0, 0, [/^This deposit would be held until/, /^\$200\.00 is still/]],
  ['part, for no order', '30', 0, 10, undefined],
] as const)('a deposit that gives %s', (_what, typed, shortfall, instant_available, told) => {
  const limits = {
    card_daily_limit: 300,
    instant_limit: 200,
    instant_deposits: 200 - instant_available,
    instant_available,
  }
  const warning = holdWarning(
    planDeposit(typed, limits, card),
    { shortfall, wanted: 'order' },
    limits,
  )
  expect(warning && [warning.title, warning.text]).toEqual(
    told?.map(words => (typeof words === 'string' ? words : expect.stringMatching(words))),
  )
})

test.each([
  ['24.99', 'Minimum deposit is $25.'],
  ['50', undefined],
  ['100', 'Card deposits are limited to $300.00 a day. $50.00 left.'],
  ['', undefined],
])('a deposit of "%s": %s', (typed, problem) => {
  expect(planDeposit(typed, limit, card).problem).toBe(problem)
})

test('a spending limit of the player’s own leaves only so much', () => {
  const problem = (typed: string) =>
    planDeposit(typed, limit, card, undefined, { spendable: 40 }).problem
  expect(problem('40')).toBeUndefined()
  expect(problem('41')).toMatch(/^Your spending limit on .* leaves \$40\.00 for now\.$/)
})

test('a deposit needs somebody to pay it', () => {
  expect(planDeposit('', limit).problem).toBe('Add a payment method to deposit.')
})

test('the fee shown is the one that the order will carry', () => {
  const item = { item_id: '1', identifier: 'deposit', processing_fee: 0.05 }
  expect(planDeposit('50', limit, card).split.charged).toBe(52.25)
  expect(planDeposit('50', limit, card, item).split.charged).toBe(52.5)
})

test('the account is the picked one, else the default, else the first', () => {
  const usual = { ...card, account_id: '2', default_account: true }
  expect(pickAccount([card, usual], '1')).toBe(card)
  expect(pickAccount([card, usual], 'gone')).toBe(usual)
  expect(pickAccount([card], undefined)).toBe(card)
})
