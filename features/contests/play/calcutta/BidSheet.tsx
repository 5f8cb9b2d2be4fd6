import type { CalcuttaItem } from '@quorvex/api'
import { money, usePlaceCalcuttaBid } from '@quorvex/exchange/engagements'
import { leadingAmount } from '@quorvex/exchange/money'
import { errorMessage } from '@quorvex/frame/queries'
import { UnheardAnswer } from '@quorvex/frame/writes'
import { Button, Field, Sheet, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { type BidTerms, nextBid } from './bids'

type BidSheetProps = {
  item: CalcuttaItem
  terms: BidTerms
  escrow: number
  visible: boolean
  onClose: () => void
}

/**
 * Opens with the lowest amount that would lead. The service says whether a bid counts. Give every
 * opening a key of its own: neither the amount nor a refusal belongs to the next one.
 */
export function BidSheet(props: BidSheetProps) {
  const { item, terms, escrow, visible, onClose } = props
  const { minBid, increment } = terms
  const [text, setText] = useState(() => String(nextBid(item, terms)))
  const placeBid = usePlaceCalcuttaBid()
  const bid = () =>
    placeBid.mutate(
      {
        item_id: String(item.calcutta_auction_item_id),
        amount: leadingAmount(text),
      },
      {
        onSuccess: onClose,
        onError: failure => {
          // It may lead already: the player sees that first, not the way to bid again.
          if (failure instanceof UnheardAnswer) onClose()
        },
      },
    )
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title={item.item_name ? `Bid on ${item.item_name}` : 'Place a bid'}
      size="compact"
      footer={
        <Button
          title="Place bid"
          size="lg"
          fullWidth
          loading={placeBid.isPending}
          onPress={bid}
          testID="confirm-bid"
        />
      }
    >
      <VStack gap="md">
        <Field
          label="Bid amount"
          variant="number"
          value={text}
          onChangeText={setText}
          selectTextOnFocus
          hint={`Minimum ${money(minBid)} · increments of ${money(increment)}`}
          testID="bid-amount"
        />
        <Text variant="caption" color="textSecondary">
          {`Winning bids are paid from your escrow balance (${money(escrow)}) and go into the prize pot.`}
        </Text>
        {placeBid.error && <Text color="negative">{errorMessage(placeBid.error)}</Text>}
      </VStack>
    </Sheet>
  )
}
