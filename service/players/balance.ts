import { type Purse, purseOf, type World } from '@quorvex/service/world'

/** Returns the player's balances in dollars, for the app. */
export function balanceOf(world: World, player_id: string) {
  const dollars = (purse: Purse) => world.ledger.balance(purseOf(player_id, purse)) / 100
  return {
    balance: dollars('cash'),
    // The app expects this one as a string.
    promo_balance: String(dollars('promo')),
    free_market_balance: dollars('practice'),
  }
}
