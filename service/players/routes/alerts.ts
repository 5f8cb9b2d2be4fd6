/*
 * Serves the alerts kept in the world's player state, a map from id to alert that the handlers
 * share. One endpoint returns the active alerts without asking who calls; the admin calls go
 * through requireAdministrator before they do anything else. Reading, changing or deleting a
 * single alert goes through findAlert, which turns an unknown id into a 404. Changes are made to
 * the stored object itself, so the next read shows them.
 */
import {
  ExactText,
  fields,
  Id,
  Numeric,
  OneOf,
  Optional,
  PageSize,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import { ALERT_SCHEMA, type Alert, listAlerts } from '../notifications/alerts'
import { requireAdministrator } from '../signIn/sessions'
import { playersIn } from '../state'

const ALERTS = '/v2/admin/app-alerts'
const STATUSES = ['active', 'inactive'] as const
const MAX_PAGE = 100

const ONE = fields({ id: Id })
const LISTING = fields({
  page: Optional(Numeric),
  limit: Optional(PageSize(MAX_PAGE)),
  search: Optional(Text()),
  sort_by: Optional(Text()),
  sort_dir: Optional(Text()),
})
const NEW_ALERT = fields({
  title: Text(200),
  message: Text(),
  status: Optional(OneOf(...STATUSES)),
})
/**
 * Each field may be left out, so switching the status needn't repeat the texts. Blank texts are
 * refused in the handler, after the merge.
 */
const CHANGES = fields({
  title: Optional(ExactText(200)),
  message: Optional(ExactText()),
  status: Optional(OneOf(...STATUSES)),
})

/** Registers the endpoints for notices to all players: one to read them, the others for administrators. */
export function alertRoutes(app: Routes, world: World) {
  const { alerts } = playersIn(world)

  app.get('/v1/alerts/active', async () => ({
    alerts: [...alerts.values()].filter(({ status }) => status === 'active'),
  }))

  const findAlert = (id: string): Alert => {
    const alert = alerts.get(id)
    if (!alert) throw new Refusal(404, 'There is no such alert')
    return alert
  }

  app.get('/v2/admin/registry', async request => {
    requireAdministrator(world, request)
    return { service: 'players', resources: [ALERT_SCHEMA.resource] }
  })

  app.get(ALERTS, { schema: { querystring: LISTING } }, async request => {
    requireAdministrator(world, request)
    const { page = 1, limit = 25, search = '', sort_by, sort_dir } = request.query
    // Page numbers below 1 count as page 1. The order is ascending unless sort_dir is exactly
    // 'desc'.
    return listAlerts(alerts.values(), {
      page: Math.max(1, page),
      limit,
      search,
      sortBy: sort_by ?? 'create_datetime',
      descending: sort_dir === 'desc',
    })
  })

  app.get(`${ALERTS}/schema`, async request => {
    requireAdministrator(world, request)
    return { data: ALERT_SCHEMA }
  })

  app.post(ALERTS, { schema: { body: NEW_ALERT } }, async request => {
    requireAdministrator(world, request)
    // The default status stands before the spread, so a status in the body replaces it. The
    // creation time stands after it and comes from the world's clock.
    const alert: Alert = {
      app_alert_id: world.newId(),
      status: 'active',
      ...request.body,
      create_datetime: world.clock.iso(),
    }
    alerts.set(alert.app_alert_id, alert)
    return { data: alert }
  })

  app.get(`${ALERTS}/:id`, { schema: { params: ONE } }, async request => {
    requireAdministrator(world, request)
    return { data: findAlert(request.params.id) }
  })

  app.put(`${ALERTS}/:id`, { schema: { params: ONE, body: CHANGES } }, async request => {
    requireAdministrator(world, request)
    const alert = findAlert(request.params.id)
    // Merges into a copy, so a refused change leaves the stored alert as it was. A body with only
    // a status keeps the old title and message and passes the check.
    const changed = { ...alert, ...request.body }
    if (!changed.title.trim() || !changed.message.trim()) {
      throw new Refusal(400, 'An alert needs a title and a message.')
    }
    // Writes into the object that the map already holds, so no alerts.set is needed.
    return { data: Object.assign(alert, changed) }
  })

  app.delete(`${ALERTS}/:id`, { schema: { params: ONE } }, async request => {
    requireAdministrator(world, request)
    const alert = findAlert(request.params.id)
    alerts.delete(alert.app_alert_id)
    return { data: alert }
  })
}
