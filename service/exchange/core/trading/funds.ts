/*
 * Refuses with 422 if the purse holds less than the amount; an exactly equal balance passes.
 */
import {
  INSUFFICIENT_FUNDS,
  type Purse,
  purseOf,
  Refusal,
  type World,
} from '@quorvex/service/world'

export function checkFunds(world: World, player_id: string, purse: Purse, cents: number) {
  const balance = world.ledger.balance(purseOf(player_id, purse))
  if (balance < cents) throw new Refusal(422, INSUFFICIENT_FUNDS[purse])
}
