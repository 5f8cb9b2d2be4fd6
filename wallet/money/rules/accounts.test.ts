/*
 * Follows an account of an unknown type through the listing, deposit, withdrawal, purchase and
 * limit rules.
 */
import type { PaymentAccount, PaymentAccountType } from '@quorvex/api'
import { getAccountDisplayLabel, getEmptyCardAccount } from '@quorvex/wallet/core'
import { filterPurchaseAccounts } from '../checkout/checkoutRules'
import { depositAccounts } from '../deposit/depositRules'
import { sortAccounts } from '../withdraw/withdrawRules'
import { paymentMethods } from './accounts'
import { railOf, railRemaining } from './walletMoney'

test('a method that only a newer service knows is listed, offered nowhere and no card', () => {
  const voucher: PaymentAccount = {
    ...getEmptyCardAccount(),
    account_type: 'voucher' as PaymentAccountType,
    status: 'active',
  }
  // Listing drops just balances and placeholders, so an unknown type stays in.
  expect(paymentMethods([voucher])).toEqual([voucher])
  expect(depositAccounts([voucher])).toEqual([])
  expect(sortAccounts([voucher])).toEqual({ receiving: [], depositOnly: [] })
  expect(filterPurchaseAccounts([voucher], [])).toEqual([])
  // On the card rail, whose limit is the only one given, 300 would be left.
  expect(railRemaining({ card_daily_limit: 300 }, railOf(voucher))).toBe(0)
  expect(getAccountDisplayLabel(voucher)).toBe('Account')
})
