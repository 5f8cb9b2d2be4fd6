import type { Routes } from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'
import type { JoinOptions } from './entries'
import type { Given } from './given'
import type { Engagement, EngagementType, Entry } from './state'

/**
 * How one kind of contest is played. A new kind is a folder beside `competition/` that exports its
 * `Kind`, and one word in `kinds.ts`. `contests.property.test.ts` has a row for each.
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
  /** What the contest asks about one game; nothing when it is not about that game. */
  legsOn?: (engagement: Engagement, contest_id: string) => object[]
  /** What the record shows beyond the common fields, or otherwise than these. */
  record?: (world: World, engagement: Engagement) => object
  /** The part of `my_entry` that only this kind has. */
  entryDetail?: (world: World, engagement: Engagement, entry: Entry) => object | undefined

  /** Played without joining: an entry comes with the first stake, by `enter`. */
  joinless?: boolean
  /** More than the price of the entry is due at joining. `options` is what the player chose. */
  onJoin?: (world: World, engagement: Engagement, entry: Entry, options: JoinOptions) => void
  /** Gives up what the player has made. Refuses by throwing when it is too late for that. */
  onLeave?: (world: World, engagement: Engagement, entry: Entry) => void
  /** Entries have closed. */
  onLock?: (world: World, engagement: Engagement) => void
  /** The contest was called off, and everybody has everything back. */
  onCancel?: (world: World, engagement: Engagement) => void
  /**
   * Settles what can be settled. The frame pays by the shares that come back; nothing means that it
   * is too early.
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

/** What a kind keeps about each of its contests. */
export function playState<State>() {
  const states = new WeakMap<Engagement, State>()
  return {
    set: (engagement: Engagement, state: State) => {
      states.set(engagement, state)
      return state
    },
    of: (engagement: Engagement): State => {
      const state = states.get(engagement)
      if (!state) throw new Error(`${engagement.engagement_key} is of another kind`)
      return state
    },
  }
}
