/*
 * Builds the lists of order types that a player can choose from when buying or selling. A market
 * order needs someone on the other side, so without one it stays in the list but is disabled, and
 * its detail text gives the reason.
 */
import type { OrderTypeOption } from './OrderTypeButton'

export function buyTypeOptions(isLiquid: boolean): OrderTypeOption[] {
  return [
    {
      value: 'market',
      label: 'Market order',
      detail: isLiquid ? 'Take the best price on the board now' : 'Nothing resting here to take',
      isDisabled: !isLiquid,
    },
    {
      value: 'limit',
      label: 'Limit order',
      detail: 'Name your price and wait for it',
      isDisabled: false,
    },
    {
      value: 'h2h',
      label: 'Head-to-head',
      detail: 'Offer it to one player instead of the book',
      isDisabled: false,
    },
  ]
}

/**
 * The narrower type argument keeps `h2h` out: a sale offers only market and limit.
 */
export function saleTypeOptions(hasBid: boolean): OrderTypeOption<'market' | 'limit'>[] {
  return [
    {
      value: 'market',
      label: 'Market order',
      detail: hasBid ? 'Sell to the best bid now' : 'No one is bidding yet',
      isDisabled: !hasBid,
    },
    {
      value: 'limit',
      label: 'Limit order',
      detail: 'Name your ask and wait for a buyer',
      isDisabled: false,
    },
  ]
}
