/*
 * Shows the sheet in which the player enters a bid for one item. It holds no state: the text, the
 * pending flag, the error and the visibility are props, so they outlast a closed sheet. The amount
 * isn't parsed or checked here, as the button only calls back to the owner.
 */
import type { CalcuttaItem } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { Button, Field, Fieldset, Sheet, Text, VStack } from '@quorvex/ui'
import { Failure } from '../../Failure'
import type { BidTerms } from './bids'

type BidSheetProps = {
  item: CalcuttaItem
  terms: BidTerms
  escrow: number
  text: string
  onText: (text: string) => void
  isSending: boolean
  error: Error | null
  visible: boolean
  /**
   * False while a bid can be placed, and also while one is being sent, even if bidding ends in the
   * meantime.
   */
  closedReason: string | false
  onBid: () => void
  onClose: () => void
}

export function BidSheet(props: BidSheetProps) {
  const {
    item,
    terms,
    escrow,
    text,
    onText,
    isSending,
    error,
    visible,
    closedReason,
    onBid,
    onClose,
  } = props
  // These are the terms of the whole auction. With a minimum of $1 and a highest bid of $30, the
  // hint still names $1, while the suggested amount arrives in `text`.
  const { minBid, increment } = terms
  return (
    <Sheet
      visible={visible}
      closedReason={closedReason}
      onClose={onClose}
      title={item.item_name ? `Bid on ${item.item_name}` : 'Place a bid'}
      size="compact"
      footer={
        <Button
          title="Place bid"
          size="lg"
          fullWidth
          loading={isSending}
          onPress={onBid}
          testID="confirm-bid"
        />
      }
    >
      <VStack gap="md">
        <Fieldset isSending={isSending}>
          <Field
            label="Bid amount"
            variant="number"
            value={text}
            onChangeText={onText}
            selectTextOnFocus
            hint={`Minimum ${money(minBid)} · increments of ${money(increment)}`}
            testID="bid-amount"
          />
        </Fieldset>
        <Text variant="caption" color="textSecondary">
          {`Winning bids are paid from your escrow balance (${money(escrow)}) and go into the prize pot.`}
        </Text>
        <Failure error={error} />
      </VStack>
    </Sheet>
  )
}
