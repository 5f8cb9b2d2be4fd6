/*
 * Shows the traded prices of two opposite outcomes as a legend above a chart, with a caption row
 * below. The picked trade is the state that ties them together: the chart sets it, and the legend
 * and captions switch to its price and time. Without a pick, they fall back to the summary's last
 * price and to the labels of the chart's axis. Dollar totals and the price change are held back
 * until the volume is large enough.
 */
import type { TradeHistory } from '@quorvex/api'
import { formatWholeDollars } from '@quorvex/exchange/money'
import { formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import { formatLocalDate } from '@quorvex/frame/dates'
import { Card, FirstLine, HStack, radius, Text, useTheme } from '@quorvex/ui'
import { useState } from 'react'
import { View } from 'react-native'
import type { TradePoint } from './historyChart'
import { PriceChart } from './PriceChart'

type Summary = NonNullable<TradeHistory['summary']>

type TradedPricesProps = {
  summary: Summary
  /** Oldest first. */
  trades: [TradePoint, ...TradePoint[]]
  title: string
  oppositeTitle: string
}

/** The price chart, with a legend that shows the latest prices, or those at the point that is touched. */
export function TradedPrices({ summary, trades, title, oppositeTitle }: TradedPricesProps) {
  const { colors } = useTheme().theme
  // Holds the trade rather than its index, because the legend and the captions read its fields
  // directly.
  const [picked, setPicked] = useState<TradePoint>()
  // The opposite price is derived from this one, so a trade at 0.62 shows 0.62 and 0.38. If there
  // is no last price, both stay undefined instead of the second becoming NaN.
  const price = picked ? picked.price : summary.last
  return (
    <Card padding="md" gap="md">
      <HStack gap="lg" style={{ flexWrap: 'wrap', rowGap: 4 }}>
        <HStack gap="sm" style={{ maxWidth: '100%', flexWrap: 'wrap', rowGap: 0 }}>
          <LegendItem color={colors.primary} title={title} price={price} />
          <Change summary={summary} />
        </HStack>
        <LegendItem
          color={colors.textTertiary}
          title={oppositeTitle}
          price={price === undefined ? undefined : 1 - price}
        />
      </HStack>
      <PriceChart trades={trades} title={title} picked={picked} onPick={setPicked} />
      {picked ? (
        <PickedTrade trade={picked} showsAmount={showsTotals(summary)} />
      ) : (
        <Captions texts={[formatLocalDate(trades[0].at, 'day'), '50¢ even', 'now']} />
      )}
    </Card>
  )
}

/** Whether enough was traded to show totals. Small ones say more about single players than the market. */
export function showsTotals({ volume = 0 }: Summary): boolean {
  // Exactly 100 is enough, and a missing volume counts as 0. The header of the price history uses
  // this test too, so totals appear or disappear everywhere at once.
  return volume >= 100
}

type LegendItemProps = {
  color: string
  title: string
  price: number | undefined
}

function LegendItem({ color, title, price }: LegendItemProps) {
  const format = useOddsFormat()
  return (
    <HStack gap="sm" align="flex-start" style={{ maxWidth: '100%' }}>
      <FirstLine of="num">
        <View style={{ width: 12, height: 3, borderRadius: radius.xs, backgroundColor: color }} />
      </FirstLine>
      <HStack gap="sm" style={{ flexShrink: 1, flexWrap: 'wrap', rowGap: 0 }}>
        <Text variant="caption" color="textSecondary" style={{ flexShrink: 1 }}>
          {title}
        </Text>
        <Text variant="num">{formatOdds(price, format)}</Text>
      </HStack>
    </HStack>
  )
}

function Change({ summary }: { summary: Summary }) {
  const { change = 0, trades = 0 } = summary
  // Rounding comes before the test for zero, so a change of 0.004 shows nothing rather than "0¢",
  // while 0.034 shows "+3¢". A negative number brings its own sign, so only the plus is added
  // below.
  const cents = Math.round(change * 100)
  if (!showsTotals(summary) || cents === 0) return null
  return (
    <Text variant="caption" color={cents > 0 ? 'positive' : 'negative'}>
      {cents > 0 && '+'}
      {cents}¢ over {trades} trades
    </Text>
  )
}

type PickedTradeProps = { trade: TradePoint; showsAmount: boolean }

function PickedTrade({ trade, showsAmount }: PickedTradeProps) {
  const format = useOddsFormat()
  const { amt = 0, price } = trade
  // A trade without an amount, or with an amount of 0, leaves out the dollars even where totals
  // are shown.
  const what = showsAmount && amt > 0 ? `${formatWholeDollars(amt)} traded at` : 'Traded at'
  return (
    <Captions
      texts={[formatLocalDate(trade.at, 'dayTime'), `${what} ${formatOdds(price, format)}`]}
    />
  )
}

/**
 * The texts double as React keys, so those of one row must differ from each other.
 */
function Captions({ texts }: { texts: string[] }) {
  return (
    <HStack justify="space-between">
      {texts.map(text => (
        <Text key={text} variant="caption" color="textSecondary">
          {text}
        </Text>
      ))}
    </HStack>
  )
}
