/** Every write that moves money. A kind that is missing where they are all listed doesn't compile. */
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

/** A kind of write that moves money: sent twice, it is paid twice. */
export type MoneyWrite<Trail, Answer> = {
  name: MoneyWriteName
  /** As the player calls it: "order". */
  noun: string
  /** What it is about. While one about the same is open, the next is sent only after a question. */
  about: (trail: Trail) => unknown
  /**
   * Reads the records anew for all that such a write may have left. An error that isn't the reading's says
   * why it can't be done any more.
   */
  traces: (
    trail: Trail,
    sent: Pick<OpenWrite, 'id' | 'known' | 'leftAtThere'>,
  ) => Promise<Trace<Answer>[]>
  /** The traces that an answer names: no other write may take them for its own. */
  tracesIn?: (answer: Answer) => string[]
  /** It carries its id as a key, and the service does it once for each: sent again, it is answered the same. */
  hasKey?: true
  /** Two quick taps are meant as two. */
  repeats?: true
  /** The service answers it with nothing: that counts as done. */
  tellsNothing?: true
  /** The service has it, and waits for the player to do something elsewhere. */
  isUndecided?: (answer: Answer) => boolean
  /** Told to a player who doesn't wait for it any more. */
  done: string
  /** The same with what the answer says of it: several may be under way. */
  tell?: (answer: Answer) => Promise<string>
  /** Ends what the player had in mind with it. */
  onDone?: (trail: Trail) => void
  /** Says that somebody tells how it ends: no push does so too, until the function that comes back is called. */
  narrate?: (trail: Trail) => () => void
  /** Told once it is certain that nothing was done. */
  nothing: string
  /** Told while nobody knows; says where to look. */
  unclear: string
}

/** A record that a write like this one has left. */
export type Trace<Answer> = {
  /** No two writes leave traces of the same name. Absent where there is but one to leave. */
  name?: string
  /** When the service wrote it, where it tells: by its own clock. */
  at?: number
  /** What the service would have answered. */
  answer: Answer
}

/** A write that has left, and whose end nobody knows yet. */
export type OpenWrite<Trail = unknown> = {
  id: string
  playerId: string | undefined
  kind: MoneyWriteName
  /** What it looks like in the records: plain data, since the device keeps it. */
  trail: Trail
  /** What the player means once. */
  about: string
  /** By the device's clock, which tells how long ago it was … */
  leftAt: number
  /** … and by the service's, as its records tell the time. */
  leftAtThere: number
  /** The traces that stood there before it. Absent when nobody can tell. */
  known?: string[]
  /** Its answer may still come. */
  isSending?: boolean
  /** The service answered, without a yes or a no: nothing is under way any more since. */
  failedAt?: number
  /** The player has sent another, knowing that both may count: they aren't asked about it again. */
  isAccepted?: boolean
  /** The player has heard how it stands. */
  isTold?: boolean
  /** The service has it: it waits for the player to do something elsewhere. */
  isUndecided?: boolean
  /** It went through: not open any more. */
  doneAt?: number
  /** What it has left. Absent when nobody can tell. */
  left?: string[]
  /** Its player didn't know for a while: see `rememberDone`. */
  isRemembered?: boolean
}
