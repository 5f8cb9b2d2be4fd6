/*
 * Puts together the ticket for selling an outcome that the player holds. `useSale` turns the
 * entries into a price, a preview and an order, and `useSubmission` sends that order and tracks
 * it. The keypad, the share chips and the stepper change the entries through the same `edit`, so
 * the fields and the previews stay in step. A swipe locks the price first; confirming it runs
 * `send`, which builds the order and submits it.
 */
import { SlipSignupCta } from '@quorvex/exchange/gate'
import { useQuietLocationCheck } from '@quorvex/exchange/location'
import { formatOdds, oddsInputSpec } from '@quorvex/exchange/odds'
import { useSellOrder } from '@quorvex/exchange/orders'
import { useSlip } from '@quorvex/exchange/slip'
import { SwipeToConfirm, successFeedback, Text } from '@quorvex/ui'
import { CompactPreview } from '../CompactPreview'
import { AmountRow } from '../fields/AmountRow'
import { isAmountInput, stepAmount } from '../fields/entries'
import { OrderTypeButton } from '../fields/OrderTypeButton'
import { saleTypeOptions } from '../fields/orderTypes'
import { PriceFields } from '../fields/PriceFields'
import { useKeypadFields } from '../fields/useKeypadFields'
import { useTicketHeader } from '../header'
import type { OrderTicketProps } from '../props'
import { TicketDetails } from '../TicketDetails'
import { AMOUNT_KEYPAD, TicketFrame } from '../TicketFrame'
import { useSubmission } from '../useSubmission'
import { BestBid } from './BestBid'
import { HoldingRow } from './HoldingRow'
import { CompactSalePreview, SalePreview } from './SalePreview'
import { useSale } from './useSale'

