/*
 * Checks which banks may receive money, how the limits turn into messages, and how the fee is
 * taken out of the typed amount. The helper bank builds an account that passes the filter, and
 * facts holds a state without blockers for an amount of 25. Each case then changes just the field
 * it is about.
 */
import type { CatalogItem, PaymentAccount } from '@quorvex/api'
import { getEmptyACHAccount, getEmptyACHDetail } from '@quorvex/wallet/core'
import {
  blockersOf,
  createWithdrawalOrder,
  getEligibleWithdrawAccounts,
  withdrawalLimits,
} from './withdrawRules'

/**
 * The given fields replace whole properties, so a test that passes ach_detail must supply it
 * completely.
 */
const bank = (fields: Partial<PaymentAccount> = {}): PaymentAccount => ({
  ...getEmptyACHAccount(),
  account_id: 'bank',
  status: 'active',
  ach_detail: { ...getEmptyACHDetail(), ach_type: 'ibf', instant_allowed: true },
  ...fields,
})

/**
 * Expected from these figures: 49.9 - 9.9 = 40 withdrawable, 30 - 5 = 25 left today and 3 - 2 = 1
 * withdrawal left this week.
 */
const facts = {
  account: bank(),
  settings: { status: 'active' },
  balance: { balance: 49.9, promo_balance: 0, free_market_balance: 0 },
  depositLimit: { instant_deposits: 9.9 },
  limits: {
    ach_daily_limit: 30,
    last_days_ach_withdraws: 5,
    withdraws_per_week: 3,
    week_withdraw_count: 2,
  },
} as Parameters<typeof withdrawalLimits>[0]

test('only linked banks with instant transfers can receive withdrawals, the default one first', () => {
  // Allows instant transfers, so only the ach_type can be what excludes this account.
  const manual = { ...getEmptyACHDetail(), ach_type: 'manual' as const, instant_allowed: true }
  const accounts = [
    bank({ account_id: 'second' }),
    bank({ account_id: 'manual', ach_detail: manual }),
    bank({ account_id: 'placeholder', ibt_placeholder: true }),
    bank({ account_id: 'card', account_type: 'card' }),
    bank({ account_id: 'gone', status: 'inactive' }),
    bank({ account_id: 'first', default_account: true }),
  ]
  expect(getEligibleWithdrawAccounts(accounts).map(({ account_id }) => account_id)).toEqual([
    'first',
    'second',
  ])
})

test('a withdrawal is limited by the balance, the daily limit and the number of withdrawals per week', () => {
  expect(withdrawalLimits(facts)).toMatchObject({
    withdrawable: 40,
    daily: 25,
    weekly: 1,
    most: 25,
  })
  expect(blockersOf(facts, 25)).toEqual([])
  // 30 is within the withdrawable 40 but above the daily 25, so just one message appears.
  expect(blockersOf(facts, 30)).toEqual(['Amount exceeds your daily withdrawal limit'])
  // Four withdrawals with three allowed must count as 0 left, not -1, because the blocker compares
  // with 0.
  const spent = { ...facts.limits, week_withdraw_count: 4 }
  expect(blockersOf({ ...facts, limits: spent }, 0)).toEqual([
    'Minimum withdrawal is $1.00',
    'You have reached your weekly withdrawal limit',
  ])
  expect(blockersOf({ ...facts, account: undefined }, 25)).toEqual(['Please select an account'])
})

test('the typed amount of a withdrawal includes the fee', () => {
  const item = { item_id: '1', processing_fee: 0.015 } as CatalogItem
  const order = createWithdrawalOrder(item, bank(), 100)
  expect(order.total_amount).toBe(100)
  // 100 / 1.015 is about 98.522, rounded to cents.
  expect(order.items[0]?.amount).toBe(98.52)
})
