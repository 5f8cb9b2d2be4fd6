/*
 * Exposes the auction over HTTP: players bid, the organiser starts and closes, and anyone building
 * a contest can list the tournaments to choose from. The handlers only identify the caller and
 * pass validated input on, while the auction functions enforce the rules and throw the refusals.
 */
import { Cents, fields, Id, type Routes } from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { requireOrganiser } from '../core/organising'
import { contestTournaments } from '../tournament/tree'
import { auctionOf, bid, close, start } from './auction'

/**
 * The amount arrives in whole units and is validated into cents, so 30.5 becomes 3050. There is no
 * contest key, because the item is looked up among the contests that the player can see.
 */
const BID = fields({ calcutta_auction_item_id: Id, amount: Cents })
const ONE_CONTEST = fields({ engagement_key: Id })

export function routes(app: Routes, world: World) {
  const calcutta = '/v2/engagements/calcutta'

  app.post(`${calcutta}/bid`, { schema: { body: BID } }, async request => {
    const { calcutta_auction_item_id, amount } = request.body
    const { player_id } = requirePlayer(world, request)
    bid(world, player_id, { item_id: calcutta_auction_item_id, cents: amount })
    return {}
  })

  app.post(`${calcutta}/auction/start`, { schema: { body: ONE_CONTEST } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const engagement = requireOrganiser(world, request.body.engagement_key, player_id)
    start(engagement, auctionOf(engagement))
    return {}
  })

  app.post(`${calcutta}/auction/close`, { schema: { body: ONE_CONTEST } }, async request => {
    const { player_id } = requirePlayer(world, request)
    // Closing early is allowed even if no one has started the auction, as long as the contest is
    // no longer a draft.
    close(world, requireOrganiser(world, request.body.engagement_key, player_id))
    return {}
  })

  // Every tournament with a complete draw can be auctioned.
  app.get('/v1/calcutta/templates/active', async () => ({
    templates: contestTournaments(world).map(({ contest_id, title, competitors }) => ({
      calcutta_template_id: contest_id,
      template_name: title,
      template_description: `${competitors.length} to bid on`,
    })),
  }))
}
