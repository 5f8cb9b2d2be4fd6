import type { PlayerAddress } from './players/addresses'
import { service } from './transport/service'
import type { Id, JsonObject } from './transport/wire'

const auth = service('AUTH_SVC_API')
const payments = service('WALLET_SVC_API')

export type Verification = {
  state?: 'unverified' | 'verified' | 'review' | 'failed'
  /** Why the verification failed, in words for the player. */
  reason?: string
  /** An earlier bank link is still under review. */
  escalate_to_document?: boolean
}

export type VerificationAddress = Pick<PlayerAddress, 'name' | 'street' | 'city' | 'state' | 'zip'>

/**
 * `status` is "linked" if the account could be linked at once. Otherwise the player continues on the
 * provider's page at `redirect_url`.
 */
export type BankLinkStart = { status?: string; redirect_url?: string }

type VerificationResponse = { verification?: Verification }

export function getVerificationStatus(): Promise<Verification | null> {
  return auth.getAs<VerificationResponse>('/v2/verification/status').then(verificationOf)
}

/** Asks the service to verify the player's identity by the bank account that they have just linked. */
export function resolveBankLink(): Promise<Verification | null> {
  return auth.postAs<VerificationResponse>('/v2/verification/bank-link', {}).then(verificationOf)
}

export function saveVerificationAddress(address: VerificationAddress) {
  return auth.postAs<{ player_address?: PlayerAddress }>('/v2/verification/address', address)
}

export function startBankLink(account_id: string, player_address_id: string) {
  return payments.postAs<BankLinkStart>('/v2/wallet/link', { account_id, player_address_id })
}

export function confirmWalletPin(pin: string, action: string) {
  return payments.post('/v2/wallet/pin/confirm', { pin, action })
}

export function getMyVerifications(): Promise<Verification[]> {
  return auth
    .getAs<{ verifications?: Verification[] }>('/v2/verification/mine')
    .then(({ verifications = [] }) => verifications)
}

export function getVerificationReviews(limit = 100, offset = 0): Promise<JsonObject[]> {
  return auth
    .getAs<{ reviews?: JsonObject[] }>('/v2/verification/reviews', { limit, offset })
    .then(({ reviews = [] }) => reviews)
}

export function resolveVerificationReview(
  verification_id: Id,
  outcome: string,
  notes?: string,
): Promise<Verification | null> {
  return auth
    .postAs<VerificationResponse>('/v2/verification/review/resolve', {
      verification_id,
      outcome,
      notes,
    })
    .then(verificationOf)
}

function verificationOf(response: VerificationResponse): Verification | null {
  return response.verification ?? null
}
