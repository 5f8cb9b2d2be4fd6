/** What the product tells its players: the inbox, pushes, and what may interrupt. */
export { NotificationBell } from './NotificationBell'
export { PushPrimer } from './push/PushPrimer'
export { useAppBadgeSync } from './push/useAppBadgeSync'
export { useNotificationTaps } from './push/useNotificationTaps'
export { usePresence } from './push/usePresence'
export { useUnreadCount } from './queries'
export { useNotificationsRealtime } from './useNotificationsRealtime'
