import type { Square } from '@quorvex/api'
import { money, useBuySquares, usePlaceSquaresBids } from '@quorvex/exchange/engagements'
import { MoneyGate } from '@quorvex/exchange/gate'
import { type PlayerIdentity, useWhatPays } from '@quorvex/frame/player'
import { errorMessage } from '@quorvex/frame/queries'
import { UnheardAnswer } from '@quorvex/frame/writes'
import { Button, Divider, HStack, Icon, KeyValueRow, Sheet, Text, VStack } from '@quorvex/ui'
import { useEffectEvent, useLayoutEffect, useState } from 'react'
import { Pressable } from 'react-native'
import { type Board, idOf, ownerOf, titleOf } from '../board'
import {
  type Basket,
  floorOf,
  NO_BIDS,
  remainingFor,
  reserveOf,
  stepped,
  stillToSend,
  toggled,
  toSend,
  totalOf,
} from './basket'

type ReviewSheetProps = {
  board: Board
  basket: Basket
  onChange: (basket: Basket) => void
  identity: (id: string | undefined) => PlayerIdentity
  visible: boolean
  onClose: () => void
}

/** The bids in the basket, to adjust and to send. */
export function ReviewSheet(props: ReviewSheetProps) {
  const { board, basket, visible, onClose } = props
  const { isSealed, marketType } = board
  const squares = [...basket.keys()].flatMap(id => board.byId.get(id) ?? [])
  const total = totalOf(basket)
  const remaining = remainingFor(board)
  const isTooMuch = basket.size > remaining
  const sending = useSendBids(props)
  return (
    <Sheet
      visible={visible}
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
          // Sealed bids hold the player's standing ones already: only the raise is taken.
          amount={isSealed ? reserveOf(basket, board) : total}
          marketType={marketType}
          commitLabel={isSealed ? 'Place sealed bids' : `Bid ${money(total, marketType)}`}
          disabled={isTooMuch || basket.size === 0}
          loading={sending.isPending}
          context={isSealed ? 'these squares' : 'this square'}
          onClose={onClose}
          onCommit={sending.send}
          testID="squares-buy"
        />
        {sending.error && <Text color="negative">{errorMessage(sending.error)}</Text>}
      </VStack>
    </Sheet>
  )
}

/** Sends the basket. What stands then leaves it, whether the answer tells so or only the board. */
function useSendBids({ board, basket, onChange, visible, onClose }: ReviewSheetProps) {
  const { key: engagement_key, marketType, isSealed } = board
  const buy = useBuySquares()
  const placeSealed = usePlaceSquaresBids()
  const paidFrom = useWhatPays(marketType)
  const { isPending, isSuccess, error, reset } = isSealed ? placeSealed : buy
  const [sent, setSent] = useState(NO_BIDS)
  const isAsSent = sent === basket
  const isUnheard = error instanceof UnheardAnswer
  const waiting = isSuccess ? NO_BIDS : isUnheard ? stillToSend(sent, board) : sent
  // What was chosen after the press has not been sent. Only a sealed bid may be raised by another.
  const isNew = (id: string, bid: number) => (isSealed ? sent.get(id) !== bid : !sent.has(id))
  const left = new Map([...basket].filter(([id, bid]) => waiting.has(id) || isNew(id, bid)))

  const stands = isSuccess || left.size < basket.size
  const end = useEffectEvent(() => {
    if (stands) reset()
    if (left.size < basket.size) onChange(left)
    // Without an answer the board shows whether they stand.
    if (visible && (isAsSent || left.size === 0)) onClose()
  })
  // Also what was answered while another tab of the contest was open.
  useLayoutEffect(() => {
    if (stands || isUnheard) end()
  }, [stands, isUnheard])

  const send = () => {
    setSent(basket)
    const bids = toSend(basket)
    const purchase = { engagement_key, paidFrom }
    if (isSealed) placeSealed.mutate({ ...purchase, bids, reserve: reserveOf(basket, board) })
    else buy.mutate({ ...purchase, player_squares: bids })
  }
  return { isPending, error: isAsSent ? error : null, send }
}

function BidRow({ square, ...props }: ReviewSheetProps & { square: Square }) {
  const { board, basket, onChange, onClose } = props
  const id = idOf(square)
  const title = titleOf(board, square)
  const floor = floorOf(board, square)
  const amount = basket.get(id) ?? floor
  const step = (steps: 1 | -1) => onChange(stepped(basket, board, square, steps))
  const remove = () => {
    const next = toggled(basket, board, square)
    onChange(next)
    if (next.size === 0) onClose()
  }
  return (
    <VStack gap="xs">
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
        <Text variant="num" align="center" style={{ minWidth: 64 }}>
          {money(amount, board.marketType)}
        </Text>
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
        <Button title="Remove" size="sm" variant="link" onPress={remove} />
      </HStack>
    </VStack>
  )
}

function captionOf({ board, identity }: ReviewSheetProps, square: Square, floor: number): string {
  const owner = ownerOf(square)
  const from = money(floor, board.marketType)
  if (!board.isSealed && owner !== undefined) {
    const price = money(Number(square.purchase_price ?? 0), board.marketType)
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
