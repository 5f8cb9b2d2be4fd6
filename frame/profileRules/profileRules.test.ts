import {
  dobProblem,
  dobToISO,
  formatDobDisplay,
  isDobValid,
  isUnderMinAge,
  maskDob,
} from './dateOfBirth'
import { isValidEmail, isValidUsername } from './profile'

const TODAY = new Date(2026, 5, 15)

test.each([
  ['1a2b1990x5', '12/19/905'],
  ['123', '12/3'],
  ['0203200199', '02/03/2001'],
  ['1', '1'],
  ['1/5/1990', '01/05/1990'],
])('maskDob sets the slashes of %s', (typed, masked) => {
  expect(maskDob(typed)).toBe(masked)
  expect([...typed].reduce((before, key) => maskDob(before + key), '')).toBe(masked)
})

test.each([
  ['a day that February lacks', '02/29/2001', 'That date doesn’t exist — check the month and day.'],
  ['a month that is none', '13/01/2001', 'That date doesn’t exist — check the month and day.'],
  ['a year before 1900', '01/01/1899', 'That date doesn’t exist — check the month and day.'],
  ['tomorrow', '06/16/2026', 'That date is in the future.'],
  ['121 years ago', '06/15/1905', 'Check the year.'],
  ['120 years ago', '06/15/1906', undefined],
  ['a leap day', '02/29/2000', undefined],
  ['a date half typed', '13/1', undefined],
])('dobProblem of %s', (_case, typed, problem) => {
  expect(dobProblem(typed, TODAY)).toBe(problem)
})

test('a date needs both digits of month and day to be valid', () => {
  expect(dobToISO('1/5/1990')).toBe('1990-01-05')
  expect(isDobValid('1/5/1990', TODAY)).toBe(false)
  expect(isDobValid('01/05/1990', TODAY)).toBe(true)
})

test.each([
  ['turns 18 today', '2008-06-15', false],
  ['turns 18 tomorrow', '2008-06-16', true],
  ['turns 18 tomorrow, with a time in UTC', '2008-06-16T00:00:00Z', true],
  ['typed, 18 today', '06/15/2008', false],
  ['has an unreadable date', 'soon', false],
  ['gave none', undefined, false],
])('isUnderMinAge of a player who %s', (_case, dob, expected) => {
  expect(isUnderMinAge(dob, TODAY)).toBe(expected)
})

test('the service’s date is shown as it is typed', () => {
  expect(formatDobDisplay('1990-01-05T00:00:00Z')).toBe('01/05/1990')
  expect(formatDobDisplay(undefined)).toBe('')
})

test.each([
  [isValidEmail, ' a@b.co ', true],
  [isValidEmail, 'a@b', false],
  [isValidUsername, ' ab_1 ', true],
  [isValidUsername, 'ab', false],
  [isValidUsername, 'a-b', false],
])('%p of "%s" is %s', (isValid, text, expected) => {
  expect(isValid(text)).toBe(expected)
})
