/*
 * Shows a sheet in which a player enters a stake, sees what it would return and places it with two
 * taps. The typed text is the source: the amount, the balance check, the button and the returns
 * are derived from it at each render. The first tap stores the amount to confirm, and the second
 * calls `onPlace` if the amount is still the same. The caller does the sending and reports back
 * through the props, and one component serves both single outcomes and parlays.
 */
import type { MarketType } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { currencyOf, parseLeadingAmount } from '@quorvex/exchange/money'
import { formatAmericanAs, useOddsFormat } from '@quorvex/exchange/odds'
import { Announced } from '@quorvex/platform/Announced'
import {
  Button,
  Chip,
  Divider,
  Field,
  Fieldset,
  HStack,
  KeyValueRow,
  MoneyText,
  Sheet,
  Text,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import { Keyboard } from 'react-native'
import { toWin } from './toWin'

/**
 * Amounts above the balance are left out: a balance of 20 offers 5 and 10, besides "Max". At 0 no
 * chip is shown at all.
 */
const QUICK_AMOUNTS = [5, 10, 25, 50]

/**
 * Without odds the leg is still listed, with its price in the secondary colour.
 */
type WagerLeg = { key: string; title: string; subtitle?: string; odds?: number }

type WagerSheetProps = {
  visible: boolean
  /**
   * Passed on to the `Sheet`; false stands for no reason.
   */
  closedReason: string | false
  onClose: () => void
  title: string
  subtitle?: string
  /** American odds of the outcome, or of the whole parlay. */
  odds?: number
  /** The amount left to stake in the contest. */
  balance: number
  marketType?: MarketType
  /**
   * Shows the button as loading for whichever wager is pending, even when this sheet has moved on
   * to another outcome. `isSending` is narrower and concerns the stake fields and the balance
   * check.
   */
  placing: boolean
  /** Whether the wager that is being placed is the one in this sheet. */
  isSending: boolean
  /**
   * Called on the confirming tap only, with the parsed amount. Closing the sheet is left to the
   * caller.
   */
  onPlace: (amount: number) => void
  /** The amount that the sheet opens with. */
  initial: string
  /**
   * When given, the legs are listed above the stake and the odds are labelled "Combined" instead
   * of "Price".
   */
  legs?: WagerLeg[]
  /**
   * Blocks the button and takes the place of its title, ahead of the hint to enter an amount.
   */
  disabledReason?: string
  /** Called with the text in the amount field. */
  onAddLeg?: (typed: string) => void
}

/** Places a stake in two taps. The first one asks for a confirmation. */
export function WagerSheet(props: WagerSheetProps) {
  const {
    visible,
    closedReason,
    onClose,
    title,
    subtitle,
    odds,
    balance,
    marketType,
    placing,
    isSending,
    onPlace,
  } = props
  const { initial, legs, disabledReason, onAddLeg } = props
  // Holds the text as typed, so that unfinished input such as "1." is not rewritten under the
  // player's fingers.
  const [text, setText] = useState(initial)
  // Storing the amount instead of a flag ties the confirmation to it. After a tap at 25, typing 30
  // brings back "Place", and the next tap asks again.
  const [amountToConfirm, setAmountToConfirm] = useState<number>()
  // Undefined while the sheet is hidden, so opening shows up as a change from undefined to a text.
  // A new `initial` in an open sheet replaces the text but keeps the confirmation: placing 25
  // makes the caller pass "25", and the button still says "Confirm".
  const opening = visible ? initial : undefined
  const [openedWith, setOpenedWith] = useState(opening)
  if (opening !== openedWith) {
    setOpenedWith(opening)
    if (opening !== undefined) setText(opening)
    // Reset only when the sheet opens. If it were reset on closing, the button would change from "Confirm"
    // back to "Place" while the wager is being sent, as if nothing had been placed.
    if (openedWith === undefined) setAmountToConfirm(undefined)
  }

  const amount = parseLeadingAmount(text)
  // While a wager is being placed, the balance may already be reduced by it.
  const exceedsBalance = visible && !isSending && amount > balance
  // An amount equal to the whole balance is allowed. Missing odds block the button, although its
  // title still names the amount.
  const canPlace = amount > 0 && !exceedsBalance && !disabledReason && odds !== undefined
  // Before the first tap the stored amount is undefined, which no parsed number equals, so a fresh
  // sheet starts with "Place".
  const isConfirming = amountToConfirm === amount
  const place = () => {
    if (!isConfirming) return setAmountToConfirm(amount)
    Keyboard.dismiss()
    onPlace(amount)
  }
  const buttonTitle = `${isConfirming ? 'Confirm' : 'Place'} ${money(amount, marketType)}`
  return (
    <Sheet
      visible={visible}
      closedReason={closedReason}
      onClose={onClose}
      title={title}
      size="compact"
      testID="wager-sheet"
      footer={
        <Button
          title={
            disabledReason ?? (amount === 0 || exceedsBalance ? 'Enter an amount' : buttonTitle)
          }
          variant={isConfirming ? 'save' : 'outline'}
          size="lg"
          fullWidth
          disabled={!canPlace}
          loading={placing}
          onPress={place}
          testID="wager-place"
        />
      }
    >
      <VStack gap="md">
        {subtitle && (
          <Text variant="caption" color="textSecondary">
            {subtitle}
          </Text>
        )}
        {legs && <Legs legs={legs} />}
        <HStack gap="sm" justify="space-between">
          <HStack gap="sm">
            <Text color="textSecondary">{legs ? 'Combined' : 'Price'}</Text>
            <Odds odds={odds} />
          </HStack>
          {onAddLeg && (
            <Button
              title="Add another leg"
              variant="link"
              size="sm"
              onPress={() => onAddLeg(text)}
              testID="wager-add-leg"
            />
          )}
        </HStack>
        <Fieldset gap="sm" isSending={isSending}>
          <HStack justify="space-between">
            <Text variant="label">Stake</Text>
            <Text variant="caption" color={exceedsBalance ? 'negative' : 'textSecondary'}>
              {`${money(balance, marketType)} available`}
            </Text>
          </HStack>
          <Field
            aria-label="Stake"
            variant="number"
            inputMode="decimal"
            placeholder="0.00"
            value={text}
            onChangeText={setText}
            selectTextOnFocus
            returnKeyType="done"
            error={
              exceedsBalance
                ? `That's more than your ${money(balance, marketType)} balance.`
                : undefined
            }
            testID="wager-amount"
          />
          <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
            {QUICK_AMOUNTS.filter(quick => quick <= balance).map(quick => (
              <Chip
                key={quick}
                size="sm"
                label={money(quick, marketType)}
                selected={quick === amount}
                onPress={() => setText(String(quick))}
              />
            ))}
            {balance > 0 && <Chip size="sm" label="Max" onPress={() => setText(String(balance))} />}
          </HStack>
        </Fieldset>
        <Returns amount={amount} odds={odds} marketType={marketType} />
        <Announced isInitiallySilent>
          <Text variant="caption" color={isConfirming ? 'warning' : 'textSecondary'}>
            {isConfirming
              ? 'Tap Confirm to place. This cannot be undone.'
              : 'Wagers are final — once placed, this cannot be removed or changed.'}
          </Text>
        </Announced>
      </VStack>
    </Sheet>
  )
}

/**
 * The divider after the last leg separates the list from the combined odds that follow it.
 */
function Legs({ legs }: { legs: WagerLeg[] }) {
  return (
    <VStack gap="sm">
      {legs.map(({ key, title, subtitle, odds }) => (
        <HStack key={key} gap="sm" justify="space-between">
          <VStack gap="none" flex={1}>
            <Text variant="bodyMedium">{title}</Text>
            {subtitle && (
              <Text variant="caption" color="textSecondary">
                {subtitle}
              </Text>
            )}
          </VStack>
          <Odds odds={odds} />
        </HStack>
      ))}
      <Divider />
    </VStack>
  )
}

/**
 * The odds arrive as American odds and are shown in the format that the hook returns. The
 * formatter is also called when there are none.
 */
function Odds({ odds }: { odds?: number }) {
  const oddsFormat = useOddsFormat()
  return (
    <Text variant="num" color={odds ? 'text' : 'textSecondary'}>
      {formatAmericanAs(odds, oddsFormat)}
    </Text>
  )
}

type ReturnsProps = { amount: number; odds?: number; marketType?: MarketType }

function Returns({ amount, odds, marketType }: ReturnsProps) {
  // This comes before the check on the amount, so a missing price is reported even while the field
  // is empty.
  if (odds === undefined) {
    return (
      <Text color="textSecondary">
        No price on this selection right now, so it cannot be staked.
      </Text>
    )
  }
  if (amount === 0) return null
  // `toWin` leaves out the stake, so it is added for the returns. At +120 a stake of 10 wins 10 *
  // 120 / 100 = 12 and returns 22; at -200 it wins 10 * 100 / 200 = 5 and returns 15.
  const winnings = toWin(amount, odds)
  const currency = currencyOf(marketType)
  return (
    <VStack gap="none">
      <KeyValueRow label="To win" value={<MoneyText amount={winnings} currency={currency} />} />
      <KeyValueRow
        label="Returns"
        value={<MoneyText amount={winnings + amount} currency={currency} />}
      />
    </VStack>
  )
}
