/*
 * Gives organisers the endpoints to create, change, activate and grade a contest and to invite
 * players. Creating needs only a signed-in player. The other handlers pass the key and the player
 * through `requireOrganiser` first, and the contest that it returns is what the core functions
 * work on. Keep that order when adding an endpoint, because the core calls for changing and
 * activating aren't given the player.
 */
import {
  Anything,
  ExactText,
  fields,
  Id,
  List,
  Optional,
  RecordOf,
  type Routes,
  validatorFor,
} from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { invitationsTo, invite } from '../core/invitations'
import { createEngagement, requireOrganiser, updateEngagement } from '../core/organising'
import { activate, grade } from '../core/stages'
import { parseKind } from '../kinds'

const ONE_CONTEST = fields({ engagement_key: Id })
/** Accepts any fields, because each kind of contest validates its own. */
const NEW_CONTEST = RecordOf(Anything)
/**
 * The same check as the schema of the other endpoints, in a form that a handler can call itself.
 * The update endpoint needs it because it has no schema.
 */
const readKey = validatorFor(ONE_CONTEST)
const INVITE = fields({
  engagement_key: Id,
  player_ids: Optional(List(Id)),
  message: Optional(ExactText(500)),
})

export function organiserRoutes(app: Routes, world: World) {
  const engagements = '/v2/engagements'

  app.post(`${engagements}/create`, { schema: { body: NEW_CONTEST } }, async request => {
    const { player_id } = requirePlayer(world, request)
    // `NEW_CONTEST` lets any field through, so the type may be missing or not a text. `String`
    // turns it into a text in each case, and a missing type reaches `parseKind` as "undefined".
    const kind = parseKind(String(request.body.engagement_type))
    const { engagement_key } = createEngagement(world, player_id, kind, request.body)
    return { engagement_key }
  })

  // No schema, because validation would remove the nulls that clear a field.
  app.post(`${engagements}/update`, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement_key } = readKey(request.body)
    // Passes on the raw body rather than the result of `readKey`, so that nulls reach
    // `updateEngagement`. The body still contains `engagement_key` next to the changed fields.
    updateEngagement(requireOrganiser(world, engagement_key, player_id), Object(request.body))
    return {}
  })

  app.post(`${engagements}/activate`, { schema: { body: ONE_CONTEST } }, async request => {
    const { player_id } = requirePlayer(world, request)
    activate(world, requireOrganiser(world, request.body.engagement_key, player_id))
    return {}
  })

  app.post(`${engagements}/grade`, { schema: { body: ONE_CONTEST } }, async request => {
    const { player_id } = requirePlayer(world, request)
    // Unlike activating, grading answers with what the core function returns.
    return grade(world, requireOrganiser(world, request.body.engagement_key, player_id))
  })

  app.post(`${engagements}/invite`, { schema: { body: INVITE } }, async request => {
    const { player_id } = requirePlayer(world, request)
    // Without `player_ids` the list is empty, so `invite` always gets an array.
    const { engagement_key, player_ids = [], message } = request.body
    invite(world, requireOrganiser(world, engagement_key, player_id), player_ids, message)
    return {}
  })

  app.get(
    `${engagements}/invites/:engagement_key`,
    { schema: { params: ONE_CONTEST } },
    async request => {
      const { player_id } = requirePlayer(world, request)
      const engagement = requireOrganiser(world, request.params.engagement_key, player_id)
      return { invites: invitationsTo(world, engagement) }
    },
  )
}
