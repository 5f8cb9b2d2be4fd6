/*
 * Lets the player set up a buy order, as a market order, a limit order or a challenge to an
 * opponent, and send it with a swipe. `useBuy` supplies the entries and all that follows from
 * them, and each control reports back through `edit`, so the price fields, previews and confirm
 * button show the same order. Local state only covers what lies on top: the opponent sheet and the
 * open question. `TicketFrame` arranges the parts, and a sent submission locks them.
 */
import { SlipSignupCta } from '@quorvex/exchange/gate'
import { useQuietLocationCheck } from '@quorvex/exchange/location'
import { priceInCents } from '@quorvex/exchange/money'
import { formatOdds, oddsInputSpec } from '@quorvex/exchange/odds'
import { usePlaceOrder } from '@quorvex/exchange/orders'
import { type ChallengeTarget, useChallengeIntent, useSlip } from '@quorvex/exchange/slip'
import { ChallengeTargetSheet } from '@quorvex/features/social'
import { BALANCE_LABELS } from '@quorvex/frame/balance'
import {
  SwipeToConfirm,
  spacing,
  successFeedback,
  useBreakpoint,
  useFontAdjustedHeight,
} from '@quorvex/ui'
import { useState } from 'react'
import { PricePicker } from '../../ladder/PricePicker'
import { CompactPreview } from '../CompactPreview'
import { AmountRow } from '../fields/AmountRow'
import { BalanceRow } from '../fields/BalanceRow'
import { initialPriceText, isAmountInput, isTotalSide, stepAmount } from '../fields/entries'
import type { OrderType } from '../fields/OrderTypeButton'
import { PriceFields } from '../fields/PriceFields'
import { useKeypadFields } from '../fields/useKeypadFields'
import { useTicketHeader, useTicketTitle } from '../header'
import type { OrderTicketProps } from '../props'
import { TicketDetails } from '../TicketDetails'
import { AMOUNT_KEYPAD, TicketFrame } from '../TicketFrame'
import { useSubmission } from '../useSubmission'
import { useTicketInnerPage } from '../useTicketInnerPage'
import { BuyExplanation, explanationFor, type Question } from './BuyExplanation'
import { BuyPreview, CompactBuyPreview } from './BuyPreview'
import { BuyTypeButton } from './BuyTypeButton'
import { titleAtLine } from './buying'
import { MarketPrice } from './MarketPrice'
import { OpponentNote } from './OpponentNote'
import { useBuy } from './useBuy'

/** Dollars that each press of the "+" or "−" button adds or subtracts. */
const AMOUNT_STEP = 5

