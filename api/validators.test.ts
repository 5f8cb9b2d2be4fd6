/*
 * Exercises the validators from single values up to whole sign-in requests. The tables give an
 * input and the exact message expected, with undefined standing for a valid input, so a change of
 * wording or of the order of checks shows up here.
 */
import {
  formatPhone,
  isAttributeValid,
  isEmailValid,
  isPasswordValid,
  isPhoneValid,
  isStrategyValid,
  isUsernameValid,
  processPhone,
  validateAllAttributes,
} from './validators'

test.each([
  ['(555) 123-4567', '555-123-4567'],
  ['15551234567', '1-555-123-4567'],
  ['25551234567', '25551234567'],
  ['+44 20 7946 0958', '+44 20 7946 0958'],
])('formatPhone(%j) returns %j', (text, formatted) => {
  // Only ten digits, or eleven that start with 1, are regrouped. The other two numbers come back
  // exactly as typed, including the spaces and the plus sign.
  expect(formatPhone(text)).toBe(formatted)
})

test('processPhone ignores all characters but digits', () => {
  expect(processPhone('555.123.4567')).toEqual({
    formatted: '555-123-4567',
    unformatted: '5551234567',
  })
  // Too short to be grouped, so the formatted value falls back to the bare digits. The plus sign
  // is gone because processPhone formats the stripped text, not the typed one.
  expect(processPhone('+12')).toEqual({ formatted: '12', unformatted: '12' })
})

const INVALID_EMAIL = 'Please enter a valid email address'
const INVALID_USERNAME = 'Username can only contain letters, numbers, underscores, and hyphens'

// Some rows depend on the order of checks: eight spaces are long enough for a password but count
// as blank first. The address with a leading space is refused because nothing is trimmed before
// matching.
test.each([
  [isEmailValid, ' ', 'Email is required'],
  [isEmailValid, 'ada@example', INVALID_EMAIL],
  [isEmailValid, ' ada@example.com', INVALID_EMAIL],
  [isEmailValid, 'ada@GMIAL.com', 'Did you mean @gmail.com?'],
  [isEmailValid, 'ada@mail.example.com', undefined],
  [isPhoneValid, '', 'Phone number is required'],
  [isPhoneValid, '1 (555) 123-4567', 'Phone number must be 10 digits'],
  [isPhoneValid, '155-123-4567', 'Invalid area code'],
  [isPhoneValid, '555-123-4567', undefined],
  [isUsernameValid, 'ab', 'Username must be at least 3 characters'],
  [isUsernameValid, 'a'.repeat(20), undefined],
  [isUsernameValid, 'a'.repeat(21), 'Username must be less than 20 characters'],
  [isUsernameValid, 'ada lovelace', INVALID_USERNAME],
  [isPasswordValid, ' '.repeat(8), 'Password is required'],
  [isPasswordValid, 'seven77', 'Password must be at least 8 characters'],
  [isPasswordValid, 'eight888', undefined],
])('%p called with %j returns the error %j', (validate, value, error) => {
  expect(validate(value)).toEqual(error ? { valid: false, error } : { valid: true })
})

// Names lose their underscore in the message, while other attributes are quoted with the spelling
// that was passed in. An optional field is excused only when blank, so "ada" is still checked as
// an email.
test.each([
  ['last_name', '', false, 'last name is required'],
  ['Zip_code', '', false, 'Zip_code is required'],
  ['zip_code', '', true, undefined],
  ['EMAIL', 'ada', true, INVALID_EMAIL],
])('isAttributeValid(%j, %j, %j) returns the error %j', (attribute, value, optional, error) => {
  expect(isAttributeValid(attribute, value, optional).error).toBe(error)
})

describe('a sign-in strategy', () => {
  // Without an optional flag, the field is required.
  const phone = { auth_identifier: { attribute: 'phone' }, label: 'Mobile' }
  const email = { auth_identifier: { attribute: 'email' }, label: 'E-mail', optional: true }
  const complete = {
    auth_strategy_id: '3',
    device_id: 'install-1',
    attributes: [{ attribute: 'phone', value: '5551234567' }],
  }

  // Each failing row breaks one part of the complete request. The missing phone number is reported
  // by its label, "Mobile", not by the message of the phone validator.
  test.each([
    ['accepts a complete request', complete, undefined],
    ['requires the phone number', { ...complete, attributes: [] }, 'Mobile is required'],
    [
      'refuses an invalid phone number',
      { ...complete, attributes: [{ attribute: 'phone', value: '5' }] },
      'Phone number must be 10 digits',
    ],
    [
      'requires the id of the strategy',
      { ...complete, auth_strategy_id: '' },
      'Authentication strategy is required',
    ],
    [
      'requires the id of the device',
      { ...complete, device_id: undefined },
      'Device ID is required',
    ],
  ])('%s', (_case, request, error) => {
    expect(isStrategyValid(request, [phone, email]).error).toBe(error)
  })

  // The empty nickname would fail as required if it weren't skipped. The absent phone number
  // causes no error here, because only the attributes passed in are visited.
  test('checks optional fields that are filled in, and ignores fields that it doesn’t use', () => {
    const attributes = [
      { attribute: 'nickname', value: '' },
      { attribute: 'email', value: 'ada' },
    ]
    expect(validateAllAttributes(attributes, [phone, email]).error).toBe(INVALID_EMAIL)
  })
})
