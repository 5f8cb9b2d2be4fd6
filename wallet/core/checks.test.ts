/*
 * Checks the wallet's validators, formatters and account labels, none of which needs a rendered
 * component or a request. The validators share one table, because each returns the same kind of
 * result; formatting and labels have tests of their own.
 */
import type { PaymentAccount } from '@quorvex/api'
import { getAccountDisplayLabel, sortByDefault } from './accountLabels'
import { validateACH } from './banks'
import { validateCardNumber, validateCVV, validateExpiry } from './cards'
import { formatCurrency, formatFeePercentage, validateAmount } from './formats'
import { getEmptyAddress, getEmptyCryptoAccount, getEmptyCryptoDetail } from './records'
import { validateAddress } from './validateAddress'

/**
 * Leaves the state and the ZIP code to the cases that use it.
 */
const ADDRESS = { ...getEmptyAddress(), street: '1 Pier Road', city: 'Albany' }
/**
 * Months count from 0, so 5 is June. A fixed day keeps the expiry cases independent of the date on
 * which the tests run.
 */
const MID_JUNE = new Date(2026, 5, 15)

// Each row holds a title, the result of a check that runs while the table is being built, and the
// expected error, where undefined means accepted. For the routing numbers, the digits are weighted
// 3, 7, 1 in turn: 021000021 gives 14 + 1 + 14 + 1 = 30, a multiple of 10, while 021000031 gives
// 14 + 1 + 21 + 1 = 37. For the expiry dates, 06/2026 lasts until 1 July, after the fixed day, and
// 05/2026 ended on 1 June.
test.each([
  ['a card number may contain spaces', validateCardNumber('4111 1111 1111 1111'), undefined],
  [
    'a card number with a letter is refused',
    validateCardNumber('4111 1111 1111 111x'),
    'Card number must contain only digits',
  ],
  [
    'a VISA number with 15 digits is refused',
    validateCardNumber('411111111111111'),
    'Card number must be 16 digits',
  ],
  [
    'an AMEX number with 16 digits is refused',
    validateCardNumber('3782822463100055'),
    'Card number must be 15 digits',
  ],
  ['an AMEX security code needs four digits', validateCVV('123', 'AMEX'), 'CVV must be 4 digits'],
  [
    'a card is still valid in the month in which it expires',
    validateExpiry('06', '2026', MID_JUNE),
    undefined,
  ],
  [
    'a card that expired last month is refused',
    validateExpiry('05', '2026', MID_JUNE),
    'Card is expired',
  ],
  [
    'an expiry month of 13 is refused',
    validateExpiry('13', '2026', MID_JUNE),
    'Invalid expiration month',
  ],
  [
    'an expiry year needs four digits',
    validateExpiry('12', '26', MID_JUNE),
    'Invalid expiration year',
  ],
  ['a valid bank account is accepted', validateACH('021000021', '1234'), undefined],
  [
    'a routing number with a wrong digit is refused',
    validateACH('021000031', '1234'),
    'Routing number is not valid',
  ],
  [
    'a routing number with eight digits is refused',
    validateACH('02100002', '1234'),
    'Routing number must be 9 digits',
  ],
  [
    'an account number with 18 digits is refused',
    validateACH('021000021', '1'.repeat(18)),
    'Account number must be 4-17 digits',
  ],
  ['the minimum amount is accepted', validateAmount(25, 25), undefined],
  [
    'an amount a cent below the minimum is refused',
    validateAmount(24.99, 25),
    'Minimum amount is $25.00',
  ],
  [
    'an amount above the maximum is refused',
    validateAmount(51, 25, 50),
    'Maximum amount is $50.00',
  ],
  ['an address needs a street', validateAddress(getEmptyAddress()), 'Street is required'],
  [
    'an address may have a lower-case state and a long ZIP code',
    validateAddress({ ...ADDRESS, state: 'ny ', zip: '12207-1234' }),
    undefined,
  ],
  [
    'an address with a misspelt state is refused',
    validateAddress({ ...ADDRESS, state: 'COLORODO', zip: '80014' }),
    'State must be a 2-letter code',
  ],
])('%s', (_case, { error }, expected) => {
  expect(error).toBe(expected)
})

test('amounts are formatted with cents, and fees with one decimal', () => {
  // 10.125 has an exact binary form, so it is a true tie and rounds up. A value such as 1.005 is
  // stored slightly lower and would give $1.00. The minus sign follows the dollar sign because the
  // symbol is put in front of the finished number.
  expect([10.125, -3].map(formatCurrency)).toEqual(['$10.13', '$-3.00'])
  expect([0.045, 0].map(formatFeePercentage)).toEqual(['4.5%', '0.0%'])
})

test('the default method comes first, and a method without a label is named after its details', () => {
  // The card copies the crypto account's details and changes only its type and default flag. No
  // label can be derived for it, so it shows the fallback 'Account', and it moves ahead of the
  // crypto account although it is passed second.
  const crypto_detail = { ...getEmptyCryptoDetail(), masked_address: '0x12…cdef' }
  const crypto: PaymentAccount = { ...getEmptyCryptoAccount(), crypto_detail }
  const card: PaymentAccount = { ...crypto, account_type: 'card', default_account: true }
  expect(sortByDefault([crypto, card]).map(getAccountDisplayLabel)).toEqual([
    'Account',
    'USDC on Polygon 0x12…cdef',
  ])
})
