import type { IconName } from '@quorvex/ui'

type Tab = { label: string; href: `/${string}`; icon: IconName; match: string }

export const NAV: Tab[] = [
  { label: 'Markets', href: '/markets', icon: 'trending-up', match: 'markets' },
  { label: 'Contests', href: '/contests', icon: 'trophy', match: 'contests' },
  { label: 'Portfolio', href: '/portfolio', icon: 'briefcase', match: 'portfolio' },
]

/** Pages that have a header of their own instead of the app bar. */
export const APP_BAR_HIDDEN = ['/wallet', '/quick-deposit']

const ACCOUNT_FAMILY = ['/account', '/change-password', '/verify-identity']

/** Whether a path is this root or a page below it. "/walletx" isn't below "/wallet". */
export function isUnder(path: string, root: string): boolean {
  return path === root || path.startsWith(`${root}/`)
}

export function showsBrand(path: string): boolean {
  // The router returns "/" until it has read the URL. Most visits start on the markets page, which shows the
  // brand.
  if (path === '/') return true
  return NAV.some(tab => tab.href === path) || ACCOUNT_FAMILY.some(root => isUnder(path, root))
}

/** Returns where "Back" leads if no other page was open before. */
export function fallbackRoot(path: string): `/(tabs)/${string}` {
  const tab = NAV.find(({ href }) => isUnder(path, href))
  return `/(tabs)/${tab?.match ?? 'markets'}`
}
