/*
 * Reads and changes the rules by which a player is anonymous. Rules are stored per player, and
 * each has a type and may name one contest. Both writing endpoints go through `setPrivacy`: one
 * passes a choice, the other passes none. When a contest is named, its key is first resolved to an
 * `engagement_id`, because rules are stored with that id.
 */
import { Flag, fields, Id, Optional, type Routes, Text } from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { requireEngagement } from '../core/organising'
import { setPrivacy } from '../core/privacy'
import { contestsIn } from '../core/state'

const OF_TYPE = fields({ engagement_type: Optional(Text(50)) })
const RULE = fields({ engagement_type: Text(50), anonymous: Flag, engagement_key: Optional(Id) })
const OVERRIDE = fields({ engagement_type: Text(50), engagement_key: Id })

/**
 * Registers the endpoints with which players choose to be anonymous in one contest, or in all contests of a
 * type.
 */
export function privacyRoutes(app: Routes, world: World) {
  const privacy = '/v2/engagements/privacy'

  app.get(privacy, { schema: { querystring: OF_TYPE } }, async request => {
    const { engagement_type } = request.query
    // A player who has never set a rule has no list here, and gets an empty one.
    const rules = contestsIn(world).privacy.get(requirePlayer(world, request).player_id) ?? []
    // Without a type in the query all of the player's rules are returned. The stored `type` is
    // renamed to `engagement_type`, and the other fields go out as they are.
    return {
      rules: rules
        .filter(({ type }) => engagement_type === undefined || type === engagement_type)
        .map(({ type, ...rule }) => ({ engagement_type: type, ...rule })),
    }
  })

  app.put(privacy, { schema: { body: RULE } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement_type, anonymous, engagement_key } = request.body
    // Without a key this stays undefined, and the rule is then for the whole type instead of one
    // contest.
    const engagement_id =
      engagement_key && requireEngagement(world, engagement_key, player_id).engagement_id
    setPrivacy(world, player_id, { type: engagement_type, engagement_id }, anonymous)
    return {}
  })

  app.delete(privacy, { schema: { body: OVERRIDE } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement_type, engagement_key } = request.body
    const { engagement_id } = requireEngagement(world, engagement_key, player_id)
    // The last argument is left out on purpose: undefined is different from false, which would be
    // a choice not to be anonymous.
    setPrivacy(world, player_id, { type: engagement_type, engagement_id })
    return {}
  })
}
