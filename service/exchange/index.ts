import type { FastifyInstance } from 'fastify'
import type { Input } from '../input'
import { Refusal } from '../refusal'
import type { World } from '../world'

export type NewGame = {
  /** The first league when absent. */
  league_id?: string
  /** Names; teams of the league when absent. */
  away?: string
  home?: string
  starts_in_minutes?: number
}

export type OpenedGame = {
  contest_id: string
  contest_type: 'team'
  title: string
  outcomes: {
    order_context_hash: string
    market: string
    side: string
    line: number
    title: string
  }[]
}

export type GameMove = {
  status?: 'live' | 'final' | 'postponed'
  away_score?: number
  home_score?: number
  /** Pays the game out as it stands. */
  settle?: boolean
}

export type PriceQuote = { order_context_hash: string; best_price?: number; best_bid?: number }

const notYet = (): never => {
  throw new Refusal(422, 'The exchange is not open yet.')
}

/** Opens a game with its league's markets and no offers. */
export const openGame: (world: World, game: NewGame) => OpenedGame = notYet

export const moveGame: (world: World, contest_id: string, move: GameMove) => void = notYet

/** `order` is the body that the app sends; where the player is has been checked before. */
export const placeOrder: (
  world: World,
  player_id: string,
  order: Input,
) => Record<string, unknown> = notYet

/** Unknown outcomes are left out. */
export const quotesOf: (world: World, order_context_hashes: string[]) => PriceQuote[] = () => []

/** Fills the exchange with games, offers and the past two months of the player's trades. */
export const seedExchange: (world: World, player_id?: string) => void = () => {}

/** Scripted traders that change about so many prices a second. Returns the way to stop them. */
export const startTraders: (world: World, changesPerSecond: number) => () => void = () => () => {}

/** To be registered under "/markets". */
export const marketsRoutes: (world: World) => (app: FastifyInstance) => Promise<void> =
  () => async () => {}
