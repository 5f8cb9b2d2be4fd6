/*
 * Registers the HTTP endpoints for brackets and connects them to the functions that change or
 * describe a contest. Handlers for a player's own bracket identify the player first and then look
 * the bracket up by its entry id. Results have stricter guards: the caller must be the organiser,
 * and the contest must not be paid out. The changes are made directly in the contest's state, so
 * many handlers answer with an empty object.
 */
import { ExactText, fields, Id, List, Optional, type Routes } from '@quorvex/service/http'
import { deviceOf, optionalPlayer, requirePlayer } from '@quorvex/service/players'
import { findContest } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import { requireEngagement, requireOrganiser } from '../core/organising'
import { updateClosingTime } from '../core/stages'
import { visibleStandings } from '../core/standings'
import { treeRecord } from '../tournament/records'
import { contestTournaments, treeOf } from '../tournament/tree'
import { removeWinner, setWinner, updateWinners } from '../tournament/winners'
import { bracketById, enterBracket, savePicks, withdrawBracket } from './brackets'
import { bracketContestOf } from './play'
import { bracketRecord, detail, picksOf } from './records'

const NAME = ExactText(60)
const ONE_ENTRY = fields({ entry_id: Id })
const ONE_COMPETITION = fields({ competition_id: Id })
const ONE_BRACKET = fields({ bracket_id: Id })
const ENTER = fields({
  competition_id: Id,
  entry_name: Optional(NAME),
})
const RENAME = fields({ entry_id: Id, entry_name: NAME })
const PICKS = fields({
  entry_id: Id,
  picks: List(fields({ round_event_id: Id, pick_side_id: Id })),
})
const RESULT = fields({
  competition_id: Id,
  round_event: fields({ round_event_id: Id, winning_side_id: Id }),
})
const NO_RESULT = fields({ competition_id: Id, round_event_id: Id })

/**
 * Clients send the bare id, while contests are looked up by a key that includes their type: `abc`
 * becomes `bracket:abc`.
 */
const keyOf = (competition_id: string) => `bracket:${competition_id}`

export function routes(app: Routes, world: World) {
  const brackets = '/v2/brackets'

  app.post(`${brackets}/enter`, { schema: { body: ENTER } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { competition_id, entry_name } = request.body
    const engagement = requireEngagement(world, keyOf(competition_id), player_id)
    enterBracket(world, engagement, player_id, entry_name)
    return {}
  })

  // The list needs to hold only the picks that change. Earlier picks for other matches are kept as
  // long as their sides still get that far.
  app.post(`${brackets}/picks`, { schema: { body: PICKS } }, async request => {
    const { entry_id, picks } = request.body
    const { engagement, bracket } = ownBracket(requirePlayer(world, request).player_id, entry_id)
    savePicks(engagement, bracket, picks)
    return {}
  })

  app.post(`${brackets}/rename`, { schema: { body: RENAME } }, async request => {
    const { entry_id, entry_name } = request.body
    const { bracket } = ownBracket(requirePlayer(world, request).player_id, entry_id)
    // A name of nothing but spaces removes the bracket's own name, and the standings then fall
    // back to the username.
    bracket.name = entry_name.trim() || undefined
    return {}
  })

  app.post(`${brackets}/withdraw`, { schema: { body: ONE_ENTRY } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement, bracket } = ownBracket(player_id, request.body.entry_id)
    withdrawBracket(world, engagement, bracket)
    return {}
  })

  app.get(`${brackets}/entry/:entry_id`, { schema: { params: ONE_ENTRY } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement, bracket } = ownBracket(player_id, request.params.entry_id)
    return {
      entry: bracketRecord(engagement, visibleStandings(world, engagement), bracket),
      picks: picksOf(bracketContestOf(engagement), bracket),
    }
  })

  app.get(
    `${brackets}/:competition_id/standings`,
    { schema: { params: ONE_COMPETITION } },
    async request => {
      // The standings can be read without a player. The viewer then stays undefined, and no
      // champion is shown while entries are open.
      const viewer = optionalPlayer(world, request)?.player_id
      const key = keyOf(request.params.competition_id)
      const engagement = requireEngagement(world, key, viewer, deviceOf(request))
      // Takes the standings from the full detail, so the same rules on hidden names and champions
      // apply here.
      return { standings: detail(world, engagement, viewer).standings }
    },
  )

  // Describes the tournament itself, not a contest on it, so no winners from a contest are passed
  // along.
  app.get(`${brackets}/structure/:bracket_id`, { schema: { params: ONE_BRACKET } }, async request =>
    treeRecord(treeOf(world, request.params.bracket_id)),
  )

  resultRoutes(app, world)

  // The player is worked out before this call, so an unidentified request fails before any bracket
  // is looked up.
  function ownBracket(player_id: string, entry_id: string) {
    return bracketById(world, entry_id, player_id)
  }
}

