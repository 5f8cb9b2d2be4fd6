import type { PushChannel } from '@quorvex/platform/push'

/**
 * The categories of notifications. Players see these names as channels in the system's settings and as rows
 * in the app's own. Notifications of "high" importance pop up on the screen.
 */
export const NOTIFICATION_CATEGORIES = [
  { id: 'trading.fills', name: 'Order fills', importance: 'high' },
  { id: 'trading.settlement', name: 'Settled positions', importance: 'high' },
  { id: 'trading.expiry', name: 'Unmatched orders', importance: 'default' },
  { id: 'trading.challenges', name: 'Challenges', importance: 'default' },
  { id: 'account.money', name: 'Wallet and credits', importance: 'default' },
  { id: 'account.security', name: 'Account and identity', importance: 'high' },
  { id: 'contests.invites', name: 'Contest invites', importance: 'default' },
  { id: 'contests.activity', name: 'Contest activity', importance: 'default' },
  { id: 'contests.results', name: 'Contest results', importance: 'high' },
  { id: 'social.mentions', name: 'Replies and mentions', importance: 'default' },
  { id: 'social.reactions', name: 'Reactions', importance: 'default' },
  { id: 'social.follows', name: 'New followers', importance: 'default' },
  { id: 'social.messages', name: 'Group messages', importance: 'default' },
  { id: 'marketing', name: 'News and offers', importance: 'default' },
] as const satisfies PushChannel[]

export type NotificationCategory = (typeof NOTIFICATION_CATEGORIES)[number]['id']

/** The channel of notifications without a category. */
export const OTHER_CHANNEL: PushChannel = {
  id: 'default',
  name: 'Everything else',
  importance: 'default',
}
