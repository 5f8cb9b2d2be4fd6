/*
 * Answers read requests about contests: lists of public ones or of a player's own, one contest
 * with its details, its leaderboard, and what a code leads to. A typical handler works out who is
 * looking, asks the core functions for contests and turns them into records made for that viewer.
 * Detail and leaderboard share one lookup that passes on both player and device. Lookup by code
 * takes its own path and also notes the use of the code.
 */
import {
  Flag,
  fields,
  Id,
  JoinedIds,
  Optional,
  PageSize,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { deviceOf, optionalPlayer, requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import type { FastifyRequest } from 'fastify'
import { rememberCodeUse } from '../core/access'
import { codeProblem, engagementWithCode } from '../core/codes'
import { contestsOfPlayer, publicContests, publicContestsOnGame } from '../core/lists'
import { requireEngagement } from '../core/organising'
import { engagementRecord } from '../core/records'
import { standingsPage } from '../core/standings'

/**
 * The largest `limit` that the two public lists accept, and the default of the list for one game.
 */
const MAX_LISTED = 100

/** More than the entries of any contest. The app loads a longer leaderboard by raising `limit`. */
const MAX_RANKED = 10_000

const DISCOVER = fields({
  types: Optional(JoinedIds),
  include_live: Optional(Flag),
  limit: Optional(PageSize(MAX_LISTED)),
})
const MINE = fields({ state: Optional(Text(20)), types: Optional(JoinedIds) })
const GAME = fields({
  contest_type: Text(20),
  contest_id: Id,
  limit: Optional(PageSize(MAX_LISTED)),
})
const ONE_CONTEST = fields({ engagement_key: Id })
const ONE_CODE = fields({ code: Text(200) })
const ROWS = fields({ limit: Optional(PageSize(MAX_RANKED)) })

/** Registers the endpoints that read contests. Most of them also work for visitors who aren't signed in. */
export function discoveryRoutes(app: Routes, world: World) {
  const engagements = '/v2/engagements'

  // Gives undefined for a visitor who isn't signed in, and the handlers pass that on as the
  // viewer.
  const playerOf = (request: FastifyRequest) => optionalPlayer(world, request)?.player_id
  // Looks a contest up with the same pair, player and device, that the code endpoint hands to
  // `rememberCodeUse`. With that, a visitor without a player id is still looked up by device.
  const shown = (request: FastifyRequest, key: string) =>
    requireEngagement(world, key, playerOf(request), deviceOf(request))

  app.get(`${engagements}/discover`, { schema: { querystring: DISCOVER } }, async request => {
    const { types, include_live, limit } = request.query
    const viewer = playerOf(request)
    // The cut to `limit` comes after this selection, so contests that were filtered out don't use
    // up places on the page.
    const found = publicContests(world, { types, includeLive: include_live ?? false })
    return {
      engagements: found.slice(0, limit).map(each => engagementRecord(world, each, viewer)),
    }
  })

  app.get(`${engagements}/me`, { schema: { querystring: MINE } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { state, types } = request.query
    // Only the exact text "history" asks for contests that are over. A missing `state` or any
    // other text counts as not over.
    const own = contestsOfPlayer(world, player_id, { types, over: state === 'history' })
    return { engagements: own.map(each => engagementRecord(world, each, player_id)) }
  })

  app.get(`${engagements}/for-contest`, { schema: { querystring: GAME } }, async request => {
    const { contest_id, limit = MAX_LISTED } = request.query
    const viewer = playerOf(request)
    return {
      engagements: publicContestsOnGame(world, contest_id)
        .slice(0, limit)
        .map(({ engagement, legs }) => ({
          engagement: engagementRecord(world, engagement, viewer),
          legs,
        })),
    }
  })

  app.get(
    `${engagements}/entry/:engagement_key`,
    { schema: { params: ONE_CONTEST } },
    async request => {
      const viewer = playerOf(request)
      const engagement = shown(request, request.params.engagement_key)
      return {
        engagement: engagementRecord(world, engagement, viewer),
        detail: engagement.kind.detail(world, engagement, viewer),
      }
    },
  )

  app.get(
    `${engagements}/leaderboard/:engagement_key`,
    { schema: { params: ONE_CONTEST, querystring: ROWS } },
    async request => {
      const viewer = playerOf(request)
      const engagement = shown(request, request.params.engagement_key)
      // Gives 50 rows unless the request asks for another number, which the schema checks against
      // `MAX_RANKED`.
      return standingsPage(world, engagement, { viewer, limit: request.query.limit ?? 50 })
    },
  )

  app.get(`${engagements}/code/:code`, { schema: { params: ONE_CODE } }, async request => {
    const viewer = playerOf(request)
    // The contest is found by the code alone, without `shown`, so neither the player nor the
    // device takes part in the lookup.
    const engagement = engagementWithCode(world, request.params.code)
    // This GET has a side effect. It runs only once the code has led to a contest, and passes the
    // device too because the viewer may be undefined.
    rememberCodeUse(engagement, viewer, deviceOf(request))
    return { engagement: engagementRecord(world, engagement, viewer) }
  })

  app.get(
    `${engagements}/code/:code/available`,
    { schema: { params: ONE_CODE } },
    async request => {
      // An undefined problem means that the code is available. JSON leaves out undefined fields,
      // so `reason` appears only beside `available: false`.
      const reason = codeProblem(world, request.params.code, playerOf(request))
      return { available: reason === undefined, reason }
    },
  )
}
