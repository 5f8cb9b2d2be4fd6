/** The inbox, push notifications, and the settings for both. */
export { NotificationBell } from './NotificationBell'
export { PushPrimer } from './push/PushPrimer'
export { useAppBadgeSync } from './push/useAppBadgeSync'
export { useNotificationTaps } from './push/useNotificationTaps'
export { usePresence } from './push/usePresence'
export { useUnreadCount } from './queries'
export { useNotificationsRealtime } from './useNotificationsRealtime'
