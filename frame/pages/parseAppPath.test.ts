/*
 * Checks that paths of the app come back unchanged and other values give undefined.
 */
import { parseAppPath } from './parseAppPath'

test.each(['/', '/portfolio', '/(tabs)/markets/[contest_id]', '/portfolio?focus=7&back=//x'])(
  'the URL %j is accepted as a page of the app',
  address => {
    expect(parseAppPath(address)).toBe(address)
  },
)

// `['/portfolio']` reaches the test as an array, because the other rows aren't arrays, and is
// rejected for its type.
test.each([
  'javascript:alert(1)',
  ' javascript:alert(1)',
  'http://other.example',
  'mailto:rosa@other.example',
  '//other.example',
  '/\\other.example',
  '/\t/other.example',
  '/[any]/other.example',
  'portfolio',
  '../portfolio',
  '',
  undefined,
  ['/portfolio'],
])('the URL %j is rejected', address => {
  expect(parseAppPath(address)).toBeUndefined()
})
