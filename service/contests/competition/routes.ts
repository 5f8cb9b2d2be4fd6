/*
 * Connects the competition's HTTP endpoints to the functions that change or show its picks and
 * selections. Each handler identifies the player from the request, finds the contest with the
 * access that the action needs, and passes both on. Changes answer with an empty object, and
 * refusals are thrown as `Refusal` with an HTTP status. The rules about stakes, odds and started
 * games are enforced in the functions called here, not in the handlers.
 */
import {
  Cents,
  ExactText,
  fields,
  Id,
  List,
  Optional,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { engagementsVisibleTo } from '../core/access'
import { requireEngagement, requireOrganiser } from '../core/organising'
import { playerByVisibleId } from '../core/privacy'
import { isInside } from '../core/records'
import { competitionOf } from './competition'
import { makePick, placeParlay, removePick } from './picks'
import { fieldPicks, ownPicks } from './records'
import { addSelections, removeSelection } from './selections'

const Outcome = fields({ order_context_hash: Text() })
const ONE_CONTEST = fields({ engagement_key: Id })
/**
 * Optional because a pick'em takes no stake. In a wager contest a missing stake counts as 0, which
 * `validateStake` refuses.
 */
const STAKE = { stake: Optional(Cents) }
const PICK = fields({ engagement_key: Id, order_context_hash: Text(), ...STAKE })
const PARLAY = fields({ engagement_key: Id, legs: List(Outcome, 50), ...STAKE })
const SELECTIONS = fields({
  engagement_key: Id,
  contracts: List(
    fields({ order_context_hash: Text(), title: Text(200), subtitle: Optional(ExactText(200)) }),
  ),
})
const SELECTION = fields({ engagement_key: Id, order_context_hash: Text() })
const ENTRANT = fields({ engagement_key: Id, player_id: Id })

export function routes(app: Routes, world: World) {
  const competition = '/v2/engagements/competition'

  app.post(`${competition}/pick`, { schema: { body: PICK } }, async request => {
    const { player_id } = requirePlayer(world, request)
    // What remains after taking out the key is the `PickRequest` that `makePick` expects.
    const { engagement_key, ...wanted } = request.body
    makePick(world, requireEngagement(world, engagement_key, player_id), player_id, wanted)
    return {}
  })

  // The request names no contest, so `findPick` has to search for the one that holds the pick.
  const ONE_PICK = fields({ competition_pick_id: Id })
  app.post(`${competition}/pick/remove`, { schema: { body: ONE_PICK } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement, pick } = findPick(world, player_id, request.body.competition_pick_id)
    removePick(world, engagement, player_id, pick)
    return {}
  })

  app.post(`${competition}/parlay`, { schema: { body: PARLAY } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement_key, legs, stake } = request.body
    const keys = legs.map(({ order_context_hash }) => order_context_hash)
    const engagement = requireEngagement(world, engagement_key, player_id)
    placeParlay(world, engagement, player_id, { keys, stake })
    return {}
  })

  app.get(
    `${competition}/picks/:engagement_key`,
    { schema: { params: ONE_CONTEST } },
    async request => {
      const { player_id } = requirePlayer(world, request)
      return ownPicks(requireEngagement(world, request.params.engagement_key, player_id), player_id)
    },
  )

  // Shared by the two field routes below. `shown` is the id by which the viewer sees another
  // player, and has to be translated before it can be compared with the ids on the picks.
  const field = (viewer: string, key: string, shown?: string) => {
    const engagement = requireEngagement(world, key, viewer)
    if (!isInside(engagement, viewer)) {
      // Contests usually don't refuse with 403, but the app recognises this refusal by its status.
      throw new Refusal(403, 'Only entrants can see what others took.')
    }
    const player_id = shown && playerByVisibleId(world, engagement, shown, viewer)
    // Without this check an unknown id would reach `fieldPicks` as undefined, which means no
    // filter, and the answer would hold the picks of all other players.
    if (shown && !player_id) throw new Refusal(404, 'Nobody of that name is in this contest.')
    return fieldPicks(world, engagement, { viewer, player_id })
  }

  app.get(
    `${competition}/picks/:engagement_key/field`,
    { schema: { params: ONE_CONTEST } },
    async request => field(requirePlayer(world, request).player_id, request.params.engagement_key),
  )

  app.get(
    `${competition}/picks/:engagement_key/field/:player_id`,
    { schema: { params: ENTRANT } },
    async request => {
      const { engagement_key, player_id } = request.params
      return field(requirePlayer(world, request).player_id, engagement_key, player_id)
    },
  )

  app.post(`${competition}/contest`, { schema: { body: SELECTIONS } }, async request => {
    const { engagement_key, contracts } = request.body
    const { player_id } = requirePlayer(world, request)
    // Changing what can be picked goes through `requireOrganiser`, where the pick routes use
    // `requireEngagement`.
    addSelections(world, requireOrganiser(world, engagement_key, player_id), contracts)
    return {}
  })

  app.post(`${competition}/contest/remove`, { schema: { body: SELECTION } }, async request => {
    const { engagement_key, order_context_hash } = request.body
    const { player_id } = requirePlayer(world, request)
    removeSelection(requireOrganiser(world, engagement_key, player_id), order_context_hash)
    return {}
  })
}

/**
 * Looks through the contests that the player can see. Another player's pick gets the same 404 as
 * one that doesn't exist. Parlay legs have pick ids too, but aren't searched, so a leg can't be
 * removed on its own. A single wager is found here and then refused by `removePick`.
 */
function findPick(world: World, player_id: string, pick_id: string) {
  for (const engagement of engagementsVisibleTo(world, player_id)) {
    // Has to come before `competitionOf`, because contests of other kinds don't hold this state.
    if (engagement.kind.type !== 'competition') continue
    const pick = competitionOf(engagement).picks.find(other => other.pick_id === pick_id)
    if (pick?.player_id === player_id) return { engagement, pick }
  }
  throw new Refusal(404, 'That pick is gone.')
}
