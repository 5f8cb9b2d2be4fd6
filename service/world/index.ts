/**
 * What all modules of the service share: the clock, the ledger, the outbox for
 * pushes, and seeded random numbers.
 */

export { hashToFraction } from './hashToFraction'
export { type Account, INSUFFICIENT_FUNDS, ownerOf, type Purse, purseOf } from './ledger'
export type { Frame, FrameFor, Push, Room } from './outbox'
export { pick, type Random, seededInteger, seededRandom } from './random'
export { Refusal } from './refusal'
export { splitCents } from './splitCents'
export { createWorld, defineState, type World } from './world'
