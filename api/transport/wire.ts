// Types that the records of all services share.

/** Ids arrive as numbers or as strings. Compare them as strings. */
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

/** The device's coordinates, in decimal degrees. */
export type DevicePosition = { latitude: number; longitude: number }

/** An object whose fields only the caller and the service know. */
export type JsonObject = Record<string, unknown>
