import { Refusal, type World } from '@quorvex/service/world'
import { type Player, playersIn } from '../state'
import {
  type Category,
  type Channel,
  type Device,
  type Inbox,
  LOCKED_CATEGORIES,
  type News,
  type Notification,
} from './inbox'
import { deliveryTo } from './pushes'

/** Adds a notification to the player's inbox, and sends it to the app and to the player's devices. */
export function notify(world: World, player: Player, news: News) {
  const { notifications } = player.notifications
  const now = world.clock.iso()
  const earlier = notifications.find(
    other => news.mergeKey && other.mergeKey === news.mergeKey && other.state === 'unread',
  )
  const notification: Notification = {
    notification_id: earlier?.notification_id ?? world.newId(),
    position: Number(world.newId()),
    ...news,
    state: 'unread',
    created_at: now,
    event_count: (earlier?.event_count ?? 0) + 1,
    events: [...(earlier?.events ?? []), { event: 'created', at: now }],
  }
  player.notifications.notifications = [
    notification,
    ...notifications.filter(other => other !== earlier),
  ]
  world.outbox.send({
    player: player.player_id,
    frame: {
      type: 'V2_NOTIFICATION',
      data: notificationRecord(notification),
      unread_count: unreadCount(player),
    },
  })
  pushToDevices(world, player, notification)
}

/**
 * Stores the push notifications instead of sending them, because the local service has no push provider.
 * Tests read them through `/control/device-pushes`.
 */
function pushToDevices(world: World, player: Player, notification: Notification) {
  const { devices, preferences, pushes } = player.notifications
  const { notification_id, title, body = '', link } = notification
  for (const device of devices) {
    const delivery = deliveryTo(device, notification, preferences, new Date(world.clock.now()))
    if (delivery === 'none') continue
    const data = { notification_id, delivery_id: world.newId(), link }
    pushes.push({ device_id: device.device_id, title, body, silent: delivery === 'silent', data })
  }
}

export function unreadCount(player: Player): number {
  return player.notifications.notifications.filter(({ state }) => state === 'unread').length
}

/** Returns the fields of a notification that the app gets. */
function notificationRecord({
  mergeKey,
  causedBy,
  events,
  position,
  ...notification
}: Notification) {
  return { importance: 'normal', body: '', ...notification }
}

export type InboxQuery = { cursor?: number; category?: string; unread: boolean; limit: number }

/** Returns one page of the inbox. The cursor is the `position` of the last notification on the previous page. */
export function inboxPage(player: Player, { cursor, category, unread, limit }: InboxQuery) {
  const rest = player.notifications.notifications.filter(
    other =>
      (cursor === undefined || other.position < cursor) &&
      (!category || other.category === category) &&
      (!unread || isUnread(other)),
  )
  const page = rest.slice(0, limit)
  return {
    notifications: page.map(notificationRecord),
    next_cursor: rest.length > limit ? String(page.at(-1)?.position) : null,
    unread_count: unreadCount(player),
  }
}

export function markRead(world: World, player: Player, which: (id: string) => boolean) {
  for (const notification of player.notifications.notifications) {
    if (!isUnread(notification) || !which(notification.notification_id)) continue
    notification.state = 'read'
    notification.read_at = world.clock.iso()
    recordEvent(world, notification, 'read')
  }
}

/**
 * Sorts the inbox by date. Seeding sets the clock back more than once, so the notifications aren't
 * created in the order of their dates.
 */
export function sortInbox({ notifications: inbox }: Player) {
  const places = inbox.notifications.map(({ position }) => position).sort((a, b) => b - a)
  inbox.notifications.sort((a, b) => b.created_at.localeCompare(a.created_at))
  inbox.notifications.forEach((notification, index) => {
    notification.position = places[index] ?? 0
  })
}

export function archive(player: Player, ids: string[]) {
  player.notifications.notifications = player.notifications.notifications.filter(
    ({ notification_id }) => !ids.includes(notification_id),
  )
}

/** Deletes all news that another player has caused. */
export function deleteNewsFrom(player_id: string, { notifications: inbox }: Player) {
  inbox.notifications = inbox.notifications.filter(({ causedBy }) => causedBy !== player_id)
}

/**
 * Keeps the news about an accepted offer in the inbox, even if the player who
 * made the offer is blocked later.
 */
export function keepNews(about: string, { notifications: inbox }: Player) {
  for (const notification of inbox.notifications) {
    if (notification.mergeKey === about) notification.causedBy = undefined
  }
}

export function findNotification(player: Player, id: string): Notification {
  const found = player.notifications.notifications.find(other => other.notification_id === id)
  if (!found) throw new Refusal(404, 'That notification is gone.')
  return found
}

export function recordEvent(world: World, notification: Notification, event: string) {
  notification.events.push({ event, at: world.clock.iso() })
}

type ChannelChange = { category: Category; channel: Channel; enabled: boolean }

/** Makes all changes, or none if one of them isn't allowed. */
export function changeChannels({ preferences }: Inbox, changes: ChannelChange[]) {
  for (const { category, enabled } of changes) {
    const locked = LOCKED_CATEGORIES.find(other => other.category === category)
    if (locked && !enabled) throw new Refusal(422, locked.reason)
  }
  for (const { category, channel, enabled } of changes) {
    const channels = preferences.matrix[category]
    if (channels) channels[channel] = enabled
  }
}

/** Registers a device for the player who has just signed in on it, and removes it from all other players. */
export function registerDevice(
  world: World,
  player: Player,
  { device_id, platform, kind }: Pick<Device, 'device_id' | 'platform' | 'kind'>,
): Device {
  for (const { notifications } of playersIn(world).byId.values()) {
    notifications.devices = notifications.devices.filter(other => other.device_id !== device_id)
  }
  const device: Device = { device_id, platform, kind, status: 'active', subject: null }
  player.notifications.devices.push(device)
  return device
}

function isUnread({ state }: Notification) {
  return state === 'unread'
}
