/*
 * Checks the rules that decide who can pay, what it costs and what still stands in the way. Small
 * builders create accounts and a deposit item, and each case overrides only the details it is
 * about. Orders come from the same function that builds deposits, so the rules run on realistic
 * input.
 */
import type { CatalogItem, PaymentAccount } from '@quorvex/api'
import { getEmptyACHDetail, getEmptyCardAccount, getEmptyCardDetail } from '@quorvex/wallet/core'
import { buildDepositOrder } from '../transfers/transferOrders'
import { checkoutBlockers, filterPurchaseAccounts, recalcFees } from './checkoutRules'

const DEPOSIT: CatalogItem = { item_id: '1', identifier: 'deposit' }

/**
 * The details are spread last, so they replace the defaults. Without any, the result is an active
 * card.
 */
const account = (account_id: string, details: Partial<PaymentAccount> = {}): PaymentAccount => ({
  ...getEmptyCardAccount(),
  account_id,
  status: 'active',
  create_datetime: '2026-01-01T00:00:00Z',
  ...details,
})
const bank = (account_id: string, details: Partial<PaymentAccount> = {}) =>
  account(account_id, {
    account_type: 'ach',
    ach_detail: { ...getEmptyACHDetail(), ach_type: 'ibf', instant_allowed: true },
    ...details,
  })

/**
 * The order is mixed on purpose to show the sorting: the wallet is newer than the card but must
 * come before it, while the older bank precedes the newer one. The account with the status
 * redirect isn't active and appears in no expected list.
 */
const ACCOUNTS = [
  account('paypal', { account_type: 'paypal' }),
  account('card'),
  bank('newer bank', { create_datetime: '2026-02-01T00:00:00Z' }),
  bank('bank'),
  bank('slow bank', { ach_detail: getEmptyACHDetail(), create_datetime: '2026-03-01T00:00:00Z' }),
  account('wallet', { account_type: 'quorvex', create_datetime: '2026-04-01T00:00:00Z' }),
  account('default', { default_account: true }),
  bank('pending', { status: 'redirect' }),
]

test.each<[string, Partial<CatalogItem>, string[]]>([
  [
    'all active accounts can pay for a deposit: the default one is first, and banks come before cards',
    {},
    ['default', 'bank', 'newer bank', 'slow bank', 'wallet', 'card', 'paypal'],
  ],
  [
    'only banks with instant transfers can receive an instant withdrawal',
    { identifier: 'instant_withdraw' },
    ['bank', 'newer bank'],
  ],
  [
    'only cards can pay for an item that is restricted to cards',
    { restricted_account_types: ['card'] },
    ['default', 'card'],
  ],
  [
    'no account can pay for an item that is restricted to two different kinds',
    { restricted_account_types: ['card', 'ach'] },
    [],
  ],
])('%s', (_who, item, ids) => {
  const offered = filterPurchaseAccounts(ACCOUNTS, [{ ...DEPOSIT, ...item }])
  expect(offered.map(({ account_id }) => account_id)).toEqual(ids)
})

test.each([
  ['that of the account if higher', 100, 0.045, {}, 4.5, 104.5],
  ['that of the item, unrounded, if higher', 25, 0.025, { processing_fee: 0.029 }, 0.725, 25.725],
  ['rounded up from half a cent', 37, 0.015, {}, 0.56, 37.56],
  ['zero if the item is free', 100, 0.045, { no_fees: true }, 0, 100],
])('the fee of an order is %s', (_what, amount, transaction_fee, terms, fee, total) => {
  const item = { ...DEPOSIT, ...terms }
  const payer = account('card', { transaction_fee })
  const order = recalcFees(buildDepositOrder(item, payer, amount), [item], payer)
  // Ten decimals allow for floating-point error but still tell 0.725 from 0.73.
  expect(order.fee_1_amount).toBeCloseTo(fee, 10)
  expect(order.total_amount).toBeCloseTo(total, 10)
})

test('a card payment needs the security code, an address and the location, but PayPal needs no address', () => {
  const item = { ...DEPOSIT, billing_address_required: true, location_required: true }
  const card = account('card', { card_detail: { ...getEmptyCardDetail(), card_brand: 'AMEX' } })
  const order = buildDepositOrder(item, card, 25)
  const blockers = (payer: PaymentAccount | undefined, code: string, location?: object) =>
    checkoutBlockers({
      order,
      items: [item],
      account: payer,
      code,
      location,
      restraints: { now: 0 },
    })
  // Without an account, the missing address and code aren't reported yet.
  expect(blockers(undefined, '')).toEqual(['Please select an account'])
  // Three digits are too few for this card brand, and a location object without any details counts
  // as missing.
  expect(blockers(card, '123', {})).toEqual([
    'Billing address is required',
    'CVV is not valid',
    'Location is required for an item being purchased',
  ])
  // With no location passed at all, no location blocker is expected.
  expect(blockers(card, '1234')).toEqual(['Billing address is required'])
  expect(blockers(account('paypal', { account_type: 'paypal' }), '')).toEqual([])
})
