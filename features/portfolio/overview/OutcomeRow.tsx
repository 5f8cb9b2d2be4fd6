/*
 * Renders one outcome as a line with its position and, below it, a line for each open order. The
 * quote is read once per outcome and serves both the text with the possible sale price and the
 * value on the right. The odds format is read once too and handed down to the order lines.
 * Pressing a line opens the page of an order, where its details are.
 */
import type { PortfolioEntry, PriceQuote } from '@quorvex/api'
import { isHeld } from '@quorvex/exchange/books'
import { currentValue, type OpenOrderRow, openOrdersOf, useQuote } from '@quorvex/exchange/holdings'
import { formatContractCount, sellPrice } from '@quorvex/exchange/money'
import { formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import { isSellable } from '@quorvex/exchange/orders'
import type { OddsFormat } from '@quorvex/frame/player'
import { PressArea } from '@quorvex/platform/PressArea'
import { formatMoney, Icon, MoneyText, spacing, Text, VStack } from '@quorvex/ui'
import { View } from 'react-native'
import { orderPage } from '../orderPage'

/**
 * Used by the outcome's line and by those of its orders, so that they align; the minimum height
 * keeps lines with little text tall enough to press.
 */
const ROW_STYLE = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: spacing.md,
  minHeight: 44,
} as const

/** An outcome on which the player has a position or orders. It links to the page of the order. */
export function OutcomeRow({ entry }: { entry: PortfolioEntry }) {
  const oddsFormat = useOddsFormat()
  const quote = useQuote(entry.order_context_hash)
  const orders = openOrdersOf(entry)
  // The first position's order wins over the first open order. An outcome with neither gets no
  // link and is drawn as a plain view.
  const orderId = entry.positions?.[0]?.order_id ?? orders[0]?.order_id
  // Built once, because the same content goes into either a plain view or a pressable link.
  const outcome = (
    <>
      <VStack gap="none" flex={1}>
        <Text variant="bodyMedium">{entry.title}</Text>
        <Text variant="caption" color="textSecondary" numeric>
          {isHeld(entry) ? positionText(entry, quote, oddsFormat) : 'No position'}
        </Text>
      </VStack>
      {isHeld(entry) && <PositionValue entry={entry} quote={quote} />}
      <Icon name="chevron-right" size={16} color="textTertiary" />
    </>
  )
  return (
    <VStack gap="xs">
      {orderId === undefined ? (
        <View style={ROW_STYLE}>{outcome}</View>
      ) : (
        <PressArea href={orderPage(orderId)} style={ROW_STYLE}>
          {outcome}
        </PressArea>
      )}
      {orders.map(order => (
        <WorkingOrder key={order.order_id} order={order} oddsFormat={oddsFormat} />
      ))}
    </VStack>
  )
}

function positionText(
  entry: PortfolioEntry,
  quote: PriceQuote | undefined,
  oddsFormat: OddsFormat,
): string {
  const { contracts = 0, position_price } = entry
  const held = `${formatContractCount(contracts)} @ ${formatOdds(position_price, oddsFormat)}`
  const bid = quote?.best_bid
  // A missing bid or a bid of 0 leaves out the sale part, as does an entry that can't be sold;
  // then just the count and the odds of the position remain.
  return bid && isSellable(entry)
    ? `${held} · sell ${formatOdds(sellPrice(bid), oddsFormat)}`
    : held
}

type PositionValueProps = { entry: PortfolioEntry; quote: PriceQuote | undefined }

/** The current value of the position or, without a price, what it can win. */
function PositionValue({ entry, quote }: PositionValueProps) {
  // A value of 0 is kept and captioned “value”, because only a missing one falls back to the
  // potential winnings.
  const value = currentValue(entry, quote)
  return (
    <VStack gap="none" align="flex-end">
      <MoneyText amount={value ?? entry.potential_winnings} />
      <Text variant="caption" color="textSecondary">
        {value === undefined ? 'to win' : 'value'}
      </Text>
    </VStack>
  )
}

type WorkingOrderProps = { order: OpenOrderRow; oddsFormat: OddsFormat }

function WorkingOrder({ order, oddsFormat }: WorkingOrderProps) {
  const { order_id, kind, amount, price, order_type } = order
  // Limit orders get a suffix below; for other types the amount and odds stand alone.
  const terms = `${formatMoney(amount)} at ${formatOdds(price, oddsFormat)}`
  return (
    <PressArea href={orderPage(order_id)} style={ROW_STYLE}>
      <Icon name="clock" size={16} color="info" />
      <VStack gap="none" flex={1}>
        <Text variant="caption">{kind === 'sell' ? 'Selling · working' : 'Buying · working'}</Text>
        <Text variant="caption" color="textSecondary" numeric>
          {order_type === 'limit' ? `${terms} · limit` : terms}
        </Text>
      </VStack>
      <Text variant="label" color="link">
        Manage
      </Text>
    </PressArea>
  )
}
