import {
  asInput,
  choice,
  flag,
  type Input,
  id,
  list,
  mount,
  optionalNumber,
  optionalText,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import {
  archive,
  CATEGORIES,
  changeChannels,
  findNotification,
  type Inbox,
  inboxPage,
  LOCKED,
  markRead,
  record,
  registerDevice,
  unreadCount,
} from '../notifications'
import { revokeSessions, signedIn } from '../sessions'

const PAGE = 30
const LONGEST_PAGE = 100
const TIME = /^([01]\d|2[0-3]):[0-5]\d$/

export function notificationRoutes(app: FastifyInstance, world: World) {
  mount(app, '/v2/notifications', scope => {
    inboxRoutes(scope, world)
    preferenceRoutes(scope, world)
    deviceRoutes(scope, world)
  })
}

function inboxRoutes(app: FastifyInstance, world: World) {
  app.get('/', async request => {
    const query = asInput(request.query)
    return inboxPage(signedIn(world, request), {
      cursor: optionalNumber(query, 'cursor'),
      category: optionalText(query, 'category', 100),
      unread: query.unread === '1',
      limit: Math.min(LONGEST_PAGE, Math.max(1, optionalNumber(query, 'limit') ?? PAGE)),
    })
  })

  app.get('/unread-count', async request => ({
    unread_count: unreadCount(signedIn(world, request)),
  }))

  app.get('/:id/events', async request => ({
    events: findNotification(signedIn(world, request), id(asInput(request.params), 'id')).events,
  }))

  app.post('/read', async request => {
    const player = signedIn(world, request)
    const body = asInput(request.body)
    const ids = flag(body, 'all') ? undefined : idsIn(body)
    markRead(world, player, notification => !ids || ids.includes(notification))
    return { unread_count: unreadCount(player) }
  })

  app.post('/archive', async request => {
    const player = signedIn(world, request)
    archive(player, idsIn(asInput(request.body)))
    return { unread_count: unreadCount(player) }
  })

  app.post('/click', async request => {
    const clicked = id(asInput(request.body), 'notification_id')
    record(world, findNotification(signedIn(world, request), clicked), 'clicked')
    return {}
  })

  function idsIn(body: Input) {
    return list(body, 'ids').map(String)
  }
}

function preferenceRoutes(app: FastifyInstance, world: World) {
  app.get('/preferences', async request => preferencesOf(signedIn(world, request).notifications))

  app.put('/preferences', async request => {
    const { notifications } = signedIn(world, request)
    const body = asInput(request.body)
    if (body.updates === undefined) Object.assign(notifications.preferences, quietHoursIn(body))
    else changeChannels(notifications, list(body, 'updates').map(channelChangeIn))
    return preferencesOf(notifications)
  })

  function preferencesOf({ preferences }: Inbox) {
    return { ...preferences, locked: LOCKED }
  }
}

function channelChangeIn(value: unknown) {
  const update = asInput(value)
  return {
    category: choice(update, 'category', CATEGORIES),
    channel: choice(update, 'channel', ['push', 'email']),
    enabled: flag(update, 'enabled'),
  }
}

/** Both times or neither. */
function quietHoursIn(body: Input) {
  const quiet_start = optionalText(body, 'quiet_start', 5) ?? null
  const quiet_end = optionalText(body, 'quiet_end', 5) ?? null
  if (quiet_start === null && quiet_end === null) return { quiet_start, quiet_end }
  if (!TIME.test(quiet_start ?? '') || !TIME.test(quiet_end ?? '')) {
    throw new Refusal(422, 'Quiet hours need a start and an end, such as 22:00 and 07:00.')
  }
  return { quiet_start, quiet_end, timezone: optionalText(body, 'timezone', 100) }
}

function deviceRoutes(app: FastifyInstance, world: World) {
  app.get('/devices', async request => ({
    devices: signedIn(world, request).notifications.devices,
  }))

  app.post('/devices', async request => {
    const player = signedIn(world, request)
    const body = asInput(request.body)
    const device = registerDevice(world, player, {
      device_id: id(body, 'install_id'),
      platform: optionalText(body, 'platform', 50) ?? '',
      kind: choice(body, 'kind', ['expo', 'webpush']),
    })
    return { device }
  })

  /** Without a key the app doesn't offer pushes to browsers: nobody here could send them. */
  app.get('/vapid', async () => ({ public_key: null }))

  /** The player leaves the device: nothing more reaches it, and its session ends. */
  app.delete('/devices/:id', async request => {
    const player = signedIn(world, request)
    const device_id = id(asInput(request.params), 'id')
    const { notifications } = player
    notifications.devices = notifications.devices.filter(other => other.device_id !== device_id)
    revokeSessions(world, player.player_id, session => session.device_id === device_id)
    return {}
  })

  app.post('/devices/:id/presence', async request => {
    const { devices } = signedIn(world, request).notifications
    const device_id = id(asInput(request.params), 'id')
    const device = devices.find(other => other.device_id === device_id)
    if (device) device.subject = optionalText(asInput(request.body), 'subject', 300) ?? null
    return {}
  })
}
