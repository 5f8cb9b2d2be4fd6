/*
 * Wraps the referral and promo endpoints of `AUTH_SVC_API`, one request per call, and keeps no
 * state between calls. The functions that end in `serverMessage` or `alwaysMessage` hand a failure
 * to a handler made with a text for that action. The two typed lookups at the end do without those
 * handlers: they turn "nothing found" into null and let other failures reach the caller as they
 * are. A `code_request_id` taken from a `MyReferral` is what `claimReferralReward` expects.
 */
import { alwaysMessage, serverMessage } from './transport/errorHandlers'
import { ApiError } from './transport/http'
import { encodedPath, path } from './transport/path'
import { service } from './transport/service'

const auth = service('AUTH_SVC_API')

/**
 * A code can be turned down in a normal answer, so callers must check `result` even when the
 * promise resolves.
 */
export type TryCodeResponse = { result: 'success' | 'fail'; error_message?: string }

/** The player's own referral; the reward can be claimed with `code_request_id`. */
export type MyReferral = {
  code_request_id: string
  referral_code: string
  status?: string
  pending?: boolean
  claimable?: boolean
  reward?: { value: number; name: string }
  referrer_username?: string
  promo_description?: string
  promo_amount?: number
  promo_type?: string
}

/** What a referral code offers, and the player or the company that it belongs to. */
export type ReferralLookup = {
  /**
   * Its presence decides whether `getReferralByCode` counts the code as found.
   */
  player_referral: Record<string, unknown>
  promo?: {
    /** "active" while it can be claimed. */
    status?: string
    type?: string
    visible_description?: string
    amount?: number
    /** "FOR_MONEY" for cash. */
    amount_type?: string
  }
  company?: { name?: string }
  referrer?: { username?: string; profile_pic?: string | null }
}

export function getMyCodeRequest() {
  return auth
    .getAs<{ player_referral?: { referral_code?: string } }>('/v1/promos/request/me')
    .catch(serverMessage('Unable to get code request'))
}

export function tryCodeRequest(referral_code: string) {
  return auth
    .postAs<TryCodeResponse>('/v1/promos/request/try', { referral_code })
    .catch(serverMessage('Unable to try code request'))
}

export function redeemCode(code_request_id: string) {
  return auth
    .post('/v1/promos/request/redeem', { code_request_id })
    .catch(serverMessage('Unable to redeem code'))
}

export function getMyReferralDetails() {
  return auth.get('/v1/promos/referral/me').catch(serverMessage('Unable to get referral details'))
}

export function getMyReferralStats(player_id: string) {
  return auth
    .get(path`/v1/promos/requests/stats/player/${player_id}`)
    .catch(serverMessage('Unable to get referral stats'))
}

export function getActivePromos() {
  return auth
    .get('/v1/promos/all', { status: 'active' })
    .catch(serverMessage('Unable to get active promos'))
}

/**
 * Each call makes one request and remembers no position, so a caller that wants further results
 * calls again with another `offset`.
 */
export function getMyCodeRequests(player_id: string, status: string, offset: number) {
  return auth
    .get(path`/v1/promos/requests/details/player/${player_id}`, { status, offset })
    .catch(serverMessage('Unable to get code requests'))
}

export function updateMyReferral(player_referral: Record<string, unknown>) {
  return auth
    .post('/v1/promos/referral/update', { player_referral })
    .catch(serverMessage('Unable to update referral'))
}

type ClaimedReward = { reward_option?: { reward_value?: number; reward_name?: string } }

export function claimReferralReward(code_request_id: string) {
  return auth
    .postAs<ClaimedReward>('/v2/referrals/claim', { code_request_id })
    .catch(alwaysMessage('Unable to claim that reward'))
}

/**
 * An answer without `referral` gives null through the destructuring default, so null means no
 * referral, while a failed request still rejects.
 */
export function getMyReferral(): Promise<MyReferral | null> {
  return auth
    .getAs<{ referral?: MyReferral }>('/v2/referrals/mine')
    .then(({ referral = null }) => referral)
}

/** Returns null if the code doesn't exist. */
export function getReferralByCode(code: string): Promise<ReferralLookup | null> {
  return auth
    .getAs<Partial<ReferralLookup>>(encodedPath`/v1/promos/referral/code/${code}`)
    .then(({ player_referral, ...offer }) =>
      player_referral ? { player_referral, ...offer } : null,
    )
    .catch(failure => {
      // Only a 404 means that the code doesn't exist. A 500, for example, is thrown again, so that
      // an outage isn't mistaken for a wrong code.
      if (failure instanceof ApiError && failure.status === 404) return null
      throw failure
    })
}
