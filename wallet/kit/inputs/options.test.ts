/*
 * Checks how getPageOptions matches a query against labels and how it cuts the matches into pages.
 */
import { getPageOptions } from './options'

const toOptions = (...labels: string[]) => labels.map(label => ({ value: label, label }))
const CARDS = toOptions('Visa', 'Discover', 'Amex')
const MANY = toOptions(...Array.from({ length: 25 }, (_, index) => `Option ${index}`))

test.each([
  ['vi', ['Visa']],
  [' vi', []],
  ['  ', ['Visa', 'Discover', 'Amex']],
])('a search for "%s" finds %j', (query, found) => {
  // The query is not trimmed before matching, so a leading space finds nothing, but a blank query
  // returns the whole list.
  expect(getPageOptions(CARDS, { query, page: 1 }).rows.map(({ label }) => label)).toEqual(found)
})

test('the last page of a list contains the remaining options', () => {
  const lastPage = getPageOptions(MANY, { query: '', page: 3, itemsPerPage: 10 })
  // Page 3 starts at (3 - 1) * 10 = 20 and holds the last 5 of 25 options.
  expect(lastPage).toEqual({ rows: MANY.slice(20), pages: 3 })
  expect(getPageOptions(MANY.slice(0, 10), { query: '', page: 1, itemsPerPage: 10 }).pages).toBe(1)
})
