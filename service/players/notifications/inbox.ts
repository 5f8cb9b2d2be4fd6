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

/** For the last two, the app also shows a toast. */
export const IMPORTANCES = ['normal', 'high', 'critical'] as const

export type News = {
  title: string
  body?: string
  category: Category
  importance?: (typeof IMPORTANCES)[number]
  link?: { pathname: string; params?: Record<string, string> }
  /**
   * Identifies what the news is about. Unread news with the same value is merged into one
   * notification, which counts its events.
   */
  mergeKey?: string
  /**
   * The player who caused the news. If one of the two players blocks the other, the news is deleted. News
   * about trades has no `causedBy`, because it stays relevant.
   */
  causedBy?: string
}

export type Notification = News & {
  notification_id: string
  /** Increases with every event. It sorts the inbox, and is the cursor of its pages. */
  position: number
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
  /** What the player is looking at on this device, such as "order:88". Null while the app isn't open. */
  subject: string | null
}

/** A push notification as the push provider would get it. */
type DevicePush = {
  device_id: string
  title: string
  body: string
  /** True during quiet hours. */
  silent: boolean
  data: { notification_id: string; delivery_id: string; link?: News['link'] }
}

export type Inbox = {
  /** Newest first. */
  notifications: Notification[]
  preferences: Preferences
  devices: Device[]
  /** The push notifications that would have been sent to the devices. */
  pushes: DevicePush[]
}

/** The categories that a player can't turn off, with the reason. */
export const LOCKED_CATEGORIES: { category: Category; reason: string }[] = [
  { category: 'account.security', reason: 'We always tell you when your account changes.' },
]

export function newInbox(): Inbox {
  const channels = CATEGORIES.map(category => [
    category,
    // Marketing is off until the player turns it on.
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
  return LOCKED_CATEGORIES.some(other => other.category === category)
}
