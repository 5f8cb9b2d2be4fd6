import type { PaymentAccount, WalletSettings } from '@quorvex/api'
import { getEmptyACHDetail, getEmptyCardAccount } from '@quorvex/wallet/core'
import { getEligibleAccounts } from './accountRules'
import { blockersOf } from './depositRules'

const account = (details: Partial<PaymentAccount>): PaymentAccount => ({
  ...getEmptyCardAccount(),
  status: 'active',
  ...details,
})
const bank = (ach_type: 'manual' | 'ibf') =>
  account({ account_type: 'ach', ach_detail: { ...getEmptyACHDetail(), ach_type } })

test('only what the wallet allows may pay, and the default account comes first', () => {
  const accounts = [
    account({ account_id: 'card' }),
    account({ account_id: 'coins', account_type: 'crypto' }),
    account({ account_id: 'pal', account_type: 'paypal', status: 'redirect' }),
    account({ account_id: 'unproven', account_type: 'paypal', status: 'verify' }),
    { ...bank('manual'), account_id: 'typed' },
    { ...bank('ibf'), account_id: 'linked', default_account: true },
    { ...bank('ibf'), account_id: 'placeholder', ibt_placeholder: true },
    account({ account_id: 'own', account_type: 'quorvex' }),
    account({ account_id: 'newer', account_type: 'voucher' as never }),
  ]
  const offered = (settings?: WalletSettings) =>
    getEligibleAccounts(accounts, settings).map(({ account_id }) => account_id)
  expect(offered()).toEqual([])
  expect(offered({})).toEqual(['linked', 'newer'])
  expect(offered({ allow_cards: true, allow_paypal: true })).toEqual([
    'linked',
    'card',
    'pal',
    'newer',
  ])
  expect(offered({ allow_crypto: true, allow_manual_ach: true })).toEqual([
    'linked',
    'coins',
    'typed',
    'newer',
  ])
})

const READY = {
  account: account({}),
  settings: { status: 'active', allow_cards: true },
  limits: { card_daily_limit: 100, last_days_card_deposits: 40 },
  amount: 25,
}
test.each([
  ['nothing', {}, []],
  ['a cent too little', { amount: 24.99 }, ['Amount must be greater than $25']],
  ['all of the day', { amount: 60 }, []],
  ['more than the day allows', { amount: 60.01 }, ['This amount exceeds your daily limit']],
  ['limits not yet known', { limits: undefined }, ['Loading deposit limits...']],
  [
    'cards not allowed any more',
    { settings: { status: 'active' } },
    ['Your account does not currently allow card deposits'],
  ],
  [
    'a pause',
    { restraints: { pause: { status: 'active' } as never, now: 0 } },
    ['This account is currently snoozing and cannot be used to deposit'],
  ],
  [
    'the player’s own limit',
    { restraints: { limit: { status: 'active', limit_amount: 20 } as never, now: 0 } },
    ['Your spending limit leaves $20.00.'],
  ],
])('a deposit is held back by %s', (_reason, change, blockers) => {
  expect(blockersOf({ ...READY, ...change })).toEqual(blockers)
})
