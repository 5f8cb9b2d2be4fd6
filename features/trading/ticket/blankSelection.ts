import type { SlipSelection } from '@quorvex/exchange/slip'

/** A placeholder for a ticket that is rendered before the player has tapped a price. */
export const BLANK_SELECTION: SlipSelection = {
  order_context_hash: 'team:0:0:home:team:0:0',
  price: 0.5,
  title: 'Home',
  marketDescription: 'Moneyline',
  contestTitle: 'Away @ Home',
  side: 'home',
  available: 1,
  liquid: true,
}
