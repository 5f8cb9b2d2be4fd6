/*
 * Lists the open sell orders of a position, each with its size, its price, what it would bring in
 * and a button to cancel it. Without sales it renders nothing.
 */
import type { Id, MarketType, RestingOrder } from '@quorvex/api'
import { formatContracts } from '@quorvex/exchange/money'
import { formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import { Card, formatMoney, HStack, Text, VStack } from '@quorvex/ui'
import { CancelButton } from './CancelButton'

type WorkingSalesProps = {
  /** The title of the outcome that is being sold. */
  title: string | undefined
  /**
   * The open amount is a number of contracts here, and the price is what one contract brings in: 5
   * contracts at 0.6 make $3.00.
   */
  sales: RestingOrder[]
  /** The order in the page's URL, which may be one of the sales. */
  requestedId: Id | undefined
  marketType: MarketType | undefined
}

/**
 * Rows are keyed by order ID, not by position in the list. When one sale fills, the buttons of the
 * others stay mounted and so does a confirmation opened from them. The requested ID is compared as
 * a string, because one ID may be a number and the other a string.
 */
export function WorkingSales({ title, sales, requestedId, marketType }: WorkingSalesProps) {
  const oddsFormat = useOddsFormat()
  if (sales.length === 0) return null
  return (
    <Card gap="md">
      <VStack gap="none">
        <Text variant="bodyMedium">
          {sales.length === 1 ? 'Sale working' : `Sales working · ${sales.length}`}
        </Text>
        <Text variant="caption" color="textSecondary">
          {`On ${title} · cancelling returns the contracts to your position`}
        </Text>
      </VStack>
      {sales.map(({ order_id, open_amt: contracts = 0, price }) => (
        <HStack key={order_id}>
          <VStack gap="none" flex={1}>
            <Text variant="num">
              {`${formatContracts(contracts)} at ${formatOdds(price, oddsFormat)}`}
            </Text>
            <Text variant="caption" color="textSecondary">
              {String(order_id) === String(requestedId) && 'This sale · '}
              {`${formatMoney(contracts * price)} if it fills`}
            </Text>
          </VStack>
          <CancelButton
            orderId={order_id}
            marketType={marketType}
            kind="sale"
            title="Cancel"
            variant="outline"
            size="sm"
          />
        </HStack>
      ))}
    </Card>
  )
}
