/*
 * Gives players access to their inbox, their preferences and their devices, all under one path
 * prefix. The state hangs on the player's record, so the handlers need a signed-in player, except
 * the one for the public key. Marking as read and archiving answer with the unread count after the
 * change. Preferences and devices are partly edited right here, on the notifications object of the
 * player.
 */
import {
  Flag,
  fields,
  Id,
  List,
  mount,
  Numeric,
  OneOf,
  Optional,
  PageSize,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import { CATEGORIES, type Inbox, LOCKED_CATEGORIES } from '../notifications/inbox'
import {
  archive,
  changeChannels,
  findNotification,
  inboxPage,
  markRead,
  recordEvent,
  registerDevice,
  unreadCount,
} from '../notifications/notifications'
import { accessTokenOf, requirePlayer, revokeSessions } from '../signIn/sessions'

const PAGE = 30
const MAX_PAGE = 100
/**
 * Takes a 24-hour time with two digits on both sides: 00:00 to 23:59 pass, 7:00 and 24:00 don't.
 */
const TIME = /^([01]\d|2[0-3]):[0-5]\d$/

const ONE = fields({ id: Id })
const LISTING = fields({
  cursor: Optional(Numeric),
  category: Optional(Text(100)),
  unread: Optional(Text()),
  limit: Optional(PageSize(MAX_PAGE)),
})
const READ = fields({ all: Optional(Flag), ids: Optional(List(Id)) })
const CLICK = fields({ notification_id: Id })
/**
 * Kept as a plain object, not wrapped in fields, so that PREFERENCES can spread it next to
 * updates.
 */
const QUIET_HOURS = {
  quiet_start: Optional(Text(5)),
  quiet_end: Optional(Text(5)),
  timezone: Optional(Text(100)),
}
const CHANNEL = fields({
  category: OneOf(...CATEGORIES),
  channel: OneOf('push', 'email'),
  enabled: Flag,
})
/** A request changes either the channels or the quiet hours. */
const PREFERENCES = fields({ updates: Optional(List(CHANNEL)), ...QUIET_HOURS })
const DEVICE = fields({
  install_id: Id,
  platform: Optional(Text(50)),
  kind: OneOf('expo', 'webpush'),
})
const PRESENCE = fields({ subject: Optional(Text(300)) })

export function notificationRoutes(app: Routes, world: World) {
  // Paths in the three functions are relative to this prefix: '/read' becomes
  // '/v2/notifications/read'.
  mount(app, '/v2/notifications', scope => {
    inboxRoutes(scope, world)
    preferenceRoutes(scope, world)
    deviceRoutes(scope, world)
  })
}

function inboxRoutes(app: Routes, world: World) {
  app.get('/', { schema: { querystring: LISTING } }, async request => {
    const { cursor, category, unread, limit = PAGE } = request.query
    // Only the text '1' turns the unread flag on; 'true' or '0' leave it false.
    const wanted = { cursor, category, unread: unread === '1', limit }
    return inboxPage(requirePlayer(world, request), wanted)
  })

  app.get('/unread-count', async request => ({
    unread_count: unreadCount(requirePlayer(world, request)),
  }))

  app.get('/:id/events', { schema: { params: ONE } }, async request => ({
    events: findNotification(requirePlayer(world, request), request.params.id).events,
  }))

  app.post('/read', { schema: { body: READ } }, async request => {
    const player = requirePlayer(world, request)
    const { all, ids } = request.body
    // An empty list of ids passes, because an array is truthy, and then marks nothing. With all
    // set to false and no ids, the request is refused.
    if (!all && !ids) throw new Refusal(400, '"ids" is required')
    // If all is true, the test accepts every notification and ids has no effect. Comparing with
    // true turns the undefined of a missing list into false.
    markRead(world, player, notification => all === true || ids?.includes(notification) === true)
    return { unread_count: unreadCount(player) }
  })

  app.post('/archive', { schema: { body: fields({ ids: List(Id) }) } }, async request => {
    const player = requirePlayer(world, request)
    archive(player, request.body.ids)
    return { unread_count: unreadCount(player) }
  })

  app.post('/click', { schema: { body: CLICK } }, async request => {
    const { notification_id } = request.body
    recordEvent(world, findNotification(requirePlayer(world, request), notification_id), 'clicked')
    return {}
  })
}

function preferenceRoutes(app: Routes, world: World) {
  app.get('/preferences', async request =>
    preferencesOf(requirePlayer(world, request).notifications),
  )

  app.put('/preferences', { schema: { body: PREFERENCES } }, async request => {
    const { notifications } = requirePlayer(world, request)
    const { updates, ...hours } = request.body
    // When updates is present, even as an empty list, quiet hours in the same request are neither
    // validated nor stored.
    if (updates) changeChannels(notifications, updates)
    else Object.assign(notifications.preferences, quietHoursIn(hours))
    return preferencesOf(notifications)
  })

  function preferencesOf({ preferences }: Inbox) {
    // The locked categories are added to a copy for the answer; the stored preferences don't hold
    // them.
    return { ...preferences, locked: LOCKED_CATEGORIES }
  }
}

/** Validates the quiet hours. Either both times are set or neither. */
function quietHoursIn(hours: { quiet_start?: string; quiet_end?: string; timezone?: string }) {
  const { quiet_start = null, quiet_end = null, timezone } = hours
  // Comes first, so an unknown zone is refused even if the request only clears the hours.
  if (!isTimeZone(timezone)) throw new Refusal(400, `There is no time zone ${timezone}`)
  // Clearing leaves the zone out of the result, so Object.assign keeps the one stored before.
  if (quiet_start === null && quiet_end === null) return { quiet_start, quiet_end }
  // A missing time fails the pattern like a malformed one, so 22:00 without an end is refused.
  if (!TIME.test(quiet_start ?? '') || !TIME.test(quiet_end ?? '')) {
    throw new Refusal(422, 'Quiet hours need a start and an end, such as 22:00 and 07:00.')
  }
  return { quiet_start, quiet_end, timezone }
}

function isTimeZone(timeZone: string | undefined): boolean {
  try {
    // The formatter is built only because its constructor throws on a zone it doesn't know. An
    // undefined zone is accepted, since Intl then uses the default one.
    new Intl.DateTimeFormat('en', { timeZone })
    return true
  } catch {
    return false
  }
}

function deviceRoutes(app: Routes, world: World) {
  // The subject is taken out of each device, so the listing doesn't show it.
  app.get('/devices', async request => ({
    devices: requirePlayer(world, request).notifications.devices.map(
      ({ subject: _, ...device }) => device,
    ),
  }))

  app.post('/devices', { schema: { body: DEVICE } }, async request => {
    const player = requirePlayer(world, request)
    // The request calls the identifier install_id, while the stored device has it as device_id.
    const { install_id: device_id, platform = '', kind } = request.body
    const device = registerDevice(world, player, { device_id, platform, kind })
    return { device }
  })

  // Without a key, the app doesn't offer push notifications in browsers. The local service couldn't send any.
  app.get('/vapid', async () => ({ public_key: null }))

  // Signs the player out on a device. The device gets no more notifications, and the session that
  // sent this request ends. Other sessions stay open, because the player may have signed in again
  // before a delayed request arrives.
  app.delete('/devices/:id', { schema: { params: ONE } }, async request => {
    const player = requirePlayer(world, request)
    const { id: device_id } = request.params
    const { notifications } = player
    const token = accessTokenOf(request)
    // An id that isn't registered removes nothing, and the session still ends below.
    notifications.devices = notifications.devices.filter(other => other.device_id !== device_id)
    revokeSessions(world, player.player_id, session => session.access_token === token)
    return {}
  })

  app.post('/devices/:id/presence', { schema: { params: ONE, body: PRESENCE } }, async request => {
    const { devices } = requirePlayer(world, request).notifications
    const { id: device_id } = request.params
    const device = devices.find(other => other.device_id === device_id)
    // A request without a subject clears the stored one. An unknown device is ignored and gets the
    // same empty answer.
    if (device) device.subject = request.body.subject ?? null
    return {}
  })
}
