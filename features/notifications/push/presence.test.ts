/*
 * Checks the subject of pages with one parameter, a list or none. The id "x-12a" stays whole,
 * since "12a", the part after its last hyphen, doesn't end in the digits that `idOf` looks for.
 */
import { subjectFor } from './presence'

test.each([
  ['/portfolio/order/o88', { id: 'o88' }, 'order:88'],
  ['/markets/home-at-away-g45', { contest_id: 'home-at-away-g45' }, 'contest:team:45'],
  ['/markets/market/x-12a', { market_id: 'x-12a' }, 'market:x-12a'],
  ['/markets/parlays', {}, null],
  ['/contests/squares:812', { engagement_key: 'squares:812' }, 'engagement:squares:812'],
  ['/player/900002', { id: ['900002'] }, 'player:900002'],
  ['/wallet', {}, 'wallet'],
  ['/verify-identity', {}, 'account.security'],
  ['/markets', {}, null],
])('the subject of the page %s with the parameters %j is %s', (path, params, subject) => {
  expect(subjectFor(path, params)).toBe(subject)
})
