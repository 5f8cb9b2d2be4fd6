/*
 * Lists the bids in the basket, lets the player change each amount, and sends them together once
 * MoneyGate commits with an approval. The basket belongs to the parent, so an edit goes out
 * through onChange and comes back as a new prop. Problems with the bids disable the payment, while
 * a failed request is reported below it. The wording and the amount to pay depend on whether the
 * auction is sealed.
 */
import type { Square } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { MoneyGate, type PaymentApproval } from '@quorvex/exchange/gate'
import type { PlayerIdentity } from '@quorvex/frame/player'
import { UnknownResultError } from '@quorvex/frame/writes'
import { Announced } from '@quorvex/platform/Announced'
import {
  Button,
  Divider,
  Fieldset,
  HStack,
  Icon,
  KeyValueRow,
  Sheet,
  Text,
  VStack,
} from '@quorvex/ui'
import { type Dispatch, type SetStateAction, useState } from 'react'
import { Pressable } from 'react-native'
import { Failure } from '../../../Failure'
import { type Board, idOf, ownerOf, titleOf } from '../board'
import {
  additionalReserve,
  type Basket,
  bidProblem,
  changeBid,
  minBidFor,
  NO_BIDS,
  remainingSquares,
  toggleSquare,
  totalOf,
} from './basket'
import type { Bidding } from './useBidding'

/**
 * onChange accepts an updater as well as a basket, since a reply can arrive after the basket has
 * changed. closedReason is false when there is no closing to announce.
 */
type ReviewSheetProps = {
  board: Board
  basket: Basket
  onChange: Dispatch<SetStateAction<Basket>>
  bidding: Bidding
  identity: (id: string | undefined) => PlayerIdentity
  visible: boolean
  closedReason: string | false
  onClose: () => void
}

/** Lets the player adjust and send the bids in the basket. */
export function ReviewSheet(props: ReviewSheetProps) {
  const { board, basket, onChange, bidding, visible, closedReason, onClose } = props
  const { isSealed, marketType } = board
  // An id that isn't on the board yields an empty array, which flatMap drops, so it gets no row.
  const squares = [...basket.keys()].flatMap(id => board.byId.get(id) ?? [])
  // The full sum of the bids. Raising a sealed bid from 5 to 8 gives a total of 8 but a cost of 3.
  const total = totalOf(basket)
  // The amounts of the player's earlier sealed bids are already held, so a
  // higher bid costs only the difference.
  const cost = isSealed ? additionalReserve(basket, board) : total
  const remaining = remainingSquares(board)
  // Taking exactly the remaining number is allowed: with 3 remaining, a basket of 3 passes and one
  // of 4 disables the payment.
  const isTooMuch = basket.size > remaining
  const hasProblem = squares.some(square => bidProblem(basket, board, square))
  // The basket of the latest press. It is compared by identity where the failure is shown, so the
  // message disappears once the parent passes another map.
  const [sent, setSent] = useState(NO_BIDS)
  // Works with the basket and cost of the render in which the player committed. amount comes after
  // the spread, so it wins over one in the approval. If squares 12 and 30 were sent and 45 was
  // added meanwhile, success removes the first two and keeps 45.
  const send = (approval: PaymentApproval) => {
    setSent(basket)
    bidding.send(
      basket,
      board,
      { ...approval, amount: cost },
      {
        // Squares that were chosen after the press stay in the basket.
        onSuccessAnywhere: () =>
          onChange(now => new Map([...now].filter(([id]) => !basket.has(id)))),
        onSuccess: onClose,
        onError: failure => {
          // Without a response the bids may still have been accepted. The sheet closes, and
          // SquaresBoard removes the accepted ones by comparing the basket with the board. After
          // other failures the sheet stays open with the message.
          if (failure instanceof UnknownResultError) onClose()
        },
      },
    )
  }
  return (
    <Sheet
      visible={visible}
      closedReason={closedReason}
      onClose={onClose}
      title={isSealed ? 'Your sealed bids' : 'Your bids'}
      size="tall"
    >
      <VStack gap="lg">
        <Text color="textSecondary">
          {isSealed
            ? 'Your bid is held now and returned in full on anything you do not win. Nobody sees these amounts until the auction closes.'
            : 'The high bidder holds each square. Taking one that somebody else holds refunds them straight away.'}
        </Text>
        {squares.map(square => (
          <BidRow key={idOf(square)} square={square} {...props} />
        ))}
        <Divider />
        <KeyValueRow
          label={isSealed ? 'If you win them all' : 'Total'}
          value={money(total, marketType)}
        />
        {isTooMuch ? (
          <Text color="negative">
            {`You can only take ${remaining} more — nobody may hold half the board.`}
          </Text>
        ) : (
          !isSealed && (
            <Text variant="caption" color="textSecondary">
              All or nothing: if any of these are taken first, the whole basket is refused.
            </Text>
          )
        )}
        <MoneyGate
          amount={cost}
          marketType={marketType}
          commitLabel={isSealed ? 'Place sealed bids' : `Bid ${money(total, marketType)}`}
          disabled={isTooMuch || hasProblem || basket.size === 0}
          loading={bidding.isPending}
          context={isSealed ? 'these squares' : 'this square'}
          onClose={onClose}
          onCommit={send}
          testID="squares-buy"
        />
        {sent === basket && <Failure error={bidding.error} />}
      </VStack>
    </Sheet>
  )
}

