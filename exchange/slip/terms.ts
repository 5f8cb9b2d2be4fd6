/** How long an order stays on the book, as the player chose it. */
export type ExpiryConfig = {
  preset: 'game' | '5m' | '1h' | 'gtc' | 'custom'
  /** The count of units for "custom". */
  customValue: number
  customUnit: 'sec' | 'min' | 'hour' | 'day'
}

/** The one opponent whom an order is offered to. */
export type ChallengeTarget = { player_id: string; name: string }
