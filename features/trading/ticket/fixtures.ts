import type { SlipSelection } from '@quorvex/exchange/slip'

/** Returns an outcome that tests can select. */
export const makeSelection = (order_context_hash: string): SlipSelection => ({
  order_context_hash,
  price: 0.4,
  title: 'Comets',
  marketDescription: 'Moneyline',
  contestTitle: 'Comets @ Owls',
  side: 'away',
  available: 20,
  liquid: true,
})