function BidRow({ square, ...props }: ReviewSheetProps & { square: Square }) {
  const { board, basket, onChange } = props
  const id = idOf(square)
  const title = titleOf(board, square)
  const floor = minBidFor(board, square)
  const amount = basket.get(id) ?? floor
  const problem = bidProblem(basket, board, square)
  // Both buttons start from the basket of this render. The minus button is disabled at the floor,
  // so a bid can't be stepped down from there; the plus button has no such limit.
  const step = (steps: 1 | -1) => onChange(changeBid(basket, board, square, steps))
  return (
    <Fieldset gap="xs" isSending={board.underWay.has(id)}>
      <HStack gap="sm">
        <Text variant="bodyMedium" style={{ flex: 1 }} numberOfLines={2}>
          {title}
        </Text>
        <StepButton
          icon="minus"
          label={`Bid less for ${title}`}
          disabled={amount <= floor}
          onPress={() => step(-1)}
          testID={`square-bid-down-${id}`}
        />
        <Announced isInitiallySilent style={{ minWidth: 64 }}>
          <Text variant="num" align="center">
            {money(amount, board.marketType)}
          </Text>
        </Announced>
        <StepButton
          icon="plus"
          label={`Bid more for ${title}`}
          onPress={() => step(1)}
          testID={`square-bid-up-${id}`}
        />
      </HStack>
      <HStack gap="sm" justify="space-between">
        <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
          {captionOf(props, square, floor)}
        </Text>
        <Button
          title="Remove"
          size="sm"
          variant="link"
          onPress={() => onChange(toggleSquare(basket, board, square))}
        />
      </HStack>
      {problem && (
        <Announced>
          <Text variant="caption" color="negative">
            {problem}
          </Text>
        </Announced>
      )}
    </Fieldset>
  )
}

/**
 * Names the holder and their price only in an open auction. In a sealed one, or for a square
 * without an owner, it gives the lowest possible bid, and says that only raises are allowed if the
 * player has already bid.
 */
function captionOf({ board, identity }: ReviewSheetProps, square: Square, floor: number): string {
  const owner = ownerOf(square)
  const from = money(floor, board.marketType)
  if (!board.isSealed && owner !== undefined) {
    const price = money(square.purchase_price ?? 0, board.marketType)
    return `${identity(owner).short} holds it at ${price}`
  }
  return board.bids.has(idOf(square)) ? `Your bid — raises only, from ${from}` : `From ${from}`
}

type StepButtonProps = {
  icon: 'minus' | 'plus'
  label: string
  disabled?: boolean
  onPress: () => void
  testID: string
}

function StepButton({ icon, label, disabled = false, onPress, testID }: StepButtonProps) {
  // The icon of 20 with a padding of 12 on each side gives a touch target of 44, and the margin of
  // -4 cuts the room it takes in the row to 36.
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
      style={{ padding: 12, margin: -4, opacity: disabled ? 0.35 : 1 }}
    >
      <Icon name={icon} size={20} />
    </Pressable>
  )
}