/**
 * Registers the endpoints for the results of a tournament. The organiser sets them, unless the tournament is
 * on the exchange.
 */
function resultRoutes(app: Routes, world: World) {
  const brackets = '/v2/brackets'

  // Once the pot is paid out, a changed result would leave standings that no longer match the
  // winnings.
  const requireUnsettled = (competition_id: string, player_id: string) => {
    const engagement = requireOrganiser(world, keyOf(competition_id), player_id)
    if (engagement.settled) throw new Refusal(409, 'This contest has been paid out.')
    return engagement
  }
  // Adds one more condition to the guard above. Winners of a tournament on the exchange are taken
  // over from there, so an organiser can't enter or remove them by hand.
  const requireOffExchange = (competition_id: string, player_id: string) => {
    const engagement = requireUnsettled(competition_id, player_id)
    if (findContest(world, bracketContestOf(engagement).tree.tournament.contest_id)) {
      throw new Refusal(409, 'The results of this tournament come from the exchange.')
    }
    return engagement
  }

  app.post(`${brackets}/apply`, { schema: { body: RESULT } }, async request => {
    const { competition_id, round_event } = request.body
    const { player_id } = requirePlayer(world, request)
    const engagement = requireOffExchange(competition_id, player_id)
    // `winners` is the map held in the contest's state, not a copy, so a result set in it counts
    // for the next standings and nothing has to be stored back.
    const { tree, winners } = bracketContestOf(engagement)
    setWinner(tree, winners, round_event.round_event_id, round_event.winning_side_id)
    // New players could know this result, so entries may have to close.
    updateClosingTime(world, engagement)
    return {}
  })

  // Takes a single result back under the same conditions as entering one: the organiser asks, the
  // contest is unpaid, and the tournament isn't on the exchange.
  app.post(`${brackets}/unapply`, { schema: { body: NO_RESULT } }, async request => {
    const { competition_id, round_event_id } = request.body
    const { player_id } = requirePlayer(world, request)
    const { tree, winners } = bracketContestOf(requireOffExchange(competition_id, player_id))
    removeWinner(tree, winners, round_event_id)
    return {}
  })

  // Brings the winners up to date on request. Tournaments on the exchange are allowed here, unlike
  // in the two endpoints above, because nobody chooses a result by hand.
  app.post(`${brackets}/sync`, { schema: { body: ONE_COMPETITION } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { tree, winners } = bracketContestOf(
      requireUnsettled(request.body.competition_id, player_id),
    )
    updateWinners(world, tree, winners)
    return {}
  })
}

/** Registers the endpoints for brackets that belong to the sports data service. */
export function eventRoutes(app: Routes, world: World) {
  // The `bracket_id` given here is the tournament's contest id. It is the same id that the
  // structure endpoints and a new bracket contest use to find the tree.
  app.get('/v1/brackets/active', async () => ({
    brackets: contestTournaments(world).map(({ contest_id, title, starts_at }) => ({
      bracket_id: contest_id,
      bracket_name: title,
      scheduled_datetime: world.clock.iso(starts_at),
    })),
  }))

  app.get('/v1/brackets/bracket/:bracket_id', { schema: { params: ONE_BRACKET } }, async request =>
    treeRecord(treeOf(world, request.params.bracket_id)),
  )
}
