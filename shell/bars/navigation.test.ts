/*
 * Pins down how a path chooses between brand, back button and no bar, mostly at the edges of the
 * matching rules.
 */
import { fallbackRoot, isUnder, PAGES_WITHOUT_APP_BAR, showsBrand } from './navigation'

test.each(['/', '/markets', '/account/privacy'])('the app bar shows the brand on %s', path => {
  expect(showsBrand(path)).toBe(true)
})

// "/accounts" begins like "/account" but isn't below it, and "/markets/parlays" is below a tab
// without being its first page.
test.each(['/markets/parlays', '/accounts', '/h2h'])(
  'the app bar shows a back button instead of the brand on %s',
  path => {
    expect(showsBrand(path)).toBe(false)
  },
)

// "/h2h" belongs to no tab, so it takes the default.
test.each([
  ['/portfolio/order/7', '/(tabs)/portfolio'],
  ['/markets/market/7', '/(tabs)/markets'],
  ['/h2h', '/(tabs)/markets'],
])('"Back" on %s leads to %s if no other page was open before', (path, root) => {
  expect(fallbackRoot(path)).toBe(root)
})

test('the app bar is hidden on the wallet’s pages, but not on /walletx', () => {
  const isHidden = (path: string) => PAGES_WITHOUT_APP_BAR.some(root => isUnder(path, root))
  expect(['/wallet', '/quick-deposit/card', '/walletx'].map(isHidden)).toEqual([true, true, false])
})
