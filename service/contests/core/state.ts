import type { MarketType } from '@quorvex/service/exchange'
import { type Purse, stateIn, type World } from '@quorvex/service/world'
import type { Circle } from './access'
import type { Kind } from './kind'
import type { Placed } from './standings'

export type EngagementType = 'competition' | 'squares' | 'bracket' | 'calcutta' | 'flash' | 'poll'

export type Status = 'draft' | 'open' | 'locked' | 'settled' | 'cancelled' | 'paused'

/** One contest, of any kind. Amounts are cents. What its kind adds is kept by the kind. */
export type Engagement = {
  engagement_id: string
  engagement_key: string
  kind: Kind
  status: Status
  title: string
  description: string | null
  image: { url: string } | null
  market_type: MarketType
  organiser: string
  entryCost: number
  capacity?: number
  /** Nobody else knows of it: `core/access.ts` says who does. */
  inviteOnly: boolean
  code?: string
  /** The players who came by the code, and the installs on which visitors did. */
  foundBy: Set<string>
  foundOn: Set<string>
  /** The groups that it was added to. */
  circles: Set<Circle>
  starts_at?: number
  /** When entries close by themselves. */
  closes_at?: number
  created_at: number
  /** By player. */
  entries: Map<string, Entry>
  /** By what is ranked: the entry, or one of a player's several brackets. */
  winnings: Map<string, number>
  settled?: Settlement
}

/** What the pot took, what the house kept and what players got, and the standings that this went by. */
export type Settlement = { at: number; pot: number; fee: number; paid: number; standings: Placed[] }

/** A player's place in a contest. */
export type Entry = {
  entry_id: string
  player_id: string
  status: 'active' | 'invited' | 'left'
  /** What the player has in the contest, the latest payment last. Refunds go where they came from. */
  payments: Payment[]
  /** What dealing with other players brought beyond the payments that changed hands, in cents. */
  traded?: number
  /** What others call the player here while the name is hidden. */
  alias: string
}

export type Payment = { purse: Purse; cents: number }

export type Invitation = {
  invitation_id: string
  engagement: Engagement
  player_id: string
  message?: string
  status: 'open' | 'accepted' | 'declined'
}

/** Without a contest the rule covers every contest of the type. */
export type PrivacyRule = { type: string; engagement_id?: string; anonymous: boolean }

type ContestsState = {
  byKey: Map<string, Engagement>
  invitations: Map<string, Invitation>
  privacy: Map<string, PrivacyRule[]>
}

export const contestsIn: (world: World) => ContestsState = stateIn(() => ({
  byKey: new Map(),
  invitations: new Map(),
  privacy: new Map(),
}))
