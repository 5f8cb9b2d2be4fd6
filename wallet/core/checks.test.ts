import type { PaymentAccount } from '@quorvex/api'
import { getAccountDisplayLabel, sortByDefault } from './accountLabels'
import { validateACH } from './banks'
import { validateCardNumber, validateCVV, validateExpiry } from './cards'
import { formatCurrency, formatFeePercentage, validateAmount } from './formats'
import { getEmptyAddress, getEmptyCryptoAccount, getEmptyCryptoDetail } from './records'
import { validateAddress } from './validateAddress'

const ADDRESS = { ...getEmptyAddress(), street: '1 Pier Road', city: 'Albany' }
const MID_JUNE = new Date(2026, 5, 15)

test.each([
  ['a card typed in groups', validateCardNumber('4111 1111 1111 1111'), undefined],
  ['a letter', validateCardNumber('4111 1111 1111 111x'), 'Card number must contain only digits'],
  ['a short VISA', validateCardNumber('411111111111111'), 'Card number must be 16 digits'],
  ['a long AMEX', validateCardNumber('3782822463100055'), 'Card number must be 15 digits'],
  ['an AMEX code of three', validateCVV('123', 'AMEX'), 'CVV must be 4 digits'],
  ['this month', validateExpiry('06', '2026', MID_JUNE), undefined],
  ['last month', validateExpiry('05', '2026', MID_JUNE), 'Card is expired'],
  ['month 13', validateExpiry('13', '2026', MID_JUNE), 'Invalid expiration month'],
  ['two digits of a year', validateExpiry('12', '26', MID_JUNE), 'Invalid expiration year'],
  ['a bank', validateACH('021000021', '1234'), undefined],
  ['a slip in the routing number', validateACH('021000031', '1234'), 'Routing number is not valid'],
  ['eight digits', validateACH('02100002', '1234'), 'Routing number must be 9 digits'],
  [
    'a long account',
    validateACH('021000021', '1'.repeat(18)),
    'Account number must be 4-17 digits',
  ],
  ['the minimum', validateAmount(25, 25), undefined],
  ['a cent less', validateAmount(24.99, 25), 'Minimum amount is $25.00'],
  ['too much', validateAmount(51, 25, 50), 'Maximum amount is $50.00'],
  ['no street', validateAddress(getEmptyAddress()), 'Street is required'],
  ['an address', validateAddress({ ...ADDRESS, state: 'ny ', zip: '12207-1234' }), undefined],
  [
    'a state with a slip',
    validateAddress({ ...ADDRESS, state: 'COLORODO', zip: '80014' }),
    'State must be a 2-letter code',
  ],
])('%s is answered', (_case, { error }, expected) => {
  expect(error).toBe(expected)
})

test('money and fees are written in full', () => {
  expect([10.125, -3].map(formatCurrency)).toEqual(['$10.13', '$-3.00'])
  expect([0.045, 0].map(formatFeePercentage)).toEqual(['4.5%', '0.0%'])
})

test('a method without a name is called by what it is, and the default one comes first', () => {
  const crypto_detail = { ...getEmptyCryptoDetail(), masked_address: '0x12…cdef' }
  const crypto: PaymentAccount = { ...getEmptyCryptoAccount(), crypto_detail }
  const card: PaymentAccount = { ...crypto, account_type: 'card', default_account: true }
  expect(sortByDefault([crypto, card]).map(getAccountDisplayLabel)).toEqual([
    'Account',
    'USDC on Polygon 0x12…cdef',
  ])
})
