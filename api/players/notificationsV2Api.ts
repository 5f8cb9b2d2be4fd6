/** In a file of its own: a namespace that an index makes brings the whole index along (`scripts/directImports.js`). */
export * as NotificationsV2Api from './notificationsV2'
