import { type Purse, purseOf, stateIn, type World } from '@quorvex/service/world'

type Clearing = {
  /** What of the cash came in with deposits that are still clearing. */
  credited: number
  /** What these bring once they have cleared. */
  held: number
}

/** Whoever takes deposits tells what of them is still clearing, in cents. */
export const clearingIn = stateIn(() => ({
  of: (_player_id: string): Clearing => ({ credited: 0, held: 0 }),
}))

/** As the app reads it, in dollars. */
export function balanceOf(world: World, player_id: string) {
  const dollars = (purse: Purse) => world.ledger.balance(purseOf(player_id, purse)) / 100
  const { credited, held } = clearingIn(world).of(player_id)
  return {
    balance: dollars('cash'),
    clearing_balance: credited / 100,
    held_balance: held / 100,
    // The back ends have always sent this one as a text.
    promo_balance: String(dollars('promo')),
    free_market_balance: dollars('practice'),
  }
}
