import { type Purse, purseOf, stateIn, type World } from '@quorvex/service/world'

/** Whoever takes deposits tells how many cents of a player's cash are still clearing. */
export const clearingIn = stateIn(() => ({ of: (_player_id: string): number => 0 }))

/** As the app reads it, in dollars. */
export function balanceOf(world: World, player_id: string) {
  const dollars = (purse: Purse) => world.ledger.balance(purseOf(player_id, purse)) / 100
  return {
    balance: dollars('cash'),
    clearing_balance: clearingIn(world).of(player_id) / 100,
    // The back ends have always sent this one as a text.
    promo_balance: String(dollars('promo')),
    free_market_balance: dollars('practice'),
  }
}
