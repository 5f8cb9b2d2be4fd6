import { SlipSignupCta } from '@quorvex/exchange/gate'
import { useQuietLocationCheck } from '@quorvex/exchange/location'
import { formatOdds, oddsInputSpec } from '@quorvex/exchange/odds'
import { useSellOrder } from '@quorvex/exchange/orders'
import { useSlip } from '@quorvex/exchange/slip'
import { SwipeToConfirm, successFeedback, Text } from '@quorvex/ui'
import { Brief } from '../Brief'
import { AmountRow } from '../fields/AmountRow'
import { isAmountText, stepAmount } from '../fields/entries'
import { OrderTypeButton } from '../fields/OrderTypeButton'
import { saleTypes } from '../fields/orderTypes'
import { PriceCells } from '../fields/PriceCells'
import { useCells } from '../fields/useCells'
import { useTicketHeader } from '../header'
import type { OrderTicketProps } from '../props'
import { TicketDetails } from '../TicketDetails'
import { AMOUNT_KEYPAD, TicketFrame } from '../TicketFrame'
import { useSubmission } from '../useSubmission'
import { BestBid } from './BestBid'
import { HoldingRow } from './HoldingRow'
import { SaleBrief, SalePreview } from './SalePreview'
import { useSale } from './useSale'

export function SaleTicket({ selection, onClose }: OrderTicketProps) {
  const ticket = useSale(selection)
  const { entries, edit, format, held, isLimit, sale, preview, price, decision } = ticket
  const submission = useSubmission(selection, useSellOrder())
  useQuietLocationCheck()
  // Hides the slip but keeps its selection, while the player signs up or resolves a problem on another page.
  const setAside = useSlip(slip => slip.close)
  useTicketHeader(
    submission.sent ? undefined : (
      <OrderTypeButton
        value={entries.type}
        options={saleTypes(ticket.hasBid)}
        onChange={type => edit({ type })}
        label={`Order type: ${isLimit ? 'Limit sale' : 'Market sale'}. Change`}
        title="Sale type"
        subtitle="How this sale reaches the market"
      />
    ),
  )

  const amountEntry = {
    text: entries.amount,
    onChange: (text: string) => isAmountText(text) && edit({ amount: text }),
    keypad: AMOUNT_KEYPAD,
  }
  const priceEntry = {
    text: entries.price,
    onChange: (text: string) => edit({ price: text }),
    keypad: oddsInputSpec(format).keypad,
  }
  const cells = useCells({ amount: amountEntry, price: isLimit ? priceEntry : undefined })

  const send = () => {
    const order = ticket.order()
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

  const spokenAmount = `${entries.amount || '0'} contracts`
  const shown = preview &&
    ticket.isHeldKnown && { preview, sale, held, price, hasBook: ticket.hasBook, format }

  return (
    <TicketFrame
      submission={submission}
      onClose={onClose}
      entry={cells.entry}
      onEntryDone={cells.onEntryDone}
      notes={
        <>
          {cells.isBrief && (
            <Brief decision={decision}>
              {shown && <SaleBrief {...shown} isAmountInSight={cells.cell('amount').isSelected} />}
            </Brief>
          )}
          <SaleNotes {...ticket} />
        </>
      }
      footer={
        decision.kind === 'signed_out' ? (
          <SlipSignupCta onClose={setAside} />
        ) : (
          <SwipeToConfirm
            key={submission.attempt}
            label={isLimit ? 'Swipe to place sell order' : 'Swipe to sell now'}
            amount={`${spokenAmount} at ${formatOdds((!isLimit && preview?.averagePrice) || price, format)}`}
            confirmingLabel="Selling…"
            tone="destructive"
            onConfirm={send}
            onSwiping={ticket.fixPrice}
            loading={submission.sent !== undefined}
            disabled={!ticket.isReady}
            testID="ticket-confirm"
          />
        )
      }
      amounts={
        ticket.isHeldKnown && (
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
        <TicketDetails entries={entries} edit={edit} decision={decision} isBrief={cells.isBrief}>
          {shown && <SalePreview {...shown} />}
        </TicketDetails>
      }
    >
      {isLimit ? (
        <PriceCells
          label="Your ask"
          price={{ ...priceEntry, ...cells.cell('price') }}
          format={format}
          isLimit
        />
      ) : (
        <BestBid price={price} isClosed={decision.kind === 'closed'} format={format} />
      )}
      <AmountRow
        text={entries.amount}
        caption="contracts"
        label={`Selling ${spokenAmount}`}
        {...cells.cell('amount')}
        onStep={step => edit({ amount: stepAmount(entries.amount, step) })}
        lower="One contract fewer"
        raise="One contract more"
      />
    </TicketFrame>
  )
}

type SaleNotesProps = Pick<ReturnType<typeof useSale>, 'held' | 'isPractice' | 'isHeldAgainstOne'>

/** Explains which part of the position can't be sold. */
function SaleNotes({ held, isPractice, isHeldAgainstOne }: SaleNotesProps) {
  const note = isPractice
    ? 'Zelto Coin positions can’t be sold. They settle when the game ends.'
    : isHeldAgainstOne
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
