/*
 * Wraps the auth service's first-version endpoints for notifications and push subscriptions.
 * Notifications can be counted, listed, updated, archived, opened and marked as read; push
 * subscriptions can be listed, saved and updated. No list or count is kept here, so a caller that
 * shows one has to refresh it after a change.
 */
import { serverMessage } from '../transport/errorHandlers'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

const auth = service('AUTH_SVC_API')

export function getMyNotificationCount() {
  return auth
    .get('/v1/players/notifications/count')
    .catch(serverMessage('Unable to get notification count'))
}

/**
 * Null and undefined both become offset 0, so a caller can pass a missing page position straight
 * on.
 */
export function getMyNotifications(notification_type?: string, offset?: number | null) {
  return auth
    .get('/v1/players/notifications/me', { notification_type, offset: offset ?? 0 })
    .catch(serverMessage('Unable to get notifications'))
}

export function updatePlayerNotification(player_notification: JsonObject) {
  return auth
    .post('/v1/players/notification/update', { player_notification })
    .catch(serverMessage('Unable to update notification'))
}

/**
 * Awaits the request and discards its answer. The function of the same name in
 * `notificationsV2.ts` uses another path and resolves with the unread count, so check which one is
 * imported.
 */
export async function archiveNotifications(player_notification_ids: Id[]): Promise<void> {
  await auth
    .post('/v1/players/notifications/archive', { player_notification_ids })
    .catch(serverMessage('Unable to archive notifications'))
}

export async function openNotifications(player_notification_ids: Id[]): Promise<void> {
  await auth
    .post('/v1/players/notifications/open', { player_notification_ids })
    .catch(serverMessage('Unable to open notifications'))
}

/**
 * Works on a whole type, whereas `openNotifications` takes single ids.
 */
export async function markNotificationsAsRead(notification_type: string): Promise<void> {
  await auth
    .post('/v1/players/notifications/read', { notification_type })
    .catch(serverMessage('Unable to mark notifications as read'))
}

export function getMyPushSubscriptions() {
  return auth.get('/v1/players/push/me').catch(serverMessage('Unable to get push subscriptions'))
}

export function savePushSubscription(player_push_subscription: JsonObject) {
  return auth
    .post('/v1/players/push/create', { player_push_subscription })
    .catch(serverMessage('Unable to save push subscription'))
}

/**
 * Wraps the subscription under the same key as `savePushSubscription`; only the path tells an
 * update from a creation.
 */
export function updatePushSubscription(player_push_subscription: JsonObject) {
  return auth
    .post('/v1/players/push/update', { player_push_subscription })
    .catch(serverMessage('Unable to update push subscription'))
}
