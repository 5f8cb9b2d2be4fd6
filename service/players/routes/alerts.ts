import { asInput, choice, optionalNumber, optionalText, text } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { ALERT_SCHEMA, type Alert, listAlerts } from '../alerts'
import { administrator } from '../sessions'
import { playersIn } from '../state'

const ALERTS = '/v2/admin/app-alerts'
const STATUSES = ['active', 'inactive'] as const
const LARGEST_PAGE = 100

/** Notices to all players, and their administration. */
export function alertRoutes(app: FastifyInstance, world: World) {
  const { alerts } = playersIn(world)

  app.get('/v1/alerts/active', async () => ({
    alerts: [...alerts.values()].filter(({ status }) => status === 'active'),
  }))

  const alertOf = (request: FastifyRequest): Alert => {
    const alert = alerts.get(text(asInput(request.params), 'id'))
    if (!alert) throw new Refusal(404, 'There is no such alert')
    return alert
  }

  app.get('/v2/admin/registry', async request => {
    administrator(world, request)
    return { service: 'players', resources: [ALERT_SCHEMA.resource] }
  })

  app.get(ALERTS, async request => {
    administrator(world, request)
    const query = asInput(request.query)
    return listAlerts(alerts.values(), {
      page: Math.max(1, optionalNumber(query, 'page') ?? 1),
      limit: Math.min(LARGEST_PAGE, Math.max(1, optionalNumber(query, 'limit') ?? 25)),
      search: optionalText(query, 'search') ?? '',
      sortBy: optionalText(query, 'sort_by') ?? 'create_datetime',
      descending: optionalText(query, 'sort_dir') === 'desc',
    })
  })

  app.get(`${ALERTS}/schema`, async request => {
    administrator(world, request)
    return { data: ALERT_SCHEMA }
  })

  app.post(ALERTS, async request => {
    administrator(world, request)
    const body = asInput(request.body)
    const alert: Alert = {
      app_alert_id: world.newId(),
      title: text(body, 'title', 200),
      message: text(body, 'message'),
      status: body.status === undefined ? 'active' : choice(body, 'status', STATUSES),
      create_datetime: world.clock.iso(),
    }
    alerts.set(alert.app_alert_id, alert)
    return { data: alert }
  })

  app.get(`${ALERTS}/:id`, async request => {
    administrator(world, request)
    return { data: alertOf(request) }
  })

  app.put(`${ALERTS}/:id`, async request => {
    administrator(world, request)
    const alert = alertOf(request)
    const changes = { ...alert, ...asInput(request.body) }
    return {
      data: Object.assign(alert, {
        title: text(changes, 'title', 200),
        message: text(changes, 'message'),
        status: choice(changes, 'status', STATUSES),
      }),
    }
  })

  app.delete(`${ALERTS}/:id`, async request => {
    administrator(world, request)
    const alert = alertOf(request)
    alerts.delete(alert.app_alert_id)
    return { data: alert }
  })
}
