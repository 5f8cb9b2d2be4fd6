import type { MarketType, OrderContextHash } from '@quorvex/api'
import { payoutOf } from '@quorvex/exchange/holdings'
import { buyPrice, currencyOf, roundToCents } from '@quorvex/exchange/money'
import { formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import { usePrice, useWatchPrices } from '@quorvex/frame/realtime'
import { HStack, KeyValueRow, MoneyText, Text } from '@quorvex/ui'
import { View } from 'react-native'
import { centsText } from '../terms'

type StakesProps = { amount: number; price: number; marketType?: MarketType }

/** The player's stake, and what they win with it. */
export function Stakes({ amount, price, marketType }: StakesProps) {
  const currency = currencyOf(marketType)
  const payout = payoutOf(amount, price)
  const profit = Math.max(0, payout - amount)
  return (
    <>
      <KeyValueRow
        label="You put up"
        value={<MoneyText amount={amount} currency={currency} size="numSm" />}
      />
      <KeyValueRow
        label="You win"
        value={
          <HStack gap="xs">
            <MoneyText amount={payout} currency={currency} size="numSm" />
            <Text variant="caption" color="textSecondary">{`(+${profit.toFixed(2)})`}</Text>
          </HStack>
        }
      />
    </>
  )
}

/** The outcome's current price in the order book. Shown only while somebody offers one. */
export function MarketPrice({ hash }: { hash: OrderContextHash }) {
  useWatchPrices([hash])
  const bestPrice = usePrice(hash)?.best_price
  const price = usePriceText(buyPrice(bestPrice ?? 0))
  if (bestPrice === undefined) return null
  return (
    <KeyValueRow
      label="Market now"
      value={
        <Text variant="caption" color="textSecondary" numeric>
          {price}
        </Text>
      }
    />
  )
}

/**
 * Keeps the space of `MarketPrice` free while it isn't shown. Otherwise, the buttons of all cards below would
 * move when somebody offers a price.
 */
export function MarketPriceSpace({ hash }: { hash: OrderContextHash }) {
  if (usePrice(hash)?.best_price !== undefined) return null
  return (
    <View aria-hidden style={{ opacity: 0 }}>
      <KeyValueRow label="" value={<Text variant="caption">—</Text>} />
    </View>
  )
}

/**
 * Formats a price in cents, the unit of head-to-heads, followed by the same
 * price in the player's odds format.
 */
export function usePriceText(price: number): string {
  return `${centsText(price)} · ${formatOdds(roundToCents(price), useOddsFormat())}`
}
