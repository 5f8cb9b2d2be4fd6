/*
 * Shows one square in a sheet: its owner and prices, the offers on it, and a form for a new offer.
 * An unsold square gets only the facts and a note. Otherwise `SquareMarket` decides from the
 * ownership whether the viewer sells or buys, which sets the buttons on the rows and whether the
 * form posts an ask or a bid. Requests go through the shared `resale` object, and a successful
 * accept or post closes the sheet through `onClose`.
 */
import type { Square } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { MoneyGate } from '@quorvex/exchange/gate'
import { parseAmount } from '@quorvex/exchange/money'
import type { PlayerIdentity } from '@quorvex/frame/player'
import { errorMessage } from '@quorvex/frame/queries'
import { UnknownResultError } from '@quorvex/frame/writes'
import {
  Button,
  Field,
  Fieldset,
  HStack,
  SectionHeader,
  Sheet,
  StatRow,
  StatTile,
  Text,
  usePressCover,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import { type Board, idOf, ownerOf, titleOf } from '../board'
import { AcceptOfferButton } from './AcceptOfferButton'
import { CLOSED_TEXT, markGone, type ShownOffer } from './shownOffer'
import type { OfferCallbacks, Resale } from './useResale'
import { useStableOffers } from './useStableOffers'

type ResaleSheetProps = {
  board: Board
  square: Square
  resale: Resale
  identity: (id: string | undefined) => PlayerIdentity
  visible: boolean
  closedReason: string | false
  onClose: () => void
}

/** Sells the player's own square, or buys another player's. */
export function ResaleSheet(props: ResaleSheetProps) {
  const { board, square, visible, closedReason, onClose } = props
  // These are the board's current offers, not the held list in `SquareMarket`, so the cover's
  // content changes as soon as an offer comes or goes.
  const offers = board.offers.get(idOf(square)) ?? []
  // When the owner names a price, "Buy" takes the place of the "Cancel" button of the player's bid.
  const { pressCover } = usePressCover(
    offers.map(({ squares_offer_v2_id }) => squares_offer_v2_id).join(),
  )
  // The key on `SquareMarket` includes `visible`, so opening or closing the sheet mounts it anew.
  // That drops the typed amount, the form's error and the held offers.
  return (
    <Sheet {...{ visible, closedReason, onClose }} title={titleOf(board, square)}>
      <VStack gap="lg">
        <Facts {...props} />
        {ownerOf(square) === undefined ? (
          <Text color="textSecondary">
            Nobody bought this square, so there is nothing to trade. A period it wins pays nobody.
          </Text>
        ) : (
          <SquareMarket key={`${idOf(square)} ${visible}`} {...props} />
        )}
        {pressCover}
      </VStack>
    </Sheet>
  )
}

function Facts({ board, square, identity }: ResaleSheetProps) {
  const { marketType, viewer } = board
  const { purchase_price = 0, last_trade_price } = square
  const owner = ownerOf(square)
  // The check for no owner must come first. Without a viewer, `owner === viewer` would also hold
  // for an unsold square and show "You".
  const name = owner === undefined ? 'Unsold' : owner === viewer ? 'You' : identity(owner).name
  return (
    <VStack gap="md">
      {/* On a line of its own, because a name can need the full width. */}
      <StatTile label="Owner" value={name} />
      <StatRow>
        <StatTile label="Paid at auction" value={money(purchase_price, marketType)} />
        <StatTile
          label="Last trade"
          value={last_trade_price === undefined ? '—' : money(last_trade_price, marketType)}
        />
      </StatRow>
    </VStack>
  )
}

/**
 * The height of the form for a new offer. The text that replaces the form gets the same height. Otherwise
 * the dialog, which is centred, would change its size and move the offers under the player's finger.
 */
const FORM_HEIGHT = 146

/**
 * Expects a square that has an owner, which `ResaleSheet` checks before rendering it. Otherwise a
 * missing owner and a missing viewer would compare as equal and make the viewer the holder.
 */
function SquareMarket({ board, square, resale, onClose }: ResaleSheetProps) {
  const { viewer } = board
  const isHolder = ownerOf(square) === viewer
  // `sort` works in place, so the list is copied first to leave the board's own array in its
  // order.
  const offers = useStableOffers<ShownOffer>(
    [...(board.offers.get(idOf(square)) ?? [])].sort((one, other) => other.amount - one.amount),
    ({ squares_offer_v2_id }) => String(squares_offer_v2_id),
    markGone,
  )
  const asks = offers.filter(({ offer_type }) => offer_type === 'ask')
  const bids = offers.filter(({ offer_type }) => offer_type === 'bid')
  // Leaves out the action that the viewer's side can't take. For a holder, "sell" gives `true ===
  // true` and stays, while "buy" gives `true === false` and becomes undefined. For anyone else it
  // is the reverse, so bids from other players then show without a button.
  const row = (offer: ShownOffer, action: 'buy' | 'sell') => (
    <OfferRow
      key={offer.squares_offer_v2_id}
      offer={offer}
      board={board}
      isOwn={String(offer.player_id) === viewer}
      action={isHolder === (action === 'sell') ? action : undefined}
      resale={resale}
      onDone={onClose}
    />
  )
  // Only an open offer of the kind that the form would post replaces the form. A player who bid on
  // the square and then bought it can still list it, even if the old bid is in the list. Once the
  // player's offer is marked as gone, the form returns.
  const isPosted = offers.some(
    ({ offer_type, player_id, isGone }) =>
      offer_type === (isHolder ? 'ask' : 'bid') && String(player_id) === viewer && !isGone,
  )
  return (
    <>
      {asks.length > 0 && (
        <VStack gap="sm">
          <SectionHeader title="For sale" />
          {asks.map(offer => row(offer, 'buy'))}
        </VStack>
      )}
      {bids.length > 0 && (
        <VStack gap="sm">
          <SectionHeader title="Bids" />
          {bids.map(offer => row(offer, 'sell'))}
        </VStack>
      )}
      {isPosted ? (
        <Text color="textSecondary" style={{ minHeight: FORM_HEIGHT }}>
          {isHolder
            ? 'You already have this listed. Cancel it to change the price.'
            : 'You already have a bid on this square. Cancel it to change the price.'}
        </Text>
      ) : (
        <NewOffer
          // Clears the amount when the player buys or sells the square, because the form then asks for an
          // asking price instead of a bid, or the reverse.
          key={String(isHolder)}
          board={board}
          square={square}
          isHolder={isHolder}
          resale={resale}
          onDone={onClose}
        />
      )}
    </>
  )
}

type OfferRowProps = {
  offer: ShownOffer
  board: Board
  isOwn: boolean
  action?: 'buy' | 'sell'
  resale: Resale
  onDone: () => void
}

/**
 * `isOwn` is tested before `action`, so the viewer's own offer can be cancelled but not accepted,
 * whatever action was passed.
 */
function OfferRow({ offer, board, isOwn, action, resale, onDone }: OfferRowProps) {
  // The pending flags cover the whole board, so one request puts the buttons of all rows into the
  // loading state.
  const isBusy = resale.isAccepting || resale.isCancelling
  return (
    <HStack gap="sm">
      <VStack gap="none" flex={1}>
        <Text variant="num">{money(offer.amount, board.marketType)}</Text>
        <Text variant="caption" color="textSecondary">
          {offer.isGone ? CLOSED_TEXT : isOwn ? 'Yours' : 'From another player'}
        </Text>
      </VStack>
      {isOwn ? (
        <Button
          title="Cancel"
          size="sm"
          variant="ghost"
          disabled={offer.isGone}
          loading={isBusy}
          onPress={() => resale.cancel(offer)}
        />
      ) : (
        action && (
          <AcceptOfferButton
            {...{ offer, action, board, resale, onDone }}
            loading={isBusy}
            testID={`squares-offer-accept-${offer.squares_offer_v2_id}`}
          />
        )
      )}
    </HStack>
  )
}

type NewOfferProps = {
  board: Board
  square: Square
  isHolder: boolean
  resale: Resale
  onDone: () => void
}

/**
 * Posts an ask for the holder and a bid for anyone else. Only the bid goes through `MoneyGate`,
 * which supplies the approval that `resale.bid` sends along.
 */
function NewOffer({ board, square, isHolder, resale, onDone }: NewOfferProps) {
  const { last_trade_price, purchase_price } = square
  // Prefers the last trade, then the auction price, then the minimum bid. With a last trade of 12
  // and a purchase price of 5, the form starts at 12. A price of 0 also ends the search, and the
  // field then starts empty.
  const defaultAmount = last_trade_price ?? purchase_price ?? board.minBid
  // Another square's offer may be the one in flight, so the fields are locked only if the ids
  // match.
  const isSending = resale.posting?.square_v2_id === idOf(square)
  // A player who reopens the sheet sees the offer that is being sent, or the one that was refused.
  const earlierOffer = [resale.posting, resale.refused].find(
    offer => offer?.square_v2_id === idOf(square),
  )
  // The starting text is worked out only on mount, so a push that changes the prices doesn't
  // overwrite what the player has typed. An offer being sent takes precedence over a refused one,
  // and both over the default.
  const [text, setText] = useState(
    String(earlierOffer?.amount ?? (defaultAmount > 0 ? defaultAmount : '')),
  )
  const [error, setError] = useState<string>()

  // Text that gives no usable number becomes 0, so `post` turns it down with the same message as a
  // zero.
  const amount = parseAmount(text) || 0
  // Takes the sending step as a function, so that asks and bids share the amount check and the
  // callbacks. If the amount isn't above zero, `send` is never called.
  const post = (send: (after: OfferCallbacks) => void) => {
    if (amount <= 0) return setError('Enter an amount above zero.')
    setError(undefined)
    send({
      onSuccess: onDone,
      // Other failures keep the sheet open with the message at the field, so the player can
      // correct the amount and try again.
      onError: failure => {
        // The offer may have been posted: the board shows whether it was.
        if (failure instanceof UnknownResultError) onDone()
        else setError(errorMessage(failure, 'Unable to post that offer'))
      },
    })
  }
  // Unlike `isSending`, this follows a post for any square, because the board sends one at a time.
  const button = { loading: resale.isPosting, testID: 'squares-post-offer' }
  return (
    <VStack gap="md">
      <Fieldset isSending={isSending}>
        <Field
          label={isHolder ? 'Ask price' : 'Your bid'}
          variant="number"
          value={text}
          onChangeText={setText}
          error={error}
          hint={
            isHolder
              ? 'Nothing moves until someone buys it.'
              : 'Nothing is charged until the owner accepts.'
          }
          testID="squares-offer-amount"
        />
      </Fieldset>
      {isHolder ? (
        <Button
          {...button}
          title="List for sale"
          fullWidth
          onPress={() => post(after => resale.ask(square, amount, after))}
        />
      ) : (
        <MoneyGate
          {...button}
          amount={amount}
          marketType={board.marketType}
          usesDefaultBalance
          commitLabel="Place bid"
          context="this square"
          onCommit={approval => post(after => resale.bid(square, amount, approval, after))}
          onClose={onDone}
        />
      )}
    </VStack>
  )
}
