import { Refusal, type World } from '@quorvex/service/world'
import { type Player, playersIn } from '../state'
import {
  type Category,
  type Channel,
  type Device,
  type Inbox,
  LOCKED,
  type News,
  type Notification,
} from './inbox'
import { deliveryTo } from './pushes'

/** Puts news into the player's inbox, and onto the screen while the player is connected. */
export function notify(world: World, player: Player, news: News) {
  const { notifications } = player.notifications
  const now = world.clock.iso()
  const earlier = notifications.find(
    other => news.about && other.about === news.about && other.state === 'unread',
  )
  const notification: Notification = {
    notification_id: earlier?.notification_id ?? world.newId(),
    place: Number(world.newId()),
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
      data: shown(notification),
      unread_count: unreadCount(player),
    },
  })
  pushToDevices(world, player, notification)
}

/** A relay is not there: what it would be given is kept for whoever asks. */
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

/** As the inbox shows it. */
function shown({ about, from, events, place, ...notification }: Notification) {
  return { importance: 'normal', body: '', ...notification }
}

export type InboxQuery = { cursor?: number; category?: string; unread: boolean; limit: number }

/** One page; the cursor is the place of the last notification of the page before. */
export function inboxPage(player: Player, { cursor, category, unread, limit }: InboxQuery) {
  const rest = player.notifications.notifications.filter(
    other =>
      (cursor === undefined || other.place < cursor) &&
      (!category || other.category === category) &&
      (!unread || isUnread(other)),
  )
  const page = rest.slice(0, limit)
  return {
    notifications: page.map(shown),
    next_cursor: rest.length > limit ? String(page.at(-1)?.place) : null,
    unread_count: unreadCount(player),
  }
}

export function markRead(world: World, player: Player, which: (id: string) => boolean) {
  for (const notification of player.notifications.notifications) {
    if (!isUnread(notification) || !which(notification.notification_id)) continue
    notification.state = 'read'
    notification.read_at = world.clock.iso()
    record(world, notification, 'read')
  }
}

/** Seeds live through the same hours more than once: this puts their news in the order of its dates. */
export function inboxInOrder({ notifications: inbox }: Player) {
  const places = inbox.notifications.map(({ place }) => place).sort((a, b) => b - a)
  inbox.notifications.sort((a, b) => b.created_at.localeCompare(a.created_at))
  inbox.notifications.forEach((notification, index) => {
    notification.place = places[index] ?? 0
  })
}

export function archive(player: Player, ids: string[]) {
  player.notifications.notifications = player.notifications.notifications.filter(
    ({ notification_id }) => !ids.includes(notification_id),
  )
}

/** Nothing that another player has done is news any more. */
export function forgetNewsFrom(player_id: string, { notifications: inbox }: Player) {
  inbox.notifications = inbox.notifications.filter(({ from }) => from !== player_id)
}

/** What an offer was about has come to be: whoever made it, its news stay. */
export function keepNews(about: string, { notifications: inbox }: Player) {
  for (const notification of inbox.notifications) {
    if (notification.about === about) notification.from = undefined
  }
}

export function findNotification(player: Player, id: string): Notification {
  const found = player.notifications.notifications.find(other => other.notification_id === id)
  if (!found) throw new Refusal(404, 'That notification is gone.')
  return found
}

export function record(world: World, notification: Notification, event: string) {
  notification.events.push({ event, at: world.clock.iso() })
}

type ChannelChange = { category: Category; channel: Channel; enabled: boolean }

/** All changes or none. */
export function changeChannels({ preferences }: Inbox, changes: ChannelChange[]) {
  for (const { category, enabled } of changes) {
    const locked = LOCKED.find(other => other.category === category)
    if (locked && !enabled) throw new Refusal(422, locked.reason)
  }
  for (const { category, channel, enabled } of changes) {
    const channels = preferences.matrix[category]
    if (channels) channels[channel] = enabled
  }
}

/** A device belongs to whoever signed in on it last. */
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
