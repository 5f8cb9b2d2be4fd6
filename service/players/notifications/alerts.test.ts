/*
 * Follows one alert through the routes from creation to deletion, then checks who is turned away.
 * Both tests share a service that is opened once, so the exact lists and totals in the first test
 * hold only while no other alert exists.
 */
import { openService, type TestService } from '@quorvex/service/testing'

const ALERTS = '/players/v2/admin/app-alerts'

let service: TestService
beforeAll(async () => {
  service = await openService()
})
afterAll(() => service.close())

test('an administrator can publish, change and delete an alert', async () => {
  const { token } = service.join({ role: 'admin' })
  const activeTitles = async () => {
    const { body } = await service.call('/players/v1/alerts/active')
    return body.alerts.map(({ title }: { title: string }) => title)
  }

  // The draft names no status, yet the new alert is expected among the active ones at once.
  const draft = { title: 'Late kickoff', message: 'The evening games start an hour later.' }
  const { body: created } = await service.call(ALERTS, { token, body: draft })
  const one = `${ALERTS}/${created.data.app_alert_id}`
  expect(await activeTitles()).toEqual(['Late kickoff'])

  // `EVENING` finds the alert through "evening" in its message, because the search ignores case
  // and covers title and message.
  const { body: listed } = await service.call(`${ALERTS}?search=EVENING&limit=5`, { token })
  expect(listed).toEqual({ data: [created.data], total: 1 })

  await service.call(one, { token, method: 'PUT', body: { status: 'inactive' } })
  expect((await service.call(one, { token })).body.data).toMatchObject({
    ...draft,
    status: 'inactive',
  })
  expect(await activeTitles()).toEqual([])

  await service.call(one, { token, method: 'DELETE' })
  expect((await service.call(one, { token })).status).toBe(404)
})

test('only administrators can manage alerts', async () => {
  const { token } = service.join()
  expect((await service.call(ALERTS, { token })).status).toBe(403)
  expect((await service.call(ALERTS, { body: { title: 'Hi', message: 'Hi' } })).status).toBe(401)
})
