/** Registers this device for push notifications. This belongs to `frame`, because signing out needs it too. */

export { NOTIFICATION_CATEGORIES, type NotificationCategory } from './categories'
export { finishUnregistration, releaseDevice, syncDevice } from './device'
export { usePushPermission } from './usePushPermission'
