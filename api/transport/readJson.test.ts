/*
 * Pins down how parsed answers are corrected: what happens to null, which strings become numbers,
 * and which texts are tidied. Most cases start as plain objects that are turned into JSON text
 * first, so they take the same route as a response body.
 */
import { readJson } from './readJson'

const read = (answer: unknown) => readJson(JSON.stringify(answer))

test('null fields become undefined, and null items are removed from arrays', () => {
  // The default for orders applies only to undefined, so it would not replace a null that was left
  // in place.
  const {
    order,
    orders = [],
    pages,
  } = read({
    order: null,
    orders: null,
    pages: [null, { next_cursor: null, items: [1, null] }],
  }) as { order?: object; orders?: object[]; pages: object[] }
  expect([order, orders]).toEqual([undefined, []])
  expect(pages).toEqual([{ next_cursor: undefined, items: [1] }])
})

test('null stays null if the key is an outcome', () => {
  // The colons keep this key from matching the pattern for field names, so its null survives.
  const answer = { portfolio_entries: { 'team:1:2:away:team:3:0': null } }
  expect(read(answer)).toEqual(answer)
})

test('a response body of null is read as null', () => {
  expect(readJson('null')).toBeNull()
})

test.each([
  ['25', 25],
  ['25.00', 25],
  ['-0.5', -0.5],
  ['.5', 0.5],
  ['0E-8', 0],
  ['', undefined],
  ['abc', undefined],
  ['1,000', undefined],
  ['0x10', undefined],
  ['Infinity', undefined],
])('the amount “%s” is read as %s', (written, amount) => {
  expect(read({ portfolio: { 'team:1': { invested: written } } })).toEqual({
    portfolio: { 'team:1': { invested: amount } },
  })
})

test('numbers in arrays and maps are converted, too', () => {
  // An unparsable item disappears from an array, but in a map its key stays with the value
  // undefined. Keys such as 12 are no field names, so they inherit the numeric treatment of
  // bid_counts.
  expect(read({ variable_options: ['3.5', '', 4], bid_counts: { 12: '2', 13: '' } })).toEqual({
    variable_options: [3.5, 4],
    bid_counts: { 12: 2, 13: undefined },
  })
})

test.each([
  [{ order_id: '0123', phone: '0123', zip: '01234', invite_code: '0123', pin: '0123' }],
  [{ legs: [{ title: '49', order_id: '7' }], contests: { 12: { title: '49' } } }],
  [{ athletes: [{ position: '9', jersey_number: '00' }], errors: { price: ['Too low'] } }],
  [{ link: { pathname: '/markets', params: { period: '01' } } }],
])('other strings stay unchanged: %j', answer => {
  // Conversion would damage these values: "0123" would turn into 123.
  expect(read(answer)).toEqual(answer)
})

test('names become one line without invisible characters, and other texts stay as they were typed', () => {
  // For the title, the two invisible characters go first, then the pair of line breaks becomes one
  // space, and trimming removes the space at the end.
  const typed = '\u202eYou won\n\n$50\u200b '
  const answer = { engagement: { title: typed, description: typed }, comments: [{ body: typed }] }
  expect(read(answer)).toEqual({
    engagement: { title: 'You won $50', description: typed },
    comments: [{ body: typed }],
  })
})