export function BuyTicket({ selection, onClose }: OrderTicketProps) {
  const buy = useBuy(selection)
  const { entries, opponent, edit, format, terms, amount, balanceKind } = buy
  const { isPractice, isMarket, decision } = buy
  // Hides the slip but keeps its selection, while the player deposits money or signs up on another page.
  const hideSlip = useSlip(slip => slip.close)
  // Once `sent` is set, the frame locks the fields and the header button disappears. `attempt` is
  // the key of the swipe control, so a new attempt mounts a fresh one instead of keeping the
  // finished swipe.
  const submission = useSubmission(selection, usePlaceOrder())
  useQuietLocationCheck()
  // Follows the line that the player has entered, not just the one that was tapped. It can be
  // undefined, so the order book falls back to the selection's own title.
  const title = titleAtLine(selection, buy.line)
  useTicketTitle(title)
  const [isPicking, setIsPicking] = useState(false)
  const stopPicking = () => setIsPicking(false)
  useTicketInnerPage(isPicking, stopPicking)
  const [question, setQuestion] = useState<Question>()
  // Derived at each render instead of stored, so the text follows the order while it is open. When
  // the question stops applying, this turns undefined, which removes the overlay and unlocks the
  // ticket although `question` is still set.
  const explanation = question && explanationFor(question, buy)
  // Choosing "h2h" only opens the sheet. The order changes when an opponent is picked, so closing
  // the sheet without a pick leaves the type and entries as they were.
  const chooseType = (type: OrderType) => {
    if (type === 'h2h') return setIsPicking(true)
    // The challenge intent sits in a store of its own, so it is cleared here along with the
    // opponent in the entries.
    if (opponent) useChallengeIntent.getState().clear()
    edit({ type, opponent: null })
  }
  // No type button while the sheet is open or after the order was sent, so the type can't change
  // under either.
  useTicketHeader(
    isPicking || submission.sent ? undefined : (
      <BuyTypeButton
        type={opponent ? 'h2h' : buy.isLimit ? 'limit' : 'market'}
        isLiquid={selection.liquid}
        isPractice={isPractice}
        onChange={chooseType}
      />
    ),
  )

  // `TicketFrame` recognises the amount by comparing `keypad` with `AMOUNT_KEYPAD` by identity. An
  // equal copy would fail that test, and small windows would no longer scroll down to the amount.
  const amountEntry = {
    text: entries.amount,
    // Text that isn't a valid amount is dropped, and the entry keeps its previous value.
    onChange: (text: string) => isAmountInput(text) && edit({ amount: text }),
    keypad: AMOUNT_KEYPAD,
  }
  const priceEntry = {
    text: entries.price,
    onChange: (price: string) => edit({ price }),
    keypad: oddsInputSpec(format).keypad,
  }
  // A total has no negative line, whereas other sides can have one, such as -3.5.
  const lineEntry = {
    text: entries.line,
    onChange: (line: string) => edit({ line }),
    keypad: { allowDecimal: true, allowNegative: !isTotalSide(selection.side), maxLength: 6 },
  }
  // An undefined field can't be edited: a market order has no price to enter, and the line counts
  // only if `namesLine` is set.
  const fields = useKeypadFields({
    amount: amountEntry,
    price: isMarket ? undefined : priceEntry,
    line: buy.namesLine ? lineEntry : undefined,
  })

  // Below the order book, the preview may be out of view. A short summary of it then stays above the button.
  const isLow = useIsLow(fields.entry !== undefined)
  // `BuyPreview` receives this too and then leaves out its own line with the shares and winnings,
  // so that they aren't shown twice.
  const hasSummary = fields.isCompact || (isLow && buy.bookHash !== undefined && decision.canSpend)

  // Runs when the swipe completes. If `order()` yields nothing, it stops before the success
  // feedback, so the player never feels a confirmation for an order that wasn't submitted.
  const send = () => {
    const order = buy.order()
    if (!order) return
    successFeedback()
    submission.submit(order, entries, {
      hash: order.order_context_hash,
      mode: opponent ? 'challenge' : 'buy',
      amount,
      priceCents: terms.cents,
      ceiling: terms.hasCollar ? terms.ceiling : undefined,
      averagePrice: buy.returns.averagePrice,
      opponentId: opponent?.player_id,
    })
  }
  // The opponent takes precedence over the order type, here as in the header button and the
  // submitted mode.
  const confirm = confirmLabels(buy.isLimit, opponent)
  // Spoken form of the amount, shared by the amount field and the swipe control. An empty entry
  // reads as "0 dollars", and "25" as "25 dollars".
  const accessibleAmount = `${entries.amount || '0'} ${isPractice ? 'Zelto Coins' : 'dollars'}`
  const { mark } = BALANCE_LABELS[balanceKind]
  // Shared by the full and the compact preview, so both describe the same order. The compact one
  // replaces `split` with undefined while the player can't spend.
  const preview = { amount, terms, returns: buy.returns, split: buy.split, balanceKind, format }

  return (
    <TicketFrame
      submission={submission}
      onClose={onClose}
      entry={fields.entry}
      onEntryDone={fields.onEntryDone}
      notes={
        hasSummary && (
          <CompactPreview decision={decision}>
            <CompactBuyPreview
              {...preview}
              split={decision.canSpend ? buy.split : undefined}
              isAmountVisible={!fields.entry || fields.fieldProps('amount').isSelected}
            />
          </CompactPreview>
        )
      }
      footer={
        decision.kind === 'signed_out' ? (
          <SlipSignupCta onClose={hideSlip} side={selection.title} />
        ) : (
          <>
            <SwipeToConfirm
              key={submission.attempt}
              {...confirm}
              amount={`${accessibleAmount} at ${formatOdds(isMarket ? buy.returns.averagePrice : terms.price, format)}`}
              onConfirm={send}
              onSwiping={buy.lockBalance}
              loading={submission.sent !== undefined}
              disabled={!buy.isReady}
              testID="ticket-confirm"
            />
            {opponent && <OpponentNote name={opponent.name} onChange={() => setIsPicking(true)} />}
          </>
        )
      }
      amounts={
        <BalanceRow
          kind={balanceKind}
          text={entries.amount}
          onChange={text => edit({ amount: text })}
          onLeave={hideSlip}
        />
      }
      details={
        <TicketDetails
          entries={entries}
          edit={edit}
          decision={decision}
          isCompact={fields.isCompact}
          orderBook={
            buy.bookHash && (
              <PricePicker
                hash={buy.bookHash}
                title={title ?? selection.title}
                price={terms.price}
                onPick={price => edit({ price: initialPriceText(priceInCents(price), format) })}
              />
            )
          }
        >
          <BuyPreview
            {...preview}
            hasSummary={hasSummary}
            onExplain={under => setQuestion({ about: 'split', anchor: under })}
          />
        </TicketDetails>
      }
      isCovered={isPicking || explanation !== undefined}
      overlay={
        <>
          <ChallengeTargetSheet
            visible={isPicking}
            onClose={stopPicking}
            onPick={picked => edit({ opponent: picked })}
            contentStyle={{ padding: spacing.lg }}
          />
          {question && explanation && (
            <BuyExplanation
              question={question}
              text={explanation}
              buy={buy}
              onLimit={() => {
                // Type and price change in one edit, so the limit order starts from the current
                // terms, written in the player's odds format, and not from price text left over
                // from earlier.
                edit({ type: 'limit', price: initialPriceText(terms.cents, format) })
                // If the question stayed set, the explanation would open again as soon as the
                // player returned to a market order with a collar.
                setQuestion(undefined)
              }}
              onClose={() => setQuestion(undefined)}
            />
          )}
        </>
      }
    >
      {isMarket ? (
        <MarketPrice
          terms={terms}
          available={decision.kind === 'closed' ? 0 : selection.available}
          format={format}
          onExplain={under => setQuestion({ about: 'collar', anchor: under })}
        />
      ) : (
        <PriceFields
          label="Your price"
          price={{ ...priceEntry, ...fields.fieldProps('price') }}
          line={
            buy.namesLine
              ? { ...lineEntry, ...fields.fieldProps('line'), side: selection.side }
              : undefined
          }
          format={format}
          isLimit={buy.isLimit}
        />
      )}
      <AmountRow
        text={entries.amount}
        mark={mark}
        label={`Amount ${accessibleAmount}`}
        {...fields.fieldProps('amount')}
        onStep={step => edit({ amount: stepAmount(entries.amount, step * AMOUNT_STEP) })}
        lowerLabel={`Lower the amount by $${AMOUNT_STEP}`}
        raiseLabel={`Raise the amount by $${AMOUNT_STEP}`}
      />
    </TicketFrame>
  )
}

/** Whether the window is too low for the order book and the whole preview below it. */
function useIsLow(isEditing: boolean): boolean {
  // On mobile, the limit is the same with or without the keypad. On wider layouts it depends on
  // editing: a height of 900 is enough while the keypad is closed (900 is not below 850) but too
  // low once it opens (900 is below 1060).
  const { isMobile } = useBreakpoint()
  const height = useFontAdjustedHeight()
  if (isMobile) return height < 900
  // Beside the page, the keypad takes some of the space.
  return height < (isEditing ? 1060 : 850)
}

/**
 * Returns props that are spread into `SwipeToConfirm`, so the keys must match its prop names. A
 * challenge names the opponent, whether or not the order is a limit order.
 */
function confirmLabels(isLimit: boolean, opponent: ChallengeTarget | undefined) {
  if (opponent) {
    return { label: `Swipe to challenge ${opponent.name}`, confirmingLabel: 'Sending…' }
  }
  return {
    label: isLimit ? 'Swipe to place limit order' : 'Swipe to place market order',
    confirmingLabel: 'Placing…',
  }
}
