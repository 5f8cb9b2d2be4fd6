import type { OddsFormat } from '@quorvex/frame/player'

/** How long an order stays on the book, as the player chose it. */
export type ExpiryConfig = {
  preset: 'game' | '5m' | '1h' | 'gtc' | 'custom'
  /** The count of units for "custom". */
  customValue: number
  customUnit: 'sec' | 'min' | 'hour' | 'day'
}

/** The one opponent whom an order is offered to. */
export type ChallengeTarget = { player_id: string; name: string }

/** What the player sets up in a ticket. Numbers are text, as they are typed. */
export type Terms = {
  type: 'market' | 'limit'
  price: string
  /** How the price is written. */
  format: OddsFormat
  line: string
  amount: string
  /** What "Max" entered: while that stands, all is sold. */
  maxText: string
  expiry: ExpiryConfig
  /** Chosen for this ticket alone. */
  opponent: ChallengeTarget | undefined
}
