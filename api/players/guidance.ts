import { service } from '../transport/service'

const auth = service('AUTH_SVC_API')

/** What the player mainly wants to do in the app. */
export type PlayerIntent = 'trade' | 'contest' | 'social'

export type GuidanceItemState = {
  /** How often the tip was shown. */
  seen?: number
  version?: number
  dismissedAt?: string
}

export type GuidanceState = {
  items?: Record<string, GuidanceItemState>
  /** What the player has already done, such as "order.filled", with the time when it was first recorded. */
  evidence?: Record<string, string>
  intent?: PlayerIntent
  /** Set once the player needs no more tips. */
  graduatedAt?: string
}

export type GuidancePatch = Pick<GuidanceState, 'items' | 'evidence' | 'intent'>

export type GuidanceResponse = { guidance?: GuidanceState }

export function getGuidance() {
  return auth.getAs<GuidanceResponse>('/v1/guidance/me')
}

export function patchGuidance(patch: GuidancePatch) {
  return auth.patch('/v1/guidance/me', patch)
}

export function graduateGuidance() {
  return auth.postAs<GuidanceResponse>('/v1/guidance/me/graduate')
}

export function resetGuidance() {
  return auth.postAs<GuidanceResponse>('/v1/guidance/me/reset')
}
