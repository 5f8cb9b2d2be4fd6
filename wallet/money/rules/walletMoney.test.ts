/*
 * Checks the sums behind deposits, withdrawals and order fees. Balances and limits go in as plain
 * records, and the tests compare what can be withdrawn, how a deposit divides into an instant and
 * a held part, and which limit applies first. Many amounts sit on a rounding edge, where
 * floating-point errors could cost a cent. Records with missing fields show what counts as zero
 * while nothing is loaded.
 */
import type { DepositLimit, PaymentAccount, PaymentAccountType } from '@quorvex/api'
import { getEmptyCardAccount } from '@quorvex/wallet/core'
import { calculateFee, calculateTotal, getEffectiveFeeRate } from './orderFees'
import {
  calculateActualSplit,
  clearsOn,
  depositSplit,
  railFeeRate,
  railOf,
  railRemaining,
  walletMoney,
  withdrawAllowance,
} from './walletMoney'

const cash = (balance: number) => ({
  balance,
  promo_balance: 0,
  free_market_balance: 0,
})

// Each row gives the balance, the instant deposits, the clearing amount and the withdrawable
// amount. In floating point 100.3 - 80.2 is slightly less than 20.1, so simply cutting it to cents
// would give 20.09.
test.each([
  ['excludes deposits that are still clearing', 250, 100, 100, 150],
  ['is never negative', 40, 60, 60, 0],
  ['loses no cent to floating-point errors', 19.99, 0, 0, 19.99],
  ['loses no cent to the floating-point errors of a subtraction', 100.3, 80.2, 80.2, 20.1],
  ['is rounded down to whole cents', 10.019, 0, 0, 10.01],
])('the withdrawable amount %s', (_promise, balance, deposits, clearing, withdrawable) => {
  // The tradable amount keeps its fraction: 10.019 stays as it is, while 10.01 can be withdrawn.
  expect(walletMoney(cash(balance), { instant_deposits: deposits })).toMatchObject({
    availableToTrade: balance,
    clearing,
    withdrawable,
  })
})

/**
 * Cards and PayPal share 300 - 250 = 50. Crypto is over its limit, 10 - 20, which counts as 0.
 * Bank and crypto fees are absent and so are 0.
 */
const LIMIT: DepositLimit = {
  ach_daily_limit: 149.9,
  last_days_ach_deposits: 100,
  card_daily_limit: 300,
  last_days_card_deposits: 250,
  crypto_daily_limit: 10,
  last_days_crypto_deposits: 20,
  card_fee: 0.045,
  paypal_fee: 0.03,
}

test.each([
  ['ach', 'ach', 49.9, 0],
  ['card', 'card', 50, 0.045],
  ['paypal', 'paypal', 50, 0.03],
  ['crypto', 'crypto', 0, 0],
  ['quorvex', 'card', 50, 0.045],
] as const)('a %s account uses %s limits', (type: PaymentAccountType, rail, left, feeRate) => {
  expect(railOf({ ...getEmptyCardAccount(), account_type: type })).toBe(rail)
  expect(railRemaining(LIMIT, rail)).toBe(left)
  expect(railFeeRate(LIMIT, rail)).toBe(feeRate)
})

test.each([
  ['is split at the instant limit that is left', 100, 0.03, 40, [40, 60, 3, 103]],
  ['is held completely if no instant limit is left', 100, 0.03, -5, [0, 100, 3, 103]],
  ['is held completely while the limits aren’t loaded', 100, 0.03, undefined, [0, 100, 3, 103]],
  ['has its fee rounded up from half a cent', 25, 0.025, 500, [25, 0, 0.63, 25.63]],
  ['has its fee rounded down below half a cent', 26.01, 0.045, 500, [26.01, 0, 1.17, 27.18]],
  ['has the same fee as its order', 37, 0.015, 500, [37, 0, 0.55, 37.55]],
  ['has no fee if the rate is negative', 25, -0.1, 500, [25, 0, 0, 25]],
])('a deposit %s', (_promise, amount, rate, available, [instant, held, fee, charged]) => {
  const limit = available === undefined ? undefined : { instant_available: available }
  // The fee comes on top and doesn't reduce the split: of 100, 40 is instant and 60 held, and 103
  // is charged. For 25 at 2.5 % the fee is 62.5 cents, rounded up to 63.
  expect(depositSplit(amount, rate, limit)).toEqual({ instant, held, fee, charged })
})

