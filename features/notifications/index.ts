export { NotificationBell } from './hosted'
export { useUnreadCount } from './unreadCount'
