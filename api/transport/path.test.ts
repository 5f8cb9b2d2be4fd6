/*
 * Checks that an id placed in a path template cannot change the rest of the URL. Ordinary ids must
 * come through unchanged, special characters must come out percent-encoded, and ids that are dot
 * segments must throw.
 */
import { encodedPath, path } from './path'

test.each([
  ['100042', '100042'],
  ['team:100042,100043', 'team:100042,100043'],
  ['a/../../admin', 'a%2F..%2F..%2Fadmin'],
  ['1?status=active', '1%3Fstatus=active'],
  ['1#top', '1%23top'],
  ['%2e%2e', '%252e%252e'],
  ['..\\admin', '..%5Cadmin'],
  ['.\n.', '.%0A.'],
  ['José', 'Jos%C3%A9'],
])('the id %j stays within its path segment', (id, segment) => {
  // The tag returns a function, so the trailing call is what builds the text.
  const text = path`/v1/items/${id}/parts`()
  expect(text).toBe(`/v1/items/${segment}/parts`)
  // The URL parser resolves dot segments and drops line breaks, so an equal pathname proves that
  // it found nothing left to rewrite.
  expect(new URL(text, 'https://service.example').pathname).toBe(text)
})

test('encodedPath escapes all special characters', () => {
  expect(encodedPath`/v2/threads/${'contest'}/${'team:7/a b'}`()).toBe(
    '/v2/threads/contest/team%3A7%2Fa%20b',
  )
})

// The builder is passed uncalled, because the error is thrown when it runs, not when the template
// is evaluated.
test.each(['.', '..'])('a path with the id %j is refused', id => {
  expect(path`/v1/items/${id}`).toThrow('This link is not valid')
  expect(encodedPath`/v1/items/${id}`).toThrow('This link is not valid')
})
