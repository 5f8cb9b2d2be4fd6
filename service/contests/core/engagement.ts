import type { MarketType } from '@quorvex/service/exchange'
import type { Routes } from '@quorvex/service/http'
import type { Purse, World } from '@quorvex/service/world'
import type { ContestFields } from './contestFields'

type EngagementType = 'competition' | 'squares' | 'bracket' | 'calcutta' | 'flash' | 'poll'

type Status = 'draft' | 'open' | 'locked' | 'settled' | 'cancelled' | 'paused'

/**
 * A contest that players enter. Amounts are in cents. Data that only one kind of
 * contest has is kept with `defineContestState`.
 */
export type Engagement = {
  engagement_id: string
  engagement_key: string
  kind: ContestKind
  status: Status
  title: string
  description: string | null
  image: { url: string } | null
  market_type: MarketType
  organiser: string
  entryCost: number
  capacity?: number
  /** Only players whom `core/access.ts` lets in can see the contest. */
  inviteOnly: boolean
  code?: string
  /** Players who looked the contest up by its code, and the installs on which visitors did. */
  foundByPlayers: Set<string>
  foundOnInstalls: Set<string>
  /** The members of each group that the contest was added to. */
  groups: Set<Members>
  starts_at?: number
  /** When entries close by themselves. */
  closes_at?: number
  created_at: number
  /** Keyed by player id. */
  entries: Map<string, Entry>
  /** In cents, keyed by entry id. If a player has several brackets, each has an entry id of its own. */
  winnings: Map<string, number>
  settled?: Settlement
}

/** How the pot was divided, and the standings on which that was based. */
type Settlement = {
  at: number
  pot: number
  fee: number
  paid: number
  standings: PlacedStanding[]
}

/** A player's participation in a contest. */
export type Entry = {
  entry_id: string
  player_id: string
  status: 'active' | 'invited' | 'left'
  /** Payments that haven't been refunded, oldest first. */
  payments: Payment[]
  /**
   * The player's profit from reselling squares, in cents. When a square is resold, its refundable
   * payments pass to the buyer. The seller's profit is the price minus those payments. The
   * buyer's is the same amount, negative.
   */
  resaleProfit?: number
  /** The name that others see while the player is anonymous. */
  alias: string
}

export type Payment = { purse: Purse; cents: number }

/** The members of a group. This is the group's own map, so changes to its members take effect at once. */
export type Members = { has: (player_id: string) => boolean }

export type JoinOptions = {
  /** Pay from the player's promotional funds. */
  promo_balance?: boolean
  /** The money to bid with in an auction, in cents. */
  escrow_amount?: number
}

/**
 * Defines how one kind of contest is played. To add a kind, create a folder beside `competition/` that exports
 * a `ContestKind`, list it in `kinds.ts`, and add a row to `randomPlay.ts` for the tests.
 *
 * The code in `core/` does what all contests share: lists, records, codes, invitations, privacy, joining and
 * leaving, closing on time, and ranking. A kind keeps its own data with `defineContestState` and uses these
 * functions:
 *
 * - `pay` takes money from a player, and `refund` returns it to the balance that it came from. `grade` returns
 *   the shares by which the pot is divided. A kind that pays the pot in parts calls `takeFee` and `award`, and
 *   `finish` at the end. `cancel` refunds everybody.
 * - `visibleId` returns a player's id for a response or a push, or an alias if the player is anonymous.
 * - Routes find the contest with `requireEngagement` or `requireOrganiser`, and the player's entry with
 *   `requireEntry`. If players don't need to join, `findOrCreateEntry` creates the entry.
 *
 * Refuse with 400, 404 or 409. The app takes 401 and 403 for problems with the session.
 */
