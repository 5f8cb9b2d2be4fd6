/**
 * A file of its own, because `scripts/directImports.js` can't resolve a namespace that an index creates itself:
 * importing that would load everything in the index.
 */
export * as NotificationsV2Api from './notificationsV2'
