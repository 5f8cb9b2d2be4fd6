/** When an order expires, as chosen by the player. */
export type ExpiryConfig = {
  preset: 'game' | '5m' | '1h' | 'gtc' | 'custom'
  /** The number of units. Only used with "custom". */
  customValue: number
  customUnit: 'sec' | 'min' | 'hour' | 'day'
}

/** The opponent of a head-to-head challenge. */
export type ChallengeTarget = { player_id: string; name: string }
