/*
 * Draws the card with the portfolio's totals. The result of `useMarketValue` decides what the
 * headline shows: with live prices, the market value, its change and a comparison with cost;
 * without them, the amount at stake. The smaller figures are built once and shared by both
 * layouts: beside the headline on desktop, and in two columns below it elsewhere.
 */
import type { PortfolioEntry } from '@quorvex/api'
import { type HoldingTotals, type MarketValue, useMarketValue } from '@quorvex/exchange/holdings'
import {
  Card,
  Divider,
  formatMoney,
  HStack,
  MoneyText,
  StatTile,
  spacing,
  Text,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'

type PortfolioSummaryProps = {
  totals: HoldingTotals
  entries: PortfolioEntry[]
}

/** The totals of the portfolio, at live prices where there are any. */
export function PortfolioSummary({ totals, entries }: PortfolioSummaryProps) {
  const { isDesktop } = useBreakpoint()
  const market = useMarketValue(entries)
  const { invested, toWin, working, openOrders, positions } = totals
  // Without a market value the first element is a falsy value instead of a tile. React draws
  // nothing for it in the desktop row, but the narrow layout has to skip it, or it would leave an
  // empty half-width cell.
  const stats = [
    // Without live prices, this amount is already the headline.
    market && <StatTile key="stake" label="At stake" value={formatMoney(invested)} />,
    <StatTile key="win" label="To win" value={formatMoney(toWin)} />,
    <StatTile
      key="working"
      label="Working"
      value={formatMoney(working)}
      hint={openOrders > 0 ? `${openOrders} ${openOrders === 1 ? 'order' : 'orders'}` : undefined}
    />,
    <StatTile key="positions" label="Positions" value={positions} />,
  ]
  const headline = <Headline market={market} invested={invested} />

  if (isDesktop) {
    return (
      <Card>
        <HStack gap="2xl">
          {headline}
          <HStack flex={1} gap="xl" align="flex-start" justify="flex-end" style={WRAP}>
            {stats}
          </HStack>
        </HStack>
      </Card>
    )
  }
  return (
    <Card gap="lg">
      {headline}
      <Divider />
      <View style={{ ...WRAP, flexDirection: 'row', rowGap: 12 }}>
        {stats.map((stat, index) => stat && <HalfWidth key={index}>{stat}</HalfWidth>)}
      </View>
    </Card>
  )
}

const WRAP = { flexWrap: 'wrap' } as const

/** Takes half of the width. An amount that is too long for it gets a line of its own. */
function HalfWidth({ children }: { children: ReactNode }) {
  return <View style={{ minWidth: '50%', paddingRight: spacing.sm }}>{children}</View>
}

type HeadlineProps = { market: MarketValue | undefined; invested: number }

/**
 * The fallback to `invested` uses `??`, so a portfolio whose market value is 0 shows 0 and not its
 * cost.
 */
function Headline({ market, invested }: HeadlineProps) {
  return (
    <VStack gap="none">
      <Text variant="caption" color="textSecondary">
        {market ? 'Portfolio value' : 'At stake'}
      </Text>
      <MoneyText amount={market?.value ?? invested} size="numLg" />
      {market ? (
        <HStack gap="xs" align="baseline">
          <MoneyText
            amount={market.delta}
            size="numSm"
            tone="auto"
            showSign
            style={{ flexShrink: 0 }}
          />
          <Text variant="caption" color="textSecondary" style={{ flexShrink: 1 }}>
            {costText(market, invested)}
          </Text>
        </HStack>
      ) : (
        <Text variant="caption" color="textSecondary">
          across your open positions
        </Text>
      )}
    </VStack>
  )
}

function costText({ delta, unpriced }: MarketValue, invested: number): string {
  // `delta` is compared only with the cost of what has a price. With 100 invested, 20 of it
  // unpriced and a delta of 8, the cost is 80 and the text starts with "10.0% vs cost", followed
  // by the unpriced 20.
  const cost = invested - unpriced
  // If nothing has a price the cost is 0, so the percentage is left out instead of dividing by
  // zero.
  const compared = cost > 0 ? `${formatPercent(delta / cost)} vs cost` : 'vs cost'
  return unpriced > 0 ? `${compared} · ${formatMoney(unpriced)} without a price` : compared
}

/** Uses the same minus sign as the amount beside it. */
function formatPercent(share: number): string {
  // A share of -0.052 becomes "−5.2%". The only hyphen is the leading sign, so replacing the first
  // match is enough.
  return `${(share * 100).toFixed(1)}%`.replace('-', '−')
}
