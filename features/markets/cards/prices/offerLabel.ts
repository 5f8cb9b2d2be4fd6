/*
 * Builds the spoken text from the title, the price and any holding.
 */
import type { BoardCell } from '@quorvex/exchange/games'
import type { HoldingTotals } from '@quorvex/exchange/holdings'
import { holdingLabel } from '../../holding/holdingLabel'

/** Describes a price to screen readers. */
export function offerLabel(
  { title, price }: Pick<BoardCell, 'title' | 'price'>,
  holding: HoldingTotals | undefined,
): string {
  // Rounding is needed because 0.55 * 100 is slightly more than 55 in floating point.
  const offer =
    price > 0 ? `${title} at ${Math.round(price * 100)} cents` : `${title}, set your price`
  return holding ? `${offer}, ${holdingLabel(holding)}` : offer
}