// The second array holds the day's deposits, the instant credit and the instant limit left
// afterwards. With 55 deposited and 30 credited, 25 is held, and the deposit of 30 gets 5 at once.
test.each([
  ['a deposit is split as expected if it was the only one', 30, [30, 30, 0], [30, 0]],
  ['less of a deposit is credited at once after another deposit', 30, [55, 30, 0], [5, 25]],
  ['a deposit is held if another one has used up the instant limit', 30, [130, 30, 0], [0, 30]],
  ['more of a deposit is credited at once if others have cleared', 10, [30, 10, 20], [30, 0]],
  ['the expected split stays until the limits include the deposit', 10, [0, 0, 10], [10, 20]],
])('%s', (_case, instantLimit, [deposited, credited, left], [instant, held]) => {
  const before = {
    instant_available: instantLimit,
    last_days_card_deposits: 0,
    instant_deposits: 0,
  }
  const after = {
    instant_available: left,
    last_days_card_deposits: deposited,
    instant_deposits: credited,
  }
  const expected = depositSplit(30, 0, before)
  // Only these two fields are compared, because the result has a fee and a charged amount just
  // when the expected split is returned unchanged.
  expect(calculateActualSplit(expected, before, after)).toMatchObject({ instant, held })
})

test('a deposit clears at the same time of day after its hold period, which is five days by default', () => {
  const start = new Date(2026, 0, 30, 18, 45)
  expect(clearsOn({ hold_days: 3 }, start)).toEqual(new Date(2026, 1, 2, 18, 45))
  // A hold of 0 days counts as not set, so five days apply: January 30 becomes February 4.
  expect(clearsOn({ hold_days: 0 }, start)).toEqual(new Date(2026, 1, 4, 18, 45))
})

// The weekly limit is checked first. If nothing can be withdrawn after that, 'withdrawable' is
// reported, even when the daily limit is what ran out. Equal amounts, 500 and 500, give 'none'.
test.each([
  [80, 500, 1, 80, 'withdrawable'],
  [800, 500, 1, 500, 'daily'],
  [500, 500, 1, 500, 'none'],
  [800, 0, 1, 0, 'withdrawable'],
  [800, 500, 3, 0, 'weekly'],
])(
  'with %d cleared, %d left of the daily limit and %d of 3 weekly withdrawals used, %d can be withdrawn',
  (cleared, daily, used, max, by) => {
    const limit = { ach_daily_limit: daily, withdraws_per_week: 3, week_withdraw_count: used }
    expect(withdrawAllowance(walletMoney(cash(cleared)), limit)).toMatchObject({
      max,
      limitedBy: by,
    })
  },
)

test('nothing can be withdrawn until the limits are loaded', () => {
  // Without limits the weekly count left is 0 - 0, so the weekly limit is named although 800 has
  // cleared.
  expect(withdrawAllowance(walletMoney(cash(800)))).toMatchObject({ max: 0, limitedBy: 'weekly' })
})

test('an order has the higher of two fee rates, not their sum, and no fee if the item is free', () => {
  const account: PaymentAccount = { ...getEmptyCardAccount(), transaction_fee: 0.025 }
  const item = { item_id: '1', identifier: 'deposit', processing_fee: 0.03 }
  expect(getEffectiveFeeRate(item, account)).toBe(0.03)
  expect(getEffectiveFeeRate({ ...item, no_fees: true }, account)).toBe(0)
  // 10.5 at 5 % is 52.5 cents, which rounds up.
  expect(calculateFee(10.5, 0.05)).toBe(0.53)
  expect(calculateFee(37, 0.015)).toBe(0.55)
  expect(calculateFee(26.01, 0.045)).toBe(1.17)
  expect(calculateTotal(10.5, 0.53)).toBe(11.03)
})
