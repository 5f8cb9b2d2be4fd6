import type { Square } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import {
  Badge,
  Button,
  Card,
  Divider,
  HStack,
  PressCover,
  spacing,
  Text,
  VStack,
} from '@quorvex/ui'
import { Fragment } from 'react'
import { Pressable } from 'react-native'
import { type Basket, isBlocked, minBidFor } from '../bidding/basket'
import { type Board, idOf } from '../board'
import { CLOSED_TEXT, markGone, type ShownOffer } from '../resale/shownOffer'
import type { Resale } from '../resale/useResale'
import { useStableOffers } from '../resale/useStableOffers'
import { markRowGone, type OwnRow } from './ownRows'

type OwnSquaresProps = {
  board: Board
  rows: OwnRow[]
  basket: Basket
  resale: Resale
  onTap: (square: Square) => void
  /** Opens the sheet that sells a square. */
  onSell: (square: Square) => void
}

const BADGES = {
  held: { label: 'Yours', tone: 'positive' },
  bid: { label: 'Bid in', tone: 'neutral' },
  outbid: { label: 'Outbid', tone: 'warning' },
  gone: { label: 'Gone', tone: 'neutral' },
} as const

/** The squares that the player owns, has bid on, or was outbid on. */
export function OwnSquares({ board, rows, ...actions }: OwnSquaresProps) {
  // A price that was cancelled keeps its line, so that the rows below don't move.
  const asks = useStableOffers<ShownOffer>(
    rows.flatMap(({ ask }) => ask ?? []),
    offerIdOf,
    markGone,
  )
  const stableRows = useStableOffers(rows, ({ square }) => idOf(square), markRowGone).map(row => ({
    ...row,
    ask: asks.filter(({ square_v2_id }) => String(square_v2_id) === idOf(row.square)).at(-1),
  }))
  const lines = stableRows.map(linesOf)
  return (
    <Card gap="md">
      {stableRows.map((row, index) => (
        <Fragment key={idOf(row.square)}>
          {index > 0 && <Divider />}
          {/* A new line moves the buttons below it, and a press on "Sell" sells the square at once. */}
          <PressCover content={lines.slice(0, index + 1).join()}>
            <Row row={row} board={board} {...actions} />
          </PressCover>
        </Fragment>
      ))}
      <Text variant="caption" color="textSecondary">
        {captionOf(board)}
      </Text>
    </Card>
  )
}

/** Describes the lines of a row that come and go. Of the other players' bids, only the best one has a line. */
const linesOf = ({ isLive, incoming: [best], ask }: OwnRow) =>
  [isLive, best && offerIdOf(best), ask && offerIdOf(ask)].join()

function captionOf({ isOpen, isSealed }: Board): string {
  if (!isOpen) return 'Digits are drawn — these are the squares you hold for the game.'
  return isSealed
    ? 'Sealed until the auction closes — the highest bid on each square takes it.'
    : 'Tap an outbid square to bid it back. Amounts are adjustable before you commit.'
}

type RowProps = Omit<OwnSquaresProps, 'rows'> & { row: OwnRow }

function Row(props: RowProps) {
  const { row, board, basket, onTap } = props
  const { square, label, state } = row
  const canBidBack = state === 'outbid' && !isBlocked(board, square)
  if (!canBidBack) return <RowContent {...props} amount={money(row.amount, board.marketType)} />
  const amount = money(minBidFor(board, square), board.marketType)
  return (
    <Pressable
      role="button"
      aria-label={`Bid back on ${label} for ${amount}`}
      onPress={() => onTap(square)}
      testID={`mine-bid-${idOf(square)}`}
    >
      <RowContent
        {...props}
        amount={amount}
        hint={basket.has(idOf(square)) ? 'tap to remove' : 'tap to bid back'}
      />
    </Pressable>
  )
}

function RowContent({ amount, hint, ...props }: RowProps & { amount: string; hint?: string }) {
  const { row, board, basket, onSell } = props
  const { square, label, state, isLive, ask } = row
  const { home_score, away_score } = board.live ?? {}
  const canList = board.isTrading && state === 'held' && (!ask || ask.isGone)
  return (
    <VStack gap="sm">
      {/* As tall as the row's button, which comes and goes, so that the rows below don't move. */}
      <HStack gap="sm" style={{ flexWrap: 'wrap', alignContent: 'center', minHeight: 32 }}>
        <Text variant="num">{label}</Text>
        {basket.has(idOf(square)) ? (
          <Badge label="In basket" tone="primary" />
        ) : (
          <Badge {...BADGES[state]} />
        )}
        {isLive && <Badge label="Winning now" tone="info" />}
        <HStack style={{ marginLeft: 'auto' }}>
          {canList && (
            <Button
              title="Sell"
              size="sm"
              variant="secondary"
              onPress={() => onSell(square)}
              testID={`mine-list-${idOf(square)}`}
            />
          )}
          <VStack gap="none" align="flex-end">
            <Text variant="num">{amount}</Text>
            {hint && (
              <Text variant="caption" color="textSecondary">
                {hint}
              </Text>
            )}
          </VStack>
        </HStack>
      </HStack>
      {isLive && (
        <Text variant="caption" color="textSecondary">
          {`${home_score}–${away_score} · pays if the period ends here`}
        </Text>
      )}
      <OffersOnSquare {...props} />
    </VStack>
  )
}

const offerIdOf = ({ squares_offer_v2_id }: ShownOffer) => String(squares_offer_v2_id)

/** Other players' bids for the square, and the player's own asking price, each with its button. */
function OffersOnSquare({ row, board, resale }: RowProps) {
  const { square, incoming, ask } = row
  const offers = useStableOffers<ShownOffer>(incoming, offerIdOf, markGone)
  const byAmount = [...offers].sort((one, other) => other.amount - one.amount)
  const [best] = incoming
  // If the best bid is withdrawn, it stays visible above the next best one. Otherwise the next best one
  // would take its place, and a player about to accept the first could press it by mistake.
  const shown = byAmount.filter(({ amount }) => !best || amount > best.amount)
  if (best) shown.push(best)
  return (
    <>
      {shown.map(offer => (
        // Keyed by offer, so that a press can't accept another offer than the one it was meant for.
        <HStack key={offerIdOf(offer)} gap="sm" justify="flex-end">
          <Text variant="caption" color="positive">
            {offer.isGone
              ? CLOSED_TEXT
              : `${incoming.length === 1 ? 'Offer' : `${incoming.length} offers · best`} ${money(offer.amount, board.marketType)}`}
          </Text>
          <Button
            title="Sell"
            size="sm"
            disabled={offer.isGone}
            loading={resale.isAccepting}
            onPress={() => resale.sell(offer)}
            testID={`mine-sell-${idOf(square)}`}
          />
        </HStack>
      ))}
      {ask && (
        <HStack gap="none" justify="flex-end">
          <Text variant="caption" color="textSecondary">
            {ask.isGone ? CLOSED_TEXT : `asking ${money(ask.amount, board.marketType)}`}
          </Text>
          <Button
            title="Cancel"
            size="sm"
            variant="ghost"
            disabled={ask.isGone}
            loading={resale.isCancelling}
            onPress={() => resale.cancel(ask)}
            // Aligns the end of the button's title with the amounts.
            style={{ marginRight: -spacing.md }}
          />
        </HStack>
      )}
    </>
  )
}
