import { APP_BAR_HIDDEN, fallbackRoot, isUnder, showsBrand } from './navigation'

test.each([
  ['/', true],
  ['/markets', true],
  ['/markets/parlays', false],
  ['/account/privacy', true],
  ['/accounts', false],
  ['/h2h', false],
])('the brand shows on %s: %s', (path, expected) => {
  expect(showsBrand(path)).toBe(expected)
})

test.each([
  ['/portfolio/order/7', '/(tabs)/portfolio'],
  ['/markets/market/7', '/(tabs)/markets'],
  ['/h2h', '/(tabs)/markets'],
])('back from %s without a past leads to %s', (path, root) => {
  expect(fallbackRoot(path)).toBe(root)
})

test('the bar hides on the wallet, not on what begins like it', () => {
  const isHidden = (path: string) => APP_BAR_HIDDEN.some(root => isUnder(path, root))
  expect(['/wallet', '/quick-deposit/card', '/walletx'].map(isHidden)).toEqual([true, true, false])
})