export type ContestKind = {
  type: EngagementType
  /** Validates and stores the fields that only this kind of contest has. Throws to refuse the contest. */
  create: (world: World, engagement: Engagement, given: ContestFields) => void
  /**
   * The part of the contest's page that only this kind has, with amounts in dollars.
   * `viewer` is missing for visitors.
   */
  detail: (world: World, engagement: Engagement, viewer?: string) => object
  /** All ranked entries, in any order. */
  standings: (world: World, engagement: Engagement) => Standing[]
  scoreLabel: (engagement: Engagement) => string
  /** Whether players are ranked by their scores. Default: true. */
  isRanked?: (engagement: Engagement) => boolean
  /** What the contest asks about one game. Empty if it has nothing to do with that game. */
  legsOn?: (engagement: Engagement, contest_id: string) => object[]
  /** The prize money in cents. Needed if the contest's account also holds money that isn't part of the prize. */
  pot?: (world: World, engagement: Engagement) => number
  /** Fields to add to the contest's record, or to replace in it. */
  record?: (world: World, engagement: Engagement) => object
  /** Whether the game was called off after part of the pot had already been won. */
  isCutShort?: (engagement: Engagement) => boolean
  /** The part of `my_entry` that only this kind has. */
  entryDetail?: (world: World, engagement: Engagement, entry: Entry) => object | undefined

  /** Players don't join this kind of contest. `findOrCreateEntry` creates their entry with the first stake. */
  needsNoJoining?: boolean
  /** Payouts include the winner's own stakes, so a player who gets back less than that hasn't won. */
  payoutsIncludeStakes?: boolean
  /**
   * Called when a player joins, before the entry is paid for. Can take further
   * money, or throw to refuse the player.
   */
  onJoin?: (world: World, engagement: Engagement, entry: Entry, options: JoinOptions) => void
  /**
   * Returns the latest time at which a new player could still play the whole contest, or 0 if it has
   * passed. Without this function, the organiser alone decides when entries close.
   */
  latestEntryTime?: (world: World, engagement: Engagement) => number
  /**
   * Called when a player leaves, before the refund. Removes what the player has made, or
   * throws if it's too late to leave.
   */
  onLeave?: (world: World, engagement: Engagement, entry: Entry) => void
  /** Called after entries have closed. */
  onLock?: (world: World, engagement: Engagement) => void
  /** Called after the contest was cancelled and everybody was refunded. */
  onCancel?: (world: World, engagement: Engagement) => void
  /**
   * Returns the players' shares of the pot, or undefined if it's too early to settle. If there are no
   * shares, or all weights are 0, nobody has won and everybody is refunded. Kinds that pay the pot
   * themselves do it here and return undefined.
   */
  grade?: (world: World, engagement: Engagement) => Share[] | undefined

  /** Endpoints that only this kind has, by the back end that offers them. */
  routes?: Partial<Record<BackEnd, (app: Routes, world: World) => void>>

  /** For tests and seed data: returns values for the fields that the caller leaves out. */
  exampleFields: (world: World, given: ContestFields) => ContestFields
  /** For tests and seed data: adds what an organiser adds to a draft before opening it. */
  completeDraft?: (world: World, engagement: Engagement, given: ContestFields) => void
  /** For tests: further ways to move a contest on, by name. */
  moves?: Record<string, (world: World, engagement: Engagement, given: ContestFields) => unknown>
  /** Creates seed data: contests in every state, for the test player to look at. */
  seed?: (world: World, options: SeedOptions) => void
  /**
   * Creates seed data while the clock is set two days back, so that the games of these contests have been
   * played by the time that the service starts.
   */
  seedPlayed?: (world: World, options: SeedOptions) => void
}

export type BackEnd = 'competitions' | 'markets' | 'events'

/** A ranked entry. In some kinds of contests a player can have several. */
export type RankedEntry = { entry_id: string; player_id: string }

export type Standing = RankedEntry & {
  score: number
  /** This player hasn't played at all, and ranks behind everybody who has. */
  hasNotPlayed?: boolean
  detail?: object
}

export type PlacedStanding = Standing & { place: number }

/** `place` is missing as long as nobody has scored. */
export type VisibleStanding = Standing & { place?: number }

/** A part of the pot, in proportion to the weights of all shares. */
export type Share = RankedEntry & { weight: number }

/** The test player, and others to play with. All of them have money. */
export type SeedOptions = {
  player_id: string
  others: string[]
  /** Creates a contest of this kind. */
  createContest: (options: ContestOptions) => Engagement
}

export type ContestOptions = {
  organiser: string
  players?: string[]
  status?: 'draft' | 'open' | 'locked'
  /** Fields of the contest. The kind's `exampleFields` fills in the rest. */
  given?: ContestFields
}
