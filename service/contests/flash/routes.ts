/*
 * Serves quotes, stakes and results of flash markets over HTTP. Each handler identifies the
 * player, looks up the engagement by its key, and passes the work to `quote`, `stakeOn` or
 * `resolve`. A quote changes nothing, and the other two answer with an empty object on success.
 */
import { Cents, fields, Id, type Routes } from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { requireEngagement, requireOrganiser } from '../core/organising'
import { marketOf, resolve, stakeOn } from './market'
import { quote } from './payouts'

/**
 * Clients send stakes in coins, and `Cents` converts them, so a stake of 10 reaches the handler as
 * 1000.
 */
const QUOTE = fields({ flash_market_id: Id, stake: Cents })
const STAKE = fields({ flash_market_id: Id, flash_market_outcome_id: Id, stake: Cents })
const RESULT = fields({ flash_market_id: Id, winning_outcome_id: Id })

const keyOf = (flash_market_id: string) => `flash:${flash_market_id}`

export function routes(app: Routes, world: World) {
  const flash = '/v2/flash'

  app.get(`${flash}/quote/all`, { schema: { querystring: QUOTE } }, async request => {
    const { flash_market_id, stake } = request.query
    const { player_id } = requirePlayer(world, request)
    // `quote` divides by the stake, so 0 would give odds that aren't a number.
    if (stake === 0) throw new Refusal(400, 'A quote needs a stake.')
    return quote(marketOf(requireEngagement(world, keyOf(flash_market_id), player_id)), stake)
  })

  app.post(`${flash}/stake`, { schema: { body: STAKE } }, async request => {
    const { flash_market_id, flash_market_outcome_id: outcome_id, stake } = request.body
    const { player_id } = requirePlayer(world, request)
    const engagement = requireEngagement(world, keyOf(flash_market_id), player_id)
    stakeOn(world, engagement, player_id, { outcome_id, cents: stake })
    return {}
  })

  app.post(`${flash}/market/resolve`, { schema: { body: RESULT } }, async request => {
    const { flash_market_id, winning_outcome_id } = request.body
    const { player_id } = requirePlayer(world, request)
    // Any player may stake, but resolving decides where the whole pool goes, so it takes the
    // organiser.
    resolve(world, requireOrganiser(world, keyOf(flash_market_id), player_id), winning_outcome_id)
    return {}
  })
}
