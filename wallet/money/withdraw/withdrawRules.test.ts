/*
 * Checks the withdrawal rules as plain functions, without rendering anything. The cases share a
 * wallet with $200 withdrawable and a helper that fills in the limits and a linked bank, so each
 * states just the text, fee rate or earlier withdrawals it is about.
 */
import type { PaymentAccount } from '@quorvex/api'
import { getEmptyACHAccount, getEmptyACHDetail, getEmptyCardAccount } from '@quorvex/wallet/core'
import { walletMoney } from '../rules/walletMoney'
import { groupAccounts, planWithdrawal, suggestWithdrawals } from './withdrawRules'

const bank = (fields: Partial<PaymentAccount> = {}): PaymentAccount => ({
  ...getEmptyACHAccount(),
  status: 'active',
  ach_detail: { ...getEmptyACHDetail(), ach_type: 'ibf' },
  ...fields,
})

/** $300 in cash, $100 of it clearing. */
const MONEY = walletMoney(
  { balance: 300, promo_balance: 0, free_market_balance: 0 },
  { instant_deposits: 100 },
)
/**
 * The daily limit is $500, so 450 used today leaves $50.
 */
const plan = (typed: string, transaction_fee = 0, usedToday = 0) =>
  planWithdrawal(
    typed,
    MONEY,
    { ach_daily_limit: 500, last_days_ach_withdraws: usedToday, withdraws_per_week: 3 },
    { now: 0 },
    bank({ transaction_fee }),
  )

// The placeholder and the account of type "quorvex" must appear in neither list. The manual bank
// is active but not linked, and the unfinished one is linked but not active, so both are
// deposit-only.
test('only linked banks can receive withdrawals', () => {
  const manual = bank({ ach_detail: getEmptyACHDetail() })
  const unfinished = bank({ status: 'redirect' })
  const card = { ...getEmptyCardAccount(), status: 'active' as const }
  const own = bank({ account_type: 'quorvex' })
  const linked = bank()
  expect(
    groupAccounts([card, bank({ ibt_placeholder: true }), manual, linked, unfinished, own]),
  ).toEqual({ receiving: [linked], depositOnly: [card, manual, unfinished] })
})

// An empty field can't be sent but shows no message. 250 is within the daily 500 but above the 200
// withdrawable, so it is refused without a message too.
test.each([
  ['', 0, false, undefined],
  ['0.5', 0, false, 'Minimum withdrawal is $1.'],
  ['200', 0, true, undefined],
  ['250', 0, false, undefined],
  ['100', 450, false, 'Daily withdrawal limit is $500.00. $50.00 left.'],
])(
  'a withdrawal of "%s" after %d withdrawn today is possible: %s, with the message "%s"',
  (typed, usedToday, canSend, problem) => {
    expect(plan(typed, 0, usedToday)).toMatchObject({ canSend, problem })
  },
)

// The maximum excludes the fee. At a rate of 0.1 it comes from 200 / 1.1, about 181.81, and adding
// the fee must come within two cents of 200 without exceeding it.
test.each([0, 0.015, 0.029, 0.1])('the maximum leaves enough for a fee rate of %d', rate => {
  const { max } = plan('', rate)
  const all = plan(String(max), rate)
  expect(all.canSend).toBe(true)
  expect(all.total).toBeLessThanOrEqual(200)
  expect(all.total).toBeGreaterThan(199.98)
  expect(plan('200', rate).canSend).toBe(rate === 0)
})

// With 60.50, the 50 fits and the 100 is dropped.
test('the form suggests round amounts up to the maximum, and the maximum', () => {
  expect(suggestWithdrawals(60.5).map(({ label }) => label)).toEqual(['$50', 'All · $60.50'])
  expect(suggestWithdrawals(0)).toEqual([])
})
