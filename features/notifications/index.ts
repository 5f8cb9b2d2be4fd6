/** What the product tells its players: the inbox, pushes, and what may interrupt. */
export { NotificationBell } from './NotificationBell'
export { PushPrimer } from './PushPrimer'
export { useUnreadCount } from './queries'
export { useAppBadgeSync } from './useAppBadgeSync'
export { useNotificationsRealtime } from './useNotificationsRealtime'
export { useNotificationTaps } from './useNotificationTaps'
export { usePresence } from './usePresence'
