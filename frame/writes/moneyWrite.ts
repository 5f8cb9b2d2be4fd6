/** Every write that moves money. A kind that is missing where they are all tested doesn't compile. */
export type MoneyWriteName =
  | 'buy'
  | 'sale'
  | 'acceptance'
  | 'parlay'
  | 'parlay stake'
  | 'contest entry'
  | 'pick'
  | 'contest parlay'
  | 'flash stake'
  | 'squares'
  | 'sealed bids'
  | 'square offer'
  | 'square trade'
  | 'bracket'
  | 'bracket withdrawal'
  | 'calcutta bid'
  | 'transfer'

/** A kind of write that moves money, and what the player's records show of it. */
export type MoneyWrite<Trail, Answer> = {
  name: MoneyWriteName
  /** As the player calls it: "order". */
  noun: string
  /** Where the player sees how it ended: "in your portfolio". */
  shownIn: string
  /** Reads the records anew for all that are like it. */
  find: (trail: Trail) => Promise<Trace<Answer>[]>
}

/** A record that a write has left. */
export type Trace<Answer> = {
  /** No two writes leave records of the same name. */
  name: string
  /** When the service wrote it, where it tells. */
  at?: string
  /** What the service would have answered. */
  answer: Answer
}
