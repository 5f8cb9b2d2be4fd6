import { fallback } from '../transport/errorHandlers'
import { omitEmpty } from '../transport/omitEmpty'
import { encodedPath } from '../transport/path'
import { service } from '../transport/service'
import type { Id } from '../transport/wire'

const auth = service('AUTH_SVC_API')

export type InboxNotification = {
  notification_id: Id
  title: string
  body?: string
  category: string
  /** "high" and "critical" notifications interrupt the player; all others are ordinary. */
  importance?: string
  state: 'unread' | 'read'
  read_at?: string
  created_at: string
  /** How many events this notification combines. */
  event_count?: number
  link?: { pathname: string; params?: Record<string, string> } | null
  link_url?: string | null
}

export type InboxPage = {
  notifications?: InboxNotification[]
  /** Absent or null on the last page. */
  next_cursor?: string | null
  unread_count?: number
}

export type InboxQuery = {
  cursor?: string
  category?: string
  limit?: number
  unreadOnly?: boolean
}

export type UnreadCount = { unread_count?: number }

export type NotificationPreferences = {
  /** Keyed by category. A missing channel is off. */
  matrix: Record<string, { push?: boolean; email?: boolean }>
  /** Categories that can't be turned off, and why. */
  locked?: { category: string; reason: string }[]
  /** Quiet hours, such as "22:00"; missing if there are none. */
  quiet_start?: string
  quiet_end?: string
  timezone?: string
}

export type PreferenceChange =
  | { updates: { category: string; channel: 'push' | 'email'; enabled: boolean }[] }
  | { quiet_start: string | null; quiet_end: string | null; timezone?: string }

export type DeviceRegistration = {
  install_id: string
  kind: string
  platform: string
  expo_token: string
  app_version: string
  permission: string
}

export type NotificationDevice = {
  device_id: string
  platform: string
  /** "expo" for a push token, "webpush" for a browser. */
  kind: string
  /** "active" while the device receives notifications. */
  status: string
  inactive_reason?: string
}

export function getNotifications({ cursor, category, limit, unreadOnly }: InboxQuery = {}) {
  const unread = unreadOnly ? '1' : undefined
  return auth.getAs<InboxPage>('/v2/notifications', omitEmpty({ cursor, category, limit, unread }))
}

export function getUnreadCount() {
  return auth.getAs<UnreadCount>('/v2/notifications/unread-count')
}

export function getNotificationEvents(notification_id: Id) {
  return auth.get(encodedPath`/v2/notifications/${notification_id}/events`)
}

export function markNotificationsRead(request: { ids: Id[] } | { all: true }) {
  return auth.postAs<UnreadCount>('/v2/notifications/read', request)
}

export function archiveNotifications(ids: Id[]) {
  return auth.postAs<UnreadCount>('/v2/notifications/archive', { ids })
}

export async function recordNotificationClick(notification_id: Id, delivery_id?: Id) {
  await auth
    .post('/v2/notifications/click', { notification_id, delivery_id })
    .catch(fallback(undefined))
}

export function getNotificationPreferences() {
  return auth.getAs<NotificationPreferences>('/v2/notifications/preferences')
}

export function updateNotificationPreferences(change: PreferenceChange) {
  return auth.putAs<NotificationPreferences>('/v2/notifications/preferences', change)
}

export function registerDevice(device: DeviceRegistration) {
  return auth.post('/v2/notifications/devices', device)
}

export function getDevices() {
  return auth.getAs<{ devices?: NotificationDevice[] }>('/v2/notifications/devices')
}

/** Unregisters a device on behalf of the signed-in player, or of the player whose access token is given. */
export async function signOutDevice(install_id: string, accessToken?: string) {
  const headers = accessToken ? { Authorization: `Bearer ${accessToken}` } : undefined
  await auth.del(encodedPath`/v2/notifications/devices/${install_id}`, undefined, { headers })
}

/**
 * Reports what the player is looking at, so that the service sends no push about it. Null means that the
 * player has left the app.
 */
export async function reportPresence(install_id: string, subject: string | null) {
  await auth
    .post(encodedPath`/v2/notifications/devices/${install_id}/presence`, { subject })
    .catch(fallback(undefined))
}

export function getVapidKey(): Promise<string | null> {
  return auth
    .getAs<{ public_key?: string }>('/v2/notifications/vapid')
    .then(({ public_key = null }) => public_key)
    .catch(fallback(null))
}
