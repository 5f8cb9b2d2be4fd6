import type { TestService } from '@quorvex/service/testing'
import { purseOf } from '@quorvex/service/world'

const ENGAGEMENTS = '/competitions/v2/engagements'

/** Players and contests for the tests of one service, as the app meets them. */
export function contestTesting(service: () => TestService) {
  /** Signed in, with money. `send` calls what lies under "/competitions/v2". */
  async function newPlayer(details: object = {}) {
    const { body } = await service().call('/control/players', { body: { cash: 100, ...details } })
    const token: string = body.access_token
    const send = (path: string, sent?: object) =>
      service().call(`/competitions/v2${path}`, { token, body: sent })
    const player_id = String(body.player_id)
    const cash = () => service().world.ledger.balance(purseOf(player_id, 'cash')) / 100
    return { player_id, token, send, cash }
  }

  /** A contest of a type, and a way to read and to move it. */
  async function newContest(engagement_type: string, given: object = {}) {
    const opened = await service().call('/control/contests', {
      body: { engagement_type, ...given },
    })
    if (opened.status !== 200) throw new Error(opened.body.message)
    const { engagement_key, engagement_id } = opened.body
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
