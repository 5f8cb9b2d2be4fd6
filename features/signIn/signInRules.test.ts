/*
 * Pins down the pure rules behind the sign-in forms: phone formatting, identifier detection, the
 * path opened afterwards and password checks.
 */
import { PASSWORD_RULES, passwordProblem } from './fields/passwords'
import { formatPhone, identifierAttribute, identifierValue, isValidPhone } from './identifiers'
import { safeNextPath } from './nextPath'

// Brackets appear from the fourth digit, and digits after the tenth are dropped. The last row
// covers deleting backwards: with three digits left, the punctuation must go too.
test.each([
  ['555', '555'],
  ['5551', '(555) 1'],
  ['5551234', '(555) 123-4'],
  ['(555) 123-45678', '(555) 123-4567'],
  ['(555) ', '555'],
])('a phone number typed as "%s" is shown as "%s"', (typed, shown) => {
  expect(formatPhone(typed)).toBe(shown)
})

test('a valid phone number has ten digits', () => {
  expect(isValidPhone('(555) 123-4567')).toBe(true)
  expect(isValidPhone('(555) 123-456')).toBe(false)
})

// Seven digits aren't enough for a phone number, so "555-1234" stays a username with its hyphen. A
// typed country code is kept.
test.each([
  [' rosa@home ', 'email', 'rosa@home'],
  ['+1 (555) 123-4567', 'phone', '15551234567'],
  ['555.123.4567', 'phone', '5551234567'],
  ['555-1234', 'username', '555-1234'],
  [' rosa ', 'username', 'rosa'],
])('the identifier "%s" is sent as the %s "%s"', (typed, attribute, sent) => {
  expect(identifierAttribute(typed)).toBe(attribute)
  expect(identifierValue(typed)).toBe(sent)
})

// Anything but a plain path within the app falls back to the markets. Encoded input is judged
// after decoding, and a repeated query name keeps its first value.
test.each([
  ['%2Fjoin%2Fabc', '/join/abc'],
  [' /portfolio?focus=7 ', '/portfolio?focus=7'],
  ['/markets?q=a&q=b', '/markets?q=a'],
  ['//other.example', '/(tabs)/markets'],
  ['/\\other.example', '/(tabs)/markets'],
  ['%2F%2Fother.example', '/(tabs)/markets'],
  ['https://other.example', '/(tabs)/markets'],
  ['/join%0aabc', '/(tabs)/markets'],
  ['/50%', '/(tabs)/markets'],
  ['', '/(tabs)/markets'],
  [undefined, '/(tabs)/markets'],
  [['/one', '/two'], '/(tabs)/markets'],
])('after signing in, a link with the next page %j opens %s', (next, path) => {
  expect(safeNextPath(next)).toBe(path)
})

test.each([
  ['abcdefgh', ['length']],
  ['abc1', ['number']],
  ['abc def-1', ['length', 'number', 'special']],
])('the password "%s" meets only the rules %j', (password, passed) => {
  expect(PASSWORD_RULES.filter(rule => rule.test(password)).map(({ key }) => key)).toEqual(passed)
})

// "ÿ" is the last Latin-1 character and passes, while "Ω" lies beyond it. The emoji takes two
// UTF-16 units but must be named whole.
test('a password with a character that signing in can’t send is refused, and the error names the character', () => {
  expect(passwordProblem('Señor-Ω-1')).toContain('“Ω”')
  expect(passwordProblem('Señor-ÿ-1')).toBeUndefined()
  expect(passwordProblem('ten😀pins1')).toContain('“😀”')
})
