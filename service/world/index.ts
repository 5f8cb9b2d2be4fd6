/**
 * What all modules of the service share: the clock, the ledger, the outbox for
 * pushes, and seeded random numbers.
 */

export { type Account, ownerOf, type Purse, purseOf, SHORT_OF } from './ledger'
export type { Frame, FrameFor, Push, Room } from './outbox'
export { pick, type Random, randomFrom, wholeFrom } from './random'
export { Refusal } from './refusal'
export { shareOf } from './shareOf'
export { split } from './split'
export { createWorld, stateIn, type World } from './world'
