/*
 * Checks what `sendSparseResponses` leaves of the service's responses: required fields that have a
 * value stay, and numbers among them become strings.
 */
import { sendSparseResponses } from '@quorvex/service/http'
import { openService, type TestService } from '@quorvex/service/testing'

let service: TestService
beforeEach(async () => {
  service = await openService(undefined, sendSparseResponses)
})
afterEach(() => service.close())

test('a sparse service sends only the fields that the app reads', async () => {
  const { token, player } = service.join({ first_name: 'Ada' })
  const me = await service.call('/players/v1/players/player/me', { token })
  expect(me.body.player).toMatchObject({ player_id: player.player_id, first_name: 'Ada' })
  expect(me.body.player).not.toHaveProperty('profile_pic')

  const purses = await service.call('/players/v1/players/player/balance/me', { token })
  // `sparseJson` writes numbers as strings, so a balance of 500 would arrive as "500".
  expect(purses.body.player_balance.balance).toEqual(expect.stringMatching(/^\d+$/))

  const tips = await service.call('/players/v1/guidance/me', { token })
  // An empty object, not empty text: the endpoint has a shape, but none of the fields sent is
  // left.
  expect(tips).toEqual({ status: 200, body: {} })

  const mine = await service.call('/competitions/v2/engagements/me', { token })
  expect(mine).toEqual({ status: 200, body: {} })
})

test('a sparse service sends an empty body if the app reads none, but keeps error messages', async () => {
  const { token } = service.join()
  const rename = (body: object) =>
    service.call('/players/v1/players/player/name/update', { token, body })
  // Without a shape for this call, the body becomes empty text. An error response always gets the
  // fields of `ERROR_RESPONSE` as its shape, so its message stays.
  expect(await rename({ first_name: 'Ada', last_name: 'Byron' })).toEqual({ status: 200, body: '' })
  expect(await rename({})).toEqual({ status: 400, body: { message: expect.any(String) } })
})
