import type { IconName } from '@quorvex/ui'

type Tab = { label: string; href: `/${string}`; icon: IconName; segment: string }

export const TABS: Tab[] = [
  { label: 'Markets', href: '/markets', icon: 'trending-up', segment: 'markets' },
  { label: 'Contests', href: '/contests', icon: 'trophy', segment: 'contests' },
  { label: 'Portfolio', href: '/portfolio', icon: 'briefcase', segment: 'portfolio' },
]

/** Pages that have a header of their own instead of the app bar. */
export const PAGES_WITHOUT_APP_BAR = ['/wallet', '/quick-deposit']

const ACCOUNT_PAGES = ['/account', '/change-password', '/verify-identity']

/** Whether a path is this root or a page below it. "/walletx" isn't below "/wallet". */
export function isUnder(path: string, root: string): boolean {
  return path === root || path.startsWith(`${root}/`)
}

export function showsBrand(path: string): boolean {
  // The router returns "/" until it has read the URL. Most visits start on the markets page, which shows the
  // brand.
  if (path === '/') return true
  return TABS.some(tab => tab.href === path) || ACCOUNT_PAGES.some(root => isUnder(path, root))
}

/** Returns where "Back" leads if no other page was open before. */
export function fallbackRoot(path: string): `/(tabs)/${string}` {
  const tab = TABS.find(({ href }) => isUnder(path, href))
  return `/(tabs)/${tab?.segment ?? 'markets'}`
}
