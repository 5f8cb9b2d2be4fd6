/** What every read of a player's track record begins its key with: each result changes them. */
export const TRACK_RECORDS_KEY = ['social', 'profile'] as const
