import type { IconName } from '@quorvex/ui'

type Tab = { label: string; href: `/${string}`; icon: IconName; match: string }

export const NAV: Tab[] = [
  { label: 'Markets', href: '/markets', icon: 'trending-up', match: 'markets' },
  { label: 'Contests', href: '/contests', icon: 'trophy', match: 'contests' },
  { label: 'Portfolio', href: '/portfolio', icon: 'briefcase', match: 'portfolio' },
]

/** Screens with a header of their own. */
export const APP_BAR_HIDDEN = ['/wallet', '/quick-deposit']

const ACCOUNT_FAMILY = ['/account', '/change-password', '/verify-identity']

/** "/walletx" begins with "/wallet", yet lies elsewhere. */
export function isUnder(path: string, root: string): boolean {
  return path === root || path.startsWith(`${root}/`)
}

export function showsBrand(path: string): boolean {
  // What the router says until it has read the address: most visits begin on the markets.
  if (path === '/') return true
  return NAV.some(tab => tab.href === path) || ACCOUNT_FAMILY.some(root => isUnder(path, root))
}

/** Where "Back" leads when nothing was open before. */
export function fallbackRoot(path: string): `/(tabs)/${string}` {
  const tab = NAV.find(({ href }) => isUnder(path, href))
  return `/(tabs)/${tab?.match ?? 'markets'}`
}
