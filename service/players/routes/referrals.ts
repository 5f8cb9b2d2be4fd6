import { asInput, id, list, optionalNumber, optionalText, text } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import {
  COMPANIES,
  changeOwnCode,
  claimReward,
  findOffer,
  PROMOS,
  referredBy,
  statusOf,
  tryCode,
} from '../referrals'
import { signedIn } from '../sessions'
import type { Player } from '../state'

const PAGE = 20

/** Codes that bring new players, the rewards for them, and the companies that hand them out. */
export function referralRoutes(app: FastifyInstance, world: World) {
  lookupRoutes(app, world)
  ownCodeRoutes(app, world)
  companyRoutes(app, world)
}

function lookupRoutes(app: FastifyInstance, world: World) {
  app.get('/v1/promos/referral/code/:code', async request => {
    const offer = findOffer(world, id(asInput(request.params), 'code'))
    if (!offer) throw new Refusal(404, 'We don’t know that code.')
    const { referral_code, promo, company, referrer } = offer
    return {
      player_referral: { referral_code },
      promo,
      company,
      referrer: referrer && { username: referrer.username, profile_pic: referrer.profile_pic },
    }
  })

  app.get('/v1/promos/all', async () => ({ promos: PROMOS }))

  app.post('/v1/promos/request/try', async request => {
    const player = signedIn(world, request)
    const code = text(asInput(request.body), 'referral_code', 100)
    try {
      return { result: 'success', code_request: tryCode(world, player, code).code_request_id }
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      // A refused code is an answer, not a failed call.
      return { result: 'fail', error_message: error.message }
    }
  })

  app.get('/v2/referrals/mine', async request => {
    const player = signedIn(world, request)
    return { referral: referralOf(player) }
  })

  app.post('/v2/referrals/claim', async request => claim(request.body, signedIn(world, request)))
  app.post('/v1/promos/request/redeem', async request =>
    claim(request.body, signedIn(world, request)),
  )

  function claim(body: unknown, player: Player) {
    const { value, name } = claimReward(world, player, id(asInput(body), 'code_request_id'))
    return { reward_option: { reward_value: value, reward_name: name } }
  }
}

/** The code that a player came with, as its reward screen reads it. */
function referralOf(player: Player) {
  const request = player.codeRequest
  if (!request) return null
  const { code_request_id, referral_code, promo, referrer, reward } = request
  return {
    code_request_id,
    referral_code,
    status: statusOf(player),
    pending: !reward,
    claimable: !reward && player.vouched_status === 'verified',
    reward: reward ?? undefined,
    referrer_username: referrer?.username || undefined,
    promo_description: promo.visible_description,
    promo_amount: promo.amount,
    promo_type: promo.type,
  }
}

/** The code that a player hands out. */
function ownCodeRoutes(app: FastifyInstance, world: World) {
  const ownCode = (player: Player) => ({ player_referral: { referral_code: player.referral_code } })

  app.get('/v1/promos/request/me', async request => ownCode(signedIn(world, request)))
  app.get('/v1/promos/referral/me', async request => ownCode(signedIn(world, request)))

  app.post('/v1/promos/referral/update', async request => {
    const player = signedIn(world, request)
    const wanted = asInput(asInput(request.body).player_referral)
    changeOwnCode(world, player, text(wanted, 'referral_code', 100))
    return ownCode(player)
  })

  app.get('/v1/promos/requests/stats/player/:id', async request => {
    const referred = referredBy(world, themselves(signedIn(world, request), request.params))
    const claimed = referred.filter(({ codeRequest }) => codeRequest?.reward).length
    return { stats: { total: referred.length, claimed, pending: referred.length - claimed } }
  })

  app.get('/v1/promos/requests/details/player/:id', async request => {
    const player = themselves(signedIn(world, request), request.params)
    const query = asInput(request.query)
    const status = optionalText(query, 'status', 50)
    const offset = Math.max(0, optionalNumber(query, 'offset') ?? 0)
    const code_requests = referredBy(world, player)
      .map(other => ({
        player_id: other.player_id,
        username: other.username,
        status: other.codeRequest?.reward ? 'claimed' : 'pending',
        create_datetime: other.codeRequest?.create_datetime,
      }))
      .filter(other => !status || other.status === status)
    return { code_requests: code_requests.slice(offset, offset + PAGE) }
  })

  function themselves(player: Player, params: unknown): Player {
    if (id(asInput(params), 'id') === player.player_id) return player
    throw new Refusal(403, 'Only the player sees who used their code.')
  }
}

function companyRoutes(app: FastifyInstance, world: World) {
  app.get('/v1/companies/me', async request => {
    const code = signedIn(world, request).codeRequest?.referral_code
    return { companies: COMPANIES.filter(({ referral_code }) => referral_code === code) }
  })

  app.post('/v1/companies/search', async request => {
    const body = asInput(request.body)
    const wanted = (optionalText(body, 'search_value', 100) ?? '').toLowerCase()
    const found = COMPANIES.filter(({ name }) => name.toLowerCase().includes(wanted))
    return { companies: found.slice(optionalNumber(body, 'offset') ?? 0) }
  })

  app.post('/v1/companies/bulk/get', async request => {
    const wanted = list(asInput(request.body), 'company_ids').map(String)
    return { companies: COMPANIES.filter(({ company_id }) => wanted.includes(company_id)) }
  })

  app.get('/v1/companies/company/id/:id', async request => ({
    company: company('company_id', request.params),
  }))

  app.get('/v1/embeds/company/identifier/:id', async request => ({
    company: company('identifier', request.params),
  }))

  function company(key: 'company_id' | 'identifier', params: unknown) {
    const wanted = id(asInput(params), 'id')
    const found = COMPANIES.find(other => other[key] === wanted)
    if (!found) throw new Refusal(404, 'There is no such company.')
    return found
  }
}
