/*
 * Covers both sides of a referral: the code that a player used and its reward, and the code that
 * the player passes on to friends. Redeeming, claiming and changing codes is left to the imported
 * functions, and the handlers shape the results for the app. Progress is read from a player's
 * codeRequest, which counts as pending until it has a reward and as claimed afterwards. Company
 * data comes from the COMPANIES list and not from the world.
 */
import { fields, Id, List, Offset, Optional, type Routes, Text } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import {
  COMPANIES,
  changeOwnCode,
  claimReward,
  findOffer,
  PROMOS,
  redeemCode,
  referralStatusOf,
  referredBy,
} from '../referrals'
import { requirePlayer } from '../signIn/sessions'
import type { Player } from '../state'

const PAGE = 20

const ONE = fields({ id: Id })
const CODE = fields({ referral_code: Text(100) })
const REQUEST = fields({ code_request_id: Id })
const REFERRED = fields({ status: Optional(Text(50)), offset: Optional(Offset) })
const SEARCH = fields({ search_value: Optional(Text(100)), offset: Optional(Offset) })

/** Registers the endpoints for referral codes, the rewards for them, and the companies that hand them out. */
export function referralRoutes(app: Routes, world: World) {
  lookupRoutes(app, world)
  ownCodeRoutes(app, world)
  companyRoutes(app, world)
}

function lookupRoutes(app: Routes, world: World) {
  app.get(
    '/v1/promos/referral/code/:code',
    { schema: { params: fields({ code: Id }) } },
    async request => {
      // No player is resolved here, so a code can be looked up without signing in.
      const offer = findOffer(world, request.params.code)
      if (!offer) throw new Refusal(404, 'We don’t know that code.')
      const { referral_code, promo, company, referrer } = offer
      // Of the referrer, only the username and the picture are sent, not the stored player. If
      // there is no referrer, the && passes the missing value on.
      return {
        player_referral: { referral_code },
        promo,
        company,
        referrer: referrer && { username: referrer.username, profile_pic: referrer.profile_pic },
      }
    },
  )

  app.get('/v1/promos/all', async () => ({ promos: PROMOS }))

  app.post('/v1/promos/request/try', { schema: { body: CODE } }, async request => {
    const player = requirePlayer(world, request)
    // The player is resolved outside the try, so a request without one still fails as an error and
    // isn't reported as a refused code.
    try {
      redeemCode(world, player, request.body.referral_code)
      return { result: 'success' }
    } catch (error) {
      // Anything but a Refusal is an unexpected failure and is thrown on, so that it isn't shown
      // to the player as a problem with the code.
      if (!(error instanceof Refusal)) throw error
      // The app expects a successful response even if the code is refused.
      return { result: 'fail', error_message: error.message }
    }
  })

  app.get('/v2/referrals/mine', async request => {
    const player = requirePlayer(world, request)
    return { referral: referralOf(player) }
  })

  // Both paths claim a reward through the same handler and answer in the same shape.
  for (const path of ['/v2/referrals/claim', '/v1/promos/request/redeem']) {
    app.post(path, { schema: { body: REQUEST } }, async request => {
      const player = requirePlayer(world, request)
      const { value, name } = claimReward(world, player, request.body.code_request_id)
      return { reward_option: { reward_value: value, reward_name: name } }
    })
  }
}

/** Returns the code that the player signed up with and its reward, for the app's reward screen. */
function referralOf(player: Player) {
  const request = player.codeRequest
  // A player without a code request gets null, so the answer still has its referral key.
  if (!request) return null
  const { code_request_id, referral_code, promo, referrer, reward } = request
  // Pending and claimable both end once there is a reward. Before that, an unverified player has
  // pending true and claimable false, and verification makes both true. Undefined values are
  // dropped from the JSON, so a missing reward or referrer name is absent and not null.
  return {
    code_request_id,
    referral_code,
    status: referralStatusOf(player),
    pending: !reward,
    claimable: !reward && player.vouched_status === 'verified',
    reward: reward ?? undefined,
    referrer_username: referrer?.username || undefined,
    promo_description: promo.visible_description,
    promo_amount: promo.amount,
    promo_type: promo.type,
  }
}

