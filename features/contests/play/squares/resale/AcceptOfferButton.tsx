/*
 * Renders the button that takes up an offer: a plain press for a sale, a payment step for a
 * purchase. A sale goes straight to `resale.sell`, while a purchase first collects an approval,
 * which `resale.buy` sends along with the offer's amount.
 */
import { money } from '@quorvex/exchange/engagements'
import { PayButton } from '@quorvex/exchange/gate'
import { Button } from '@quorvex/ui'
import type { Board } from '../board'
import type { ShownOffer } from './shownOffer'
import type { Resale } from './useResale'

type AcceptOfferButtonProps = {
  offer: ShownOffer
  action: 'buy' | 'sell'
  board: Board
  resale: Resale
  loading: boolean
  testID: string
  onDone?: () => void
}

/** Accepts another player's offer with one press. Only buying needs a payment. */
export function AcceptOfferButton({
  offer,
  action,
  board,
  resale,
  onDone,
  ...props
}: AcceptOfferButtonProps) {
  const { marketType } = board
  // An offer that is gone can keep its place on the page, so its button is disabled instead of
  // removed.
  const button = { ...props, size: 'sm', disabled: offer.isGone } as const
  const after = { onSuccess: onDone }
  if (action === 'sell') {
    return <Button {...button} title="Sell" onPress={() => resale.sell(offer, after)} />
  }
  return (
    <PayButton
      {...button}
      title="Buy"
      sheetTitle="Buy this square"
      spend={{ amount: offer.amount, marketType, usesDefaultBalance: true }}
      commitLabel={`Buy for ${money(offer.amount, marketType)}`}
      onPay={approval => resale.buy(offer, approval, after)}
      onLeave={onDone}
    />
  )
}
