/** What all rooms stand on: the clock, the ledger, the outbox. */

export { type Account, ownerOf, type Purse, purseOf, SHORT_OF } from './ledger'
export type { Frame, Push, Room } from './outbox'
export { Refusal } from './refusal'
export { shareOf } from './shareOf'
export { split } from './split'
export { createWorld, stateIn, type World } from './world'
