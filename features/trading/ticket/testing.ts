import type { SlipSelection } from '@quorvex/exchange/slip'

/** An outcome to pick in tests. */
export const outcome = (order_context_hash: string): SlipSelection => ({
  order_context_hash,
  price: 0.4,
  title: 'Comets',
  marketDescription: 'Moneyline',
  contestTitle: 'Comets @ Owls',
  side: 'away',
  available: 20,
  liquid: true,
})
