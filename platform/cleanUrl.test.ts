/*
 * Compares URLs with their cleaned form: the first of several equal parameter names wins, even if
 * a later one is percent-encoded (`%71` is `q`), and emoji become `_` in the path but stay in the
 * query.
 */
import { cleanUrl } from './cleanUrl'

test.each([
  ['/markets?league_id=12&q=a%26b#top', '/markets?league_id=12&q=a%26b#top'],
  ['/markets?q=a&league_id=12&q=b&%71=c', '/markets?q=a&league_id=12'],
  ['quorvex://phone?ref=ann&ref=bob', 'quorvex://phone?ref=ann'],
  ['/markets?toString=3&%76alueOf=3&league_id=12', '/markets?league_id=12'],
  ['/s/order/%F0%9F%98%80?ref=%F0%9F%98%80', '/s/order/_?ref=%F0%9F%98%80'],
  ['/s/order/cup-😀-o12', '/s/order/cup-_-o12'],
])('the URL %s is cleaned to %s', (url, clean) => {
  expect(cleanUrl(url)).toBe(clean)
})
