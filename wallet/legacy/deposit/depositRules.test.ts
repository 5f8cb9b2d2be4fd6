/*
 * Tests which accounts are offered for a deposit and which messages block one. The first test runs
 * a mixed list of accounts against several settings. The table after it starts from a deposit that
 * passes and changes one input per row, so a message can be traced to that input.
 */
import type { PaymentAccount, WalletSettings } from '@quorvex/api'
import { getEmptyACHDetail, getEmptyCardAccount } from '@quorvex/wallet/core'
import { getEligibleAccounts } from './accountRules'
import { blockersOf } from './depositRules'

/**
 * The details are spread last, so a test can override the active status.
 */
const account = (details: Partial<PaymentAccount>): PaymentAccount => ({
  ...getEmptyCardAccount(),
  status: 'active',
  ...details,
})
/**
 * Builds on the card account but replaces its type and adds ACH details, as the two ACH types are
 * treated differently by the settings.
 */
const bank = (ach_type: 'manual' | 'ibf') =>
  account({ account_type: 'ach', ach_detail: { ...getEmptyACHDetail(), ach_type } })

test('only accounts that the settings allow can pay for a deposit, and the default one comes first', () => {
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
  // Reduces the result to ids, which keeps the order visible in the expectations.
  const offered = (settings?: WalletSettings) =>
    getEligibleAccounts(accounts, settings).map(({ account_id }) => account_id)
  expect(offered()).toEqual([])
  // Empty settings grant no permission, so what remains are accounts that need none: the linked
  // bank and a type the code doesn't know.
  expect(offered({})).toEqual(['linked', 'newer'])
  // Behind the default account the others keep their order from the list. The account with status
  // verify stays out although its type is now allowed.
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

/**
 * A limit of 100 with 40 used leaves 60, which is why 60 passes below and 60.01 doesn't.
 */
const READY = {
  account: account({}),
  settings: { status: 'active', allow_cards: true },
  limits: { card_daily_limit: 100, last_days_card_deposits: 40 },
  amount: 25,
}
test.each([
  ['a deposit of the minimum amount is allowed', {}, []],
  [
    'a deposit a cent below the minimum is refused',
    { amount: 24.99 },
    ['Amount must be greater than $25'],
  ],
  ['a deposit can use up the daily limit', { amount: 60 }, []],
  [
    'a deposit above the daily limit is refused',
    { amount: 60.01 },
    ['This amount exceeds your daily limit'],
  ],
  [
    'a deposit has to wait until the limits are loaded',
    { limits: undefined },
    ['Loading deposit limits...'],
  ],
  [
    'a card deposit is refused if the settings don’t allow cards',
    { settings: { status: 'active' } },
    ['Your account does not currently allow card deposits'],
  ],
  [
    'a deposit with a paused account is refused',
    { restraints: { pause: { status: 'active' } as never, now: 0 } },
    ['This account is currently snoozing and cannot be used to deposit'],
  ],
  [
    'a deposit above the player’s own limit is refused',
    { restraints: { limit: { status: 'active', limit_amount: 20 } as never, now: 0 } },
    ['Your spending limit leaves $20.00.'],
  ],
])('%s', (_reason, change, blockers) => {
  // A change replaces whole fields: settings with just a status also lose allow_cards. The full
  // list is compared, so an additional message fails the test too.
  expect(blockersOf({ ...READY, ...change })).toEqual(blockers)
})
