import { type Purse, purseOf, type World } from '@quorvex/service/world'

/** As the app reads it, in dollars. */
export function balanceOf(world: World, player_id: string) {
  const dollars = (purse: Purse) => world.ledger.balance(purseOf(player_id, purse)) / 100
  return {
    balance: dollars('cash'),
    // The back ends have always sent this one as a text.
    promo_balance: String(dollars('promo')),
    free_market_balance: dollars('practice'),
  }
}
