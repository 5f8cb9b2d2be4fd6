import type { MarketType } from '@quorvex/service/exchange'
import type { Routes } from '@quorvex/service/http'
import type { Purse, World } from '@quorvex/service/world'
import type { Given } from './given'

type EngagementType = 'competition' | 'squares' | 'bracket' | 'calcutta' | 'flash' | 'poll'

type Status = 'draft' | 'open' | 'locked' | 'settled' | 'cancelled' | 'paused'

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
type Settlement = { at: number; pot: number; fee: number; paid: number; standings: Placed[] }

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

/** Whom a group lets in: the map of its members does. */
export type Circle = { has: (player_id: string) => boolean }

export type JoinOptions = {
  /** Pay with promotional funds. */
  promo_balance?: boolean
  /** What the player wants to bid with, in cents. */
  escrow_amount?: number
}

/**
 * How one kind of contest is played. A new kind is a folder beside `competition/` that exports its
 * `Kind`, and one word in `kinds.ts`. `randomPlay.ts` has a row for each.
 *
 * The frame does what all contests share: lists, the record, codes and invitations, privacy, the
 * organiser's rights, joining and leaving at the entry's price, closing by the clock, places. A kind
 * keeps what is its own with `playState` and asks the frame for the rest:
 *
 * - Money comes in by `pay` and goes back by `refund`, to the purse it came from. `grade` returns the
 *   shares by which the frame pays the pot. A pot that pays in parts does it with `takeFee`, `award`
 *   and, at last, `finish`; `cancel` gives everybody everything back.
 * - `shownId` is how a player's id goes into an answer or a frame, so that hidden players stay hidden.
 * - Its routes find the contest with `engagementOf` or `organisedBy`, and the caller's entry with
 *   `entryIn`; where players need not join, `enter` makes the entry.
 *
 * Refusals are 400, 404 or 409: 401 and 403 would sign the player out.
 */
export type Kind = {
  type: EngagementType
  /** Reads what the organiser asked for beyond what all contests have. Refuses by throwing. */
  create: (world: World, engagement: Engagement, given: Given) => void
  /** What a contest page shows of the kind, in dollars. `viewer` is absent for visitors. */
  detail: (world: World, engagement: Engagement, viewer?: string) => object
  /** Everybody who is ranked, in any order. */
  standings: (world: World, engagement: Engagement) => Standing[]
  scoreLabel: (engagement: Engagement) => string
  /** Whether a score makes a place; without it always. */
  isRace?: (engagement: Engagement) => boolean
  /** What the contest asks about one game; nothing when it is not about that game. */
  legsOn?: (engagement: Engagement, contest_id: string) => object[]
  /** What is played for, in cents, where other money of the players lies beside it. */
  pot?: (world: World, engagement: Engagement) => number
  /** What the record shows beyond the common fields, or otherwise than these. */
  record?: (world: World, engagement: Engagement) => object
  /** Whether it ended early, with its game called off after a part of the pot had been won. */
  isBrokenOff?: (engagement: Engagement) => boolean
  /** The part of `my_entry` that only this kind has. */
  entryDetail?: (world: World, engagement: Engagement, entry: Entry) => object | undefined

  /** Played without joining: an entry comes with the first stake, by `enter`. */
  joinless?: boolean
  /** What it pays out holds the winners' own stakes: less than these is no win. */
  returnsStakes?: boolean
  /** More than the price of the entry is due at joining. `options` is what the player chose. */
  onJoin?: (world: World, engagement: Engagement, entry: Entry, options: JoinOptions) => void
  /**
   * Until when somebody who joins can still play all of it, as things stand: 0 when that is over.
   * Without it as long as the organiser likes.
   */
  lastCall?: (world: World, engagement: Engagement) => number
  /** Gives up what the player has made. Refuses by throwing when it is too late for that. */
  onLeave?: (world: World, engagement: Engagement, entry: Entry) => void
  /** Entries have closed. */
  onLock?: (world: World, engagement: Engagement) => void
  /** The contest was called off, and everybody has everything back. */
  onCancel?: (world: World, engagement: Engagement) => void
  /**
   * Settles what can be settled. The frame pays by the shares that come back; nothing means that it
   * is too early. Where no share has any weight nobody has won, and everything is returned.
   */
  grade?: (world: World, engagement: Engagement) => Share[] | undefined

  /** Calls of its own, by the back end that takes them. */
  routes?: Partial<Record<BackEnd, (app: Routes, world: World) => void>>

  /** For tests and seeds: what a contest is made of where the caller leaves something out. */
  example: (world: World, given: Given) => Given
  /** For tests and seeds: what the organiser adds to a draft before opening it. */
  furnish?: (world: World, engagement: Engagement, given: Given) => void
  /** For tests: moves the contest on in a way that only this kind knows, and answers what came of it. */
  moves?: Record<string, (world: World, engagement: Engagement, given: Given) => unknown>
  /** Fills a new service with contests in every state worth seeing, for a player to look at. */
  seed?: (world: World, cast: Cast) => void
  /** The same two days earlier, with contests on games that have been played since. */
  seedPlayed?: (world: World, cast: Cast) => void
}

export type BackEnd = 'competitions' | 'markets' | 'events'

/** Who is ranked: an entry, or one of the several that some kinds let a player have. */
export type Contender = { entry_id: string; player_id: string }

export type Standing = Contender & {
  score: number
  /** Has not played at all, and stands behind everybody who has. */
  idle?: boolean
  detail?: object
}

export type Placed = Standing & { place: number }

/** The place is left out while there is none. */
export type Ranked = Standing & { place?: number }

/** What a contender gets of the pot, compared with the others. */
export type Share = Contender & { weight: number }

/** The player who will look around, and others to play with. All of them have money. */
export type Cast = {
  player_id: string
  others: string[]
  /** Makes a contest of the kind. */
  stage: (staged: Staged) => Engagement
}

export type Staged = {
  organiser: string
  players?: string[]
  status?: 'draft' | 'open' | 'locked'
  /** What the contest is to be like; the rest is the kind's own example. */
  given?: Given
}
