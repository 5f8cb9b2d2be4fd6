/*
 * Checks how card input is cleaned, formatted, validated and turned into records. The `caret`
 * arguments stand for the cursor position just after an edit, so these cases cover typing in the
 * middle of a value as well as pasting and autofill.
 */
import { getEmptyAddress } from '@quorvex/wallet/core'
import {
  cardProblems,
  cleanCodeInput,
  cleanExpiryInput,
  createCardRecords,
  formatExpiry,
  groupCardNumber,
} from './cardEntry'

test.each([
  ['4111-1111 1111-1111 2222', '4111 1111 1111 1111'],
  ['41111', '4111 1'],
  ['4111', '4111'],
  ['378282246310005999', '3782 822463 10005'],
  ['37828', '3782 8'],
])('the card number %s is formatted as %s', (typed, shown) => {
  expect(groupCardNumber(typed)).toBe(shown)
})

test.each([
  ['0', '0'],
  ['04', '04'],
  ['042', '04/2'],
  ['04/29', '04/29'],
  ['04/2029', '04/29'],
  ['4/29', '04/29'],
])('the expiry date %s is formatted as %s', (typed, shown) => {
  expect(formatExpiry(cleanExpiryInput(typed))).toBe(shown)
})

test('the month of an expiry date can be corrected digit by digit', () => {
  // Deleting the 2 of "12/29" leaves "1/29" with the caret at 1, so the month isn't padded to "01"
  // as in "4/29" above. Typing the 2 again gives "122/9", whose digits 1229 read "12/29".
  expect(formatExpiry(cleanExpiryInput('1/29', 1))).toBe('12/9')
  expect(formatExpiry(cleanExpiryInput('122/9', 2))).toBe('12/29')
})

test.each([
  ['4111 19111 1111 1111', 7, '4111 1111 1111 1111'],
  ['33782 822463 10005', 1, '3782 822463 10005'],
  ['34111 1111 1111 1111', 1, '4111 1111 1111 1111'],
])('a complete number takes no more digits: %s, caret at %i, stays %s', (typed, caret, shown) => {
  // The digit just before the caret is dropped, not the last one. In the third case, keeping the
  // typed 3 would also make the number start with 34, as an Amex number does.
  expect(groupCardNumber(typed, caret)).toBe(shown)
})

test('a security code that is too long for the new card number is reported, not truncated', () => {
  // An Amex number allows four digits, so the code becomes "1234". The Visa number below allows
  // only three.
  const code = cleanCodeInput('12345', '3782')
  const card = { number: '4111 1111 1111 1111', expiry: '1299', code }
  expect(cardProblems(card)).toEqual({ code: 'CVV must be 3 digits' })
  expect(cardProblems({ ...card, code: '123' })).toEqual({})
})

test('a card is sent without the spaces in its number, and its label has only the last four digits', () => {
  const player = { first_name: ' Ada ', last_name: 'Low' } as Parameters<
    typeof createCardRecords
  >[1]
  const address = { ...getEmptyAddress(), player_address_id: '7' }
  const entry = { number: '4111 1111 1111 1234', expiry: '0431', code: '123' }
  const [account, card] = createCardRecords(entry, player, address)
  // The fee isn't set by `createCardRecords`. It comes from the empty account that the record
  // starts with.
  expect(account).toMatchObject({
    account_label: 'VISA ****1234',
    transaction_fee: 0.045,
    default_billing_address_id: '7',
  })
  expect(card).toMatchObject({
    card_number: '4111111111111234',
    expiration_date: '2031-04-01T12:00:00.000Z',
    cvv: '123',
    first_name: 'Ada',
    last_name: 'Low',
    card_brand: 'VISA',
  })
})