export function SaleTicket({ selection, onClose }: OrderTicketProps) {
  const ticket = useSale(selection)
  const { entries, edit, format, held, isLimit, sale, preview, price, decision } = ticket
  const submission = useSubmission(selection, useSellOrder())
  useQuietLocationCheck()
  // Hides the slip but keeps its selection, while the player signs up or resolves a problem on another page.
  const hideSlip = useSlip(slip => slip.close)
  // The type button disappears once an order has been sent, so the player can't switch the type of
  // an order that is already on its way.
  useTicketHeader(
    submission.sent ? undefined : (
      <OrderTypeButton
        value={entries.type}
        options={saleTypeOptions(ticket.hasBid)}
        onChange={type => edit({ type })}
        label={`Order type: ${isLimit ? 'Limit sale' : 'Market sale'}. Change`}
        title="Sale type"
        subtitle="How this sale reaches the market"
      />
    ),
  )

  const amountEntry = {
    text: entries.amount,
    // Text that `isAmountInput` rejects is dropped, so the field keeps its last accepted value.
    // `maxText` is left alone on purpose of the comparison in `useSale`: if Max entered 7.45 and
    // the player deletes a digit, 7.4 no longer matches it, and the sale is no longer for the
    // whole position.
    onChange: (text: string) => isAmountInput(text) && edit({ amount: text }),
    keypad: AMOUNT_KEYPAD,
  }
  const priceEntry = {
    text: entries.price,
    // Unlike the amount, the price is stored without a check. `useSale` parses it, and text that
    // gives no valid order price makes `price` 0, which removes the preview and keeps the swipe
    // disabled.
    onChange: (text: string) => edit({ price: text }),
    keypad: oddsInputSpec(format).keypad,
  }
  // A market sale takes its price from the bids, so the keypad gets no price field for it.
  const fields = useKeypadFields({ amount: amountEntry, price: isLimit ? priceEntry : undefined })

  const send = () => {
    const order = ticket.order()
    // `order()` returns undefined while the money gate has given no approval. Stopping here also
    // skips the success feedback, which must not play for an order that isn't sent.
    if (!order) return
    successFeedback()
    submission.submit(order, entries, {
      hash: order.order_context_hash,
      mode: 'sell',
      amount: preview?.totalCash ?? 0,
      priceCents: ticket.cents,
      averagePrice: preview?.averagePrice ?? price,
      basis: held.basis,
    })
  }

  // An empty field reads as "0 contracts", both on the swipe control and in the label of the
  // amount row.
  const accessibleAmount = `${entries.amount || '0'} contracts`
  // Both previews depend on this value, so they appear and vanish together. It needs an amount and
  // a price above zero, and a loaded portfolio, because the message about too many contracts
  // quotes what the player holds.
  const previewProps = preview &&
    ticket.isPositionKnown && {
      preview,
      sale,
      held,
      price,
      isBookLoaded: ticket.isBookLoaded,
      format,
    }

  // `submission.attempt` is the key of the swipe control, so a new attempt mounts a fresh one. For
  // a market sale the control shows the average price from the preview, or `price` if there is
  // none; for a limit sale it shows the ask. A share chip other than Max clears `maxText`, so its
  // amount counts as a part of the position.
  return (
    <TicketFrame
      submission={submission}
      onClose={onClose}
      entry={fields.entry}
      onEntryDone={fields.onEntryDone}
      notes={
        <>
          {fields.isCompact && (
            <CompactPreview decision={decision}>
              {previewProps && (
                <CompactSalePreview
                  {...previewProps}
                  isAmountVisible={fields.fieldProps('amount').isSelected}
                />
              )}
            </CompactPreview>
          )}
          <SaleNotes {...ticket} />
        </>
      }
      footer={
        decision.kind === 'signed_out' ? (
          <SlipSignupCta onClose={hideSlip} />
        ) : (
          <SwipeToConfirm
            key={submission.attempt}
            label={isLimit ? 'Swipe to place sell order' : 'Swipe to sell now'}
            amount={`${accessibleAmount} at ${formatOdds((!isLimit && preview?.averagePrice) || price, format)}`}
            confirmingLabel="Selling…"
            tone="destructive"
            onConfirm={send}
            onSwiping={ticket.lockPrice}
            loading={submission.sent !== undefined}
            disabled={!ticket.isReady}
            testID="ticket-confirm"
          />
        )
      }
      amounts={
        ticket.isPositionKnown && (
          <HoldingRow
            held={held}
            format={format}
            text={entries.amount}
            isMax={ticket.isMax}
            onChoose={(text, isMax) => edit({ amount: text, maxText: isMax ? text : '' })}
          />
        )
      }
      details={
        <TicketDetails
          entries={entries}
          edit={edit}
          decision={decision}
          isCompact={fields.isCompact}
        >
          {previewProps && <SalePreview {...previewProps} />}
        </TicketDetails>
      }
    >
      {isLimit ? (
        <PriceFields
          label="Your ask"
          price={{ ...priceEntry, ...fields.fieldProps('price') }}
          format={format}
          isLimit
        />
      ) : (
        <BestBid price={price} isClosed={decision.kind === 'closed'} format={format} />
      )}
      <AmountRow
        text={entries.amount}
        caption="contracts"
        label={`Selling ${accessibleAmount}`}
        {...fields.fieldProps('amount')}
        onStep={step => edit({ amount: stepAmount(entries.amount, step) })}
        lowerLabel="One contract fewer"
        raiseLabel="One contract more"
      />
    </TicketFrame>
  )
}

/**
 * Derived from what `useSale` returns, so the whole ticket can be spread into `SaleNotes`, and
 * renaming one of these fields there causes a type error here.
 */
type SaleNotesProps = Pick<ReturnType<typeof useSale>, 'held' | 'isPractice' | 'isHeldInChallenges'>

/** Explains which part of the position can't be sold. */
function SaleNotes({ held, isPractice, isHeldInChallenges }: SaleNotesProps) {
  // The order of the checks matters. A position made up only of head-to-heads also has `hasH2H`
  // set, so it must be tested before the note for a partial one. If no case applies, `note` is
  // false and nothing is drawn.
  const note = isPractice
    ? 'Zelto Coin positions can’t be sold. They settle when the game ends.'
    : isHeldInChallenges
      ? 'This position includes a head-to-head, which can’t be sold back. It settles when the game ends.'
      : held.hasH2H && 'Your head-to-head on this line isn’t included — it settles with the game.'
  return (
    note && (
      <Text variant="caption" color="textSecondary" align="center">
        {note}
      </Text>
    )
  )
}
