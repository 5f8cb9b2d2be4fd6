/*
 * Edits one sealed bid in a sheet. A raise is only put into the basket through onAdd and still has
 * to be sent from the review sheet, whereas a withdrawal is requested straight away. The typed
 * text and its error live in the inner form, which starts afresh for each opening and each square.
 */
import type { Square } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { parseAmount, roundToCents } from '@quorvex/exchange/money'
import { UnknownResultError } from '@quorvex/frame/writes'
import { Button, Chip, Field, Fieldset, HStack, Sheet, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { type Board, formatShortMoney, idOf, titleOf } from '../board'
import { minBidFor } from './basket'
import type { Bidding } from './useBidding'

type SealedBidSheetProps = {
  board: Board
  square: Square
  bidding: Bidding
  onAdd: (amount: number) => void
  visible: boolean
  closedReason: string | false
  onClose: () => void
}

/** Raises or withdraws the player's sealed bid on one square. */
export function SealedBidSheet(props: SealedBidSheetProps) {
  const { board, square, visible, closedReason, onClose } = props
  // The key combines the id and visible, so opening, closing or switching squares mounts a new
  // form. Without it, useState would keep the text typed for the previous square.
  return (
    <Sheet {...{ visible, closedReason, onClose }} title={`Bid on ${titleOf(board, square)}`}>
      <BidForm key={`${idOf(square)} ${visible}`} {...props} />
    </Sheet>
  )
}

function BidForm({ board, square, bidding, onAdd, onClose }: SealedBidSheetProps) {
  const { withdraw } = bidding
  const { marketType, underWay } = board
  const isSending = underWay.has(idOf(square))
  const bid = board.bids.get(idOf(square))
  const floor = minBidFor(board, square)
  // The initial value is read only at mounting, so a refetch of the board doesn't overwrite what
  // the player is typing.
  const [text, setText] = useState(bid ? String(bid.amount) : '')
  const [error, setError] = useState<string>()
  const type = (value: string) => {
    setText(value)
    setError(undefined)
  }
  const add = () => {
    const amount = parseAmount(text)
    // Written as a negation so that NaN is refused too, since amount < floor is false for NaN.
    // With a floor of 5, 4.99 is refused and 5 is accepted.
    if (!(amount >= floor)) {
      return setError(`That has to be at least ${money(floor, marketType)}.`)
    }
    onAdd(amount)
    onClose()
  }
  return (
    <VStack gap="lg">
      <Text color="textSecondary">
        {bid
          ? `Your bid is ${money(bid.amount, marketType)}. You can raise it, but a sealed bid cannot be lowered.`
          : `Sealed, and held until the auction closes — returned in full if you do not win it. Bids start at ${money(floor, marketType)}.`}
      </Text>
      <Fieldset gap="lg" isSending={isSending}>
        <Field
          label="Your bid"
          variant="number"
          value={text}
          onChangeText={type}
          error={error}
          testID="square-bid-amount"
        />
        <HStack gap="sm">
          {quickBids(floor).map(amount => (
            <Chip
              key={amount}
              label={formatShortMoney(amount, marketType)}
              onPress={() => type(String(amount))}
            />
          ))}
        </HStack>
      </Fieldset>
      <HStack gap="sm">
        {bid && (
          <Button
            title="Withdraw"
            variant="destructive"
            loading={withdraw.isPending}
            onPress={() =>
              withdraw.mutate(
                {
                  engagement_key: board.key,
                  squares_bid_v2_id: bid.id,
                  square_v2_id: idOf(square),
                },
                {
                  onSuccess: onClose,
                  onError: failure => {
                    // The withdrawal may have gone through, so the form with the old bid closes.
                    // Other failures leave it open.
                    if (failure instanceof UnknownResultError) onClose()
                  },
                },
              )
            }
          />
        )}
        <Button title="Add to bids" style={{ flex: 1 }} disabled={isSending} onPress={add} />
      </HStack>
    </VStack>
  )
}

/** Returns the suggested amounts, the lowest first and without duplicates. */
function quickBids(floor: number): number[] {
  // A floor of 0 gives 0, 1 and 0, hence two chips; the amounts also serve as React keys and so
  // must differ. A floor of 0.5 gives 0.5, 1.5 and 1, which is why they are sorted.
  const amounts = [floor, roundToCents(floor + 1), roundToCents(floor * 2)]
  return [...new Set(amounts)].sort((one, other) => one - other)
}