/** Registers the endpoints for the code that a player gives to friends. */
function ownCodeRoutes(app: Routes, world: World) {
  // Reads the code at the time of the call, so the update handler must call it after changeOwnCode
  // to answer with the new one.
  const ownCode = (player: Player) => ({ player_referral: { referral_code: player.referral_code } })

  app.get('/v1/promos/request/me', async request => ownCode(requirePlayer(world, request)))
  app.get('/v1/promos/referral/me', async request => ownCode(requirePlayer(world, request)))

  app.post(
    '/v1/promos/referral/update',
    { schema: { body: fields({ player_referral: CODE }) } },
    async request => {
      const player = requirePlayer(world, request)
      changeOwnCode(world, player, request.body.player_referral.referral_code)
      return ownCode(player)
    },
  )

  app.get('/v1/promos/requests/stats/player/:id', { schema: { params: ONE } }, async request => {
    // The check on the id is an argument, so it runs first, and nothing is counted for another
    // player's id.
    const referred = referredBy(
      world,
      requireSelf(requirePlayer(world, request), request.params.id),
    )
    const claimed = referred.filter(({ codeRequest }) => codeRequest?.reward).length
    // Pending is the remainder: with 5 referred players of whom 2 have a reward, the answer is
    // total 5, claimed 2, pending 3.
    return { stats: { total: referred.length, claimed, pending: referred.length - claimed } }
  })

  app.get(
    '/v1/promos/requests/details/player/:id',
    { schema: { params: ONE, querystring: REFERRED } },
    async request => {
      const player = requireSelf(requirePlayer(world, request), request.params.id)
      const { status, offset = 0 } = request.query
      // The status is derived in the map, so the filter has to follow it, and the page is cut
      // last: an offset of 20 skips 20 matching entries, not 20 referred players. Without a
      // status, both kinds are listed.
      const code_requests = referredBy(world, player)
        .map(other => ({
          player_id: other.player_id,
          username: other.username,
          status: other.codeRequest?.reward ? 'claimed' : 'pending',
          create_datetime: other.codeRequest?.create_datetime,
        }))
        .filter(other => !status || other.status === status)
      return { code_requests: code_requests.slice(offset, offset + PAGE) }
    },
  )

  function requireSelf(player: Player, player_id: string): Player {
    // Hands the player back, so that callers can wrap the check around requirePlayer and use the
    // result directly.
    if (player_id === player.player_id) return player
    throw new Refusal(403, 'Only the player sees who used their code.')
  }
}

function companyRoutes(app: Routes, world: World) {
  app.get('/v1/companies/me', async request => {
    // Companies are matched through the code that the player used; no membership is read from the
    // player's record.
    const code = requirePlayer(world, request).codeRequest?.referral_code
    return { companies: COMPANIES.filter(({ referral_code }) => referral_code === code) }
  })

  app.post('/v1/companies/search', { schema: { body: SEARCH } }, async request => {
    const { search_value = '', offset = 0 } = request.body
    const wanted = search_value.toLowerCase()
    // Ignores case and matches anywhere in the name. A request without a search text finds all
    // companies, since every name contains the empty text.
    const found = COMPANIES.filter(({ name }) => name.toLowerCase().includes(wanted))
    return { companies: found.slice(offset) }
  })

  app.post(
    '/v1/companies/bulk/get',
    { schema: { body: fields({ company_ids: List(Id) }) } },
    async request => {
      const wanted = request.body.company_ids
      // The answer follows the order of COMPANIES, not of the request. Unknown ids are skipped,
      // and an id sent twice gives one entry.
      return { companies: COMPANIES.filter(({ company_id }) => wanted.includes(company_id)) }
    },
  )

  app.get('/v1/companies/company/id/:id', { schema: { params: ONE } }, async request => ({
    company: company('company_id', request.params.id),
  }))

  app.get('/v1/embeds/company/identifier/:id', { schema: { params: ONE } }, async request => ({
    company: company('identifier', request.params.id),
  }))

  function company(key: 'company_id' | 'identifier', wanted: string) {
    // Serves both lookups above: the key selects the field, which must equal the wanted text
    // exactly, including case.
    const found = COMPANIES.find(other => other[key] === wanted)
    if (!found) throw new Refusal(404, 'There is no such company.')
    return found
  }
}
