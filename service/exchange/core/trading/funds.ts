import { type Purse, purseOf, Refusal, type World } from '@quorvex/service/world'

const SHORT_OF: Record<Purse, string> = {
  cash: 'You don’t have enough cash for that.',
  promo: 'You don’t have enough promo bucks for that.',
  practice: 'You don’t have enough Zelto Coins for that.',
}

export function checkFunds(world: World, player_id: string, purse: Purse, cents: number) {
  const there = world.ledger.balance(purseOf(player_id, purse))
  if (there < cents) throw new Refusal(422, SHORT_OF[purse])
}
