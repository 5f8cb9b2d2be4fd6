/*
 * Pins down how typed dates of birth are masked, checked, converted and displayed, and which
 * emails and usernames are accepted. Checks that depend on the current day receive TODAY as an
 * argument, so the age limits don't move with the clock.
 */
import {
  dobProblem,
  dobToISO,
  formatDobDisplay,
  isDobValid,
  isUnderMinAge,
  maskDob,
} from './dateOfBirth'
import { isValidEmail, isValidUsername } from './profile'

/**
 * Months count from 0, so this is 15 June 2026 in local time.
 */
const TODAY = new Date(2026, 5, 15)

test.each([
  ['1a2b1990x5', '12/19/905'],
  ['123', '12/3'],
  ['0203200199', '02/03/2001'],
  ['1', '1'],
  ['1/5/1990', '01/05/1990'],
])('maskDob inserts the slashes into %s', (typed, masked) => {
  expect(maskDob(typed)).toBe(masked)
  // Typing key by key feeds each masked text back into the mask, so it has to cope with its own
  // slashes and end at the same text as a paste.
  expect([...typed].reduce((before, key) => maskDob(before + key), '')).toBe(masked)
})

// On TODAY, 06/15/1906 gives exactly 120 years, which still passes. The unfinished 13/1 reports
// nothing, although there is no month 13.
test.each([
  [
    'rejects a day that February doesn’t have',
    '02/29/2001',
    'That date doesn’t exist — check the month and day.',
  ],
  [
    'rejects a month after December',
    '13/01/2001',
    'That date doesn’t exist — check the month and day.',
  ],
  [
    'rejects a year before 1900',
    '01/01/1899',
    'That date doesn’t exist — check the month and day.',
  ],
  ['rejects a date in the future', '06/16/2026', 'That date is in the future.'],
  ['rejects an age of 121 years', '06/15/1905', 'Check the year.'],
  ['accepts an age of 120 years', '06/15/1906', undefined],
  ['accepts a leap day', '02/29/2000', undefined],
  ['ignores a date that is only half typed', '13/1', undefined],
])('dobProblem %s', (_case, typed, problem) => {
  expect(dobProblem(typed, TODAY)).toBe(problem)
})

test('a typed date of birth is valid only with two digits for month and day', () => {
  expect(dobToISO('1/5/1990')).toBe('1990-01-05')
  expect(isDobValid('1/5/1990', TODAY)).toBe(false)
  expect(isDobValid('01/05/1990', TODAY)).toBe(true)
})

// 2008-06-16T00:00:00Z is still 15 June in time zones west of UTC. Converted to local time there,
// it would make the player 18 a day early.
test.each([
  ['is false for a player who turns 18 today', '2008-06-15', false],
  ['is true for a player who turns 18 tomorrow', '2008-06-16', true],
  [
    'is true for a player who turns 18 tomorrow, even if the date has a time in UTC',
    '2008-06-16T00:00:00Z',
    true,
  ],
  ['is false for a typed date of exactly 18 years ago', '06/15/2008', false],
  ['is false for an invalid date', 'soon', false],
  ['is false without a date', undefined, false],
])('isUnderMinAge %s', (_case, dob, expected) => {
  expect(isUnderMinAge(dob, TODAY)).toBe(expected)
})

test('the service’s date of birth is shown in the format that players type', () => {
  expect(formatDobDisplay('1990-01-05T00:00:00Z')).toBe('01/05/1990')
  expect(formatDobDisplay(undefined)).toBe('')
})

// Spaces around the text don't count against it.
test.each([
  [isValidEmail, ' a@b.co ', true],
  [isValidEmail, 'a@b', false],
  [isValidUsername, ' ab_1 ', true],
  [isValidUsername, 'ab', false],
  [isValidUsername, 'a-b', false],
])('%p returns for "%s" the result %s', (isValid, text, expected) => {
  expect(isValid(text)).toBe(expected)
})
