/** This device as the notification service knows it. Sign-out needs it too, so it stands low. */

export { NOTIFICATION_CATEGORIES, type NotificationCategory } from './categories'
export { finishRelease, releaseDevice, syncDevice } from './device'
export { usePushPermission } from './usePushPermission'
