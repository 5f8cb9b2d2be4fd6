/*
 * Makes players and contests for tests over HTTP and returns small functions bound to one player's
 * token or one contest's key. The service comes as a function, which is called again for each
 * request, so tests may replace the service in between.
 */
import type { TestService } from '@quorvex/service/testing'
import { purseOf } from '@quorvex/service/world'

const ENGAGEMENTS = '/competitions/v2/engagements'

/** Creates players and contests through the service's endpoints. */
export function contestTesting(service: () => TestService) {
  /** Creates a signed-in player with $100. `send` calls the endpoints under "/competitions/v2". */
  async function newPlayer(details: object = {}) {
    // `details` comes last, so it can replace the $100 or add to it.
    const { body } = await service().call('/control/players', { body: { cash: 100, ...details } })
    const token: string = body.access_token
    const send = (path: string, sent?: object) =>
      service().call(`/competitions/v2${path}`, { token, body: sent })
    const player_id = String(body.player_id)
    // The ledger counts cents, so 9550 becomes 95.5.
    const cash = () => service().world.ledger.balance(purseOf(player_id, 'cash')) / 100
    return { player_id, token, send, cash }
  }

  /** Opens a contest. Returns functions that read it and move it on. */
  async function newContest(engagement_type: string, given: object = {}) {
    const opened = await service().call('/control/contests', {
      body: { engagement_type, ...given },
    })
    // Failing here shows the reason at once. Otherwise the test would go on with an undefined key.
    if (opened.status !== 200) throw new Error(opened.body.message)
    const { engagement_key, engagement_id } = opened.body
    // A key such as "squares:7" contains a colon, so it is encoded before it goes into a URL.
    const path: string = encodeURIComponent(engagement_key)
    const read = async (token?: string) =>
      (await service().call(`${ENGAGEMENTS}/entry/${path}`, { token })).body
    const move = (name: string, more: object = {}) =>
      service().call(`/control/contests/${path}`, { body: { move: name, ...more } })
    return { engagement_key, engagement_id, path, read, move }
  }

  return { newPlayer, newContest }
}

export type TestPlayer = Awaited<ReturnType<ReturnType<typeof contestTesting>['newPlayer']>>
