/** What the records of every service share. */

/** Ids arrive as numbers or as text: compare them as text. */
export type Id = string | number

/** Real money, or practice coins. */
export type MarketType = 'FOR_MONEY' | 'FREE'

/** A game between two teams, one match of a tournament, or the tournament itself. */
export type ContestType = 'team' | 'match' | 'tournament'

/**
 * The key of one tradable outcome: contest type, contest id, market id, side, side type, side id and
 * line, joined by ":" (the line is "0" when there is none). A parlay's is "parlay:" and its id.
 */
export type OrderContextHash = string

/** Where the device is, in decimal degrees. */
export type DevicePosition = { latitude: number; longitude: number }

/** A record that the caller builds and the service alone reads. */
export type Details = Record<string, unknown>
