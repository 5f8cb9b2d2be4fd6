/** A file of its own, for whoever needs no other service. */
export * as NotificationsV2Api from './notificationsV2'
