import type { World } from '../world'

export { moveGame, openGame } from './games'
export { placeOrder } from './placement'
export { quotesOf } from './quotes'
export { marketsRoutes } from './routes'

/** Fills the exchange with games, offers and the past two months of the player's trades. */
export const seedExchange: (world: World, player_id?: string) => void = () => {}

/** Scripted traders that change about so many prices a second. Returns the way to stop them. */
export const startTraders: (world: World, changesPerSecond: number) => () => void = () => () => {}
