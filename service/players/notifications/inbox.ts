export const CATEGORIES = [
  'trading.fills',
  'trading.settlement',
  'trading.expiry',
  'trading.challenges',
  'account.money',
  'account.security',
  'contests.invites',
  'contests.activity',
  'contests.results',
  'social.mentions',
  'social.reactions',
  'social.follows',
  'social.messages',
  'marketing',
] as const
export type Category = (typeof CATEGORIES)[number]

/** The last two interrupt the player. */
export const IMPORTANCES = ['normal', 'high', 'critical'] as const

export type News = {
  title: string
  body?: string
  category: Category
  importance?: (typeof IMPORTANCES)[number]
  link?: { pathname: string; params?: Record<string, string> }
  /** Unread news about the same thing becomes one notification that counts its events. */
  about?: string
  /** Who has said or done it, where it tells of nothing else. A trade is news whoever the other side is. */
  from?: string
}

export type Notification = News & {
  notification_id: string
  /** Grows with every event: where the notification stands, and where the next page goes on. */
  place: number
  state: 'unread' | 'read'
  read_at?: string
  created_at: string
  event_count: number
  events: { event: string; at: string }[]
}

export type Channel = 'push' | 'email'

export type Preferences = {
  matrix: Record<string, Record<Channel, boolean>>
  quiet_start: string | null
  quiet_end: string | null
  timezone?: string
}

export type Device = {
  device_id: string
  platform: string
  kind: string
  status: 'active'
  /** What the player is looking at on it; null when the app is away. */
  subject: string | null
}

/** What the push relay would hand to a device. */
type DevicePush = {
  device_id: string
  title: string
  body: string
  /** Quiet hours leave it without a sound. */
  silent: boolean
  data: { notification_id: string; delivery_id: string; link?: News['link'] }
}

export type Inbox = {
  /** The newest first. */
  notifications: Notification[]
  preferences: Preferences
  devices: Device[]
  /** What was sent to them. */
  pushes: DevicePush[]
}

/** What a player can't turn off, and why. */
export const LOCKED: { category: Category; reason: string }[] = [
  { category: 'account.security', reason: 'We always tell you when your account changes.' },
]

export function newInbox(): Inbox {
  const channels = CATEGORIES.map(category => [
    category,
    // Nobody gets offers unasked.
    { push: category !== 'marketing', email: isLocked(category) },
  ])
  return {
    notifications: [],
    preferences: { matrix: Object.fromEntries(channels), quiet_start: null, quiet_end: null },
    devices: [],
    pushes: [],
  }
}

function isLocked(category: Category) {
  return LOCKED.some(other => other.category === category)
}
