import { formatMaxPrice, formatOdds } from '@quorvex/exchange/odds'
import { BALANCE_LABELS, formatMoneyWithMark } from '@quorvex/frame/balance'
import type { BalanceKind, OddsFormat } from '@quorvex/frame/player'
import { formatMoney, HStack, MoneyText, Text } from '@quorvex/ui'
import { useRef } from 'react'
import { View } from 'react-native'
import { SplitBox } from '../SplitBox'
import type { BuyReturn, BuySplit, BuyTerms } from './buying'

type BuyPreviewProps = {
  amount: number
  terms: BuyTerms
  returns: BuyReturn
  /** Set if a part of the order would rest on the book. */
  split: BuySplit | undefined
  balanceKind: BalanceKind
  format: OddsFormat
  /** Opens an explanation of the split below the given view. */
  onExplain: (split: View) => void
}

/** Shows what the order would win, and which part of it would rest on the book. */
export function BuyPreview({
  hasSummary,
  amount,
  terms,
  returns,
  split,
  ...notes
}: BuyPreviewProps & {
  /** `CompactBuyPreview` already shows what the order would win. */
  hasSummary: boolean
}) {
  if (amount <= 0 || terms.price <= 0) return null
  const { shares, profit } = returns
  return (
    <>
      {!hasSummary && (
        <HStack gap="xs" justify="center" style={{ flexWrap: 'wrap' }}>
          <Text color="textSecondary">{`${shares.toFixed(2)} shares`}</Text>
          <Text color="textSecondary">·</Text>
          <Text color="textSecondary">to win</Text>
          <MoneyText amount={profit} tone={profit > 0 ? 'positive' : 'neutral'} />
        </HStack>
      )}
      {split && <SplitNote {...notes} terms={terms} split={split} />}
    </>
  )
}

type CompactBuyPreviewProps = Omit<BuyPreviewProps, 'onExplain'> & {
  /** False while the player edits the price: the keypad may then hide the amount field. */
  isAmountVisible: boolean
}

/** A short version of `BuyPreview` for the space above the keypad. */
export function CompactBuyPreview({
  isAmountVisible,
  amount,
  terms,
  returns,
  split,
  balanceKind,
  format,
}: CompactBuyPreviewProps) {
  if (amount <= 0 || terms.price <= 0) return null
  const { shares, profit, averagePrice } = returns
  const { mark } = BALANCE_LABELS[balanceKind]
  const size = isAmountVisible ? `${shares.toFixed(2)} shares` : formatMoneyWithMark(amount, mark)
  const fills = split && formatMoneyWithMark(split.fills, mark)
  const rests =
    split &&
    `${formatMoneyWithMark(split.rests, mark)} rests at ${formatOdds(1 - terms.price, format)}`
  return (
    <>
      <Text align="center">
        {`${size} at ${formatOdds(averagePrice, format)} · to win ${formatMoney(profit)}`}
      </Text>
      {split && (
        <Text variant="caption" color="warning" align="center">
          {split.fills > 0 ? `Splits in two: ${fills} fills now, ${rests}` : rests}
        </Text>
      )}
    </>
  )
}

type SplitNoteProps = Omit<BuyPreviewProps, 'amount' | 'returns' | 'split'> & { split: BuySplit }

function SplitNote({ terms, split, balanceKind, format, onExplain }: SplitNoteProps) {
  const box = useRef<View>(null)
  const { mark } = BALANCE_LABELS[balanceKind]
  const fills = formatMoneyWithMark(split.fills, mark)
  const rests = formatMoneyWithMark(split.rests, mark)
  const fillPrice = formatOdds(terms.ceiling, format)
  // A resting buy appears on the book as an offer of the opposite outcome.
  const restPrice = formatOdds(1 - terms.price, format)
  const isSplit = split.fills > 0
  const maxPriceText = terms.hasCollar ? ` · fills ${formatMaxPrice(terms.ceiling, format)}` : ''
  return (
    <View ref={box}>
      <SplitBox
        label={`${fills} fills now, ${rests} rests. Why?`}
        now={isSplit ? { caption: 'Fills now', price: fillPrice, detail: fills } : undefined}
        rest={
          isSplit
            ? { caption: 'Rests at', price: restPrice, detail: rests + maxPriceText }
            : {
                caption: 'Your order rests at',
                price: restPrice,
                detail: `${rests} · nothing is available at ${fillPrice} right now`,
              }
        }
        onPress={() => box.current && onExplain(box.current)}
      />
    </View>
  )
}
