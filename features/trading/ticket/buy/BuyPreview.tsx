import { formatOdds } from '@quorvex/exchange/odds'
import { BALANCE_KINDS } from '@quorvex/frame/balance'
import type { ActiveBalance, OddsFormat } from '@quorvex/frame/player'
import { formatMoney, HStack, MoneyText, Text } from '@quorvex/ui'
import { useState } from 'react'
import { ceilingWords, collarText } from '../collar'
import { type BuySplit, type BuyTerms, returnOf } from './buying'
import { SplitBox } from './SplitBox'

type BuyPreviewProps = {
  amount: number
  terms: BuyTerms
  /** Given when a part of the order would rest. */
  split: BuySplit | undefined
  balanceKind: ActiveBalance['kind']
  collar: number
  format: OddsFormat
}

/** What the order would win, and what of it would wait. */
export function BuyPreview({ amount, terms, split, ...notes }: BuyPreviewProps) {
  if (amount <= 0 || terms.price <= 0) return null
  const { shares, profit } = returnOf(amount, terms.price)
  return (
    <>
      <HStack gap="xs" justify="center">
        <Text color="textSecondary">{`${shares.toFixed(2)} shares`}</Text>
        <Text color="textSecondary">·</Text>
        <Text color="textSecondary">to win</Text>
        <MoneyText amount={profit} tone={profit > 0 ? 'positive' : 'neutral'} />
      </HStack>
      {split && <SplitNote {...notes} terms={terms} split={split} />}
    </>
  )
}

type SplitNoteProps = Omit<BuyPreviewProps, 'amount' | 'split'> & { split: BuySplit }

function SplitNote({ terms, split, balanceKind, collar, format }: SplitNoteProps) {
  const [isExplained, setIsExplained] = useState(false)
  const { price, ceiling, hasCollar } = terms
  const { mark } = BALANCE_KINDS[balanceKind]
  const fills = formatMoney(split.fills).replace('$', mark)
  const rests = formatMoney(split.rests).replace('$', mark)
  const fillPrice = formatOdds(ceiling, format)
  const restPrice = formatOdds(1 - price, format)
  const isSplit = split.fills > 0
  return (
    <SplitBox
      label={`${fills} fills now, ${rests} rests. Why?`}
      now={isSplit ? { caption: 'Fills now', price: fillPrice, detail: fills } : undefined}
      rest={
        isSplit
          ? { caption: 'Rests at', price: restPrice, detail: rests }
          : {
              caption: 'Your order rests at',
              price: restPrice,
              detail: `${rests} · nothing is available at ${fillPrice} right now`,
            }
      }
      isExpanded={isExplained}
      onPress={() => setIsExplained(!isExplained)}
    >
      {isExplained && (
        <Text variant="caption" color="textSecondary">
          {[
            `There is only ${formatMoney(split.offered)} resting at this price right now, so ${fills} of your order fills immediately.`,
            `The other ${rests} becomes your own offer on the other side, at ${restPrice}. It works until someone takes it or it expires, and you can cancel it any time from your portfolio.`,
            hasCollar &&
              `It keeps its ${collarText(collar)} collar while it rests, so it can still fill ${ceilingWords(ceiling, format)}.`,
          ]
            .filter(Boolean)
            .join('\n\n')}
        </Text>
      )}
    </SplitBox>
  )
}
