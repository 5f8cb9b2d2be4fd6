/*
 * Keeps the contests, invitations and privacy rules of a world in memory, in maps that callers
 * reach by passing that world to `contestsIn`.
 */
import { defineState, type World } from '@quorvex/service/world'
import type { Engagement } from './engagement'

export type Invitation = {
  invitation_id: string
  engagement: Engagement
  player_id: string
  message?: string
  status: 'open' | 'accepted' | 'declined'
}

/** Without `engagement_id`, the rule applies to all contests of the type. */
type PrivacyRule = { type: string; engagement_id?: string; anonymous: boolean }

type ContestsState = {
  byKey: Map<string, Engagement>
  invitations: Map<string, Invitation>
  privacy: Map<string, PrivacyRule[]>
}

/**
 * The maps are created inside a function, so each call of it makes new, empty ones.
 */
export const contestsIn: (world: World) => ContestsState = defineState(() => ({
  byKey: new Map(),
  invitations: new Map(),
  privacy: new Map(),
}))
