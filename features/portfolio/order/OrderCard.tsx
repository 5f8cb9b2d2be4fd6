/*
 * Sums up an order in a card: its title and status badge, then its price, its amounts and, if the
 * player holds a position, what that position is worth. The wording differs for challenges, which
 * are sent and accepted rather than placed and filled. Labels and badge come from the order state
 * helpers, so this component only decides which rows to show.
 */
import type { ActivityOrder, OrderActivity, OrderActivityEvent } from '@quorvex/api'
import { isHeld } from '@quorvex/exchange/books'
import { formatContractCount } from '@quorvex/exchange/money'
import { formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import { ExpiryRow } from '@quorvex/exchange/orders'
import {
  Badge,
  Card,
  Divider,
  FirstLine,
  HStack,
  KeyValueRow,
  MoneyText,
  Text,
  VStack,
} from '@quorvex/ui'
import { type OrderState, remainderLabel, statusBadge } from './orderState'

type OrderCardProps = {
  order: ActivityOrder
  entry: OrderActivity['entry']
  state: OrderState
  activity: OrderActivityEvent[]
}

/**
 * Types that aren't listed, and orders without a type, are shown as "Market".
 */
const ORDER_TYPES: Record<string, string> = { h2h: 'Challenge', limit: 'Limit' }

/**
 * The badge needs the activity as well as the order, because only an event tells that the order
 * has settled. The expiry is shown while the order can still fill or be accepted. The last two
 * rows describe the position of the entry, which can differ from what this order bought, so they
 * use the contracts and price of the entry.
 */
export function OrderCard({ order, entry, state, activity }: OrderCardProps) {
  const oddsFormat = useOddsFormat()
  const { isChallenge, isOpen, isPendingChallenge } = state
  // Undefined hides the row for the unfilled amount. A cancelled limit order with 4 filled and 6
  // open gives "Never filled" beside the 6, while an open amount of 0.005 or less gives no row.
  const remainder = remainderLabel(order, state)
  const orderType = ORDER_TYPES[order.order_type ?? ''] ?? 'Market'
  return (
    <Card gap="sm">
      <HStack align="flex-start">
        <VStack flex={1} style={{ gap: 2 }}>
          <Text variant="h3">{order.title}</Text>
          {order.market_description && (
            <Text variant="caption" color="textSecondary">
              {order.market_description}
            </Text>
          )}
        </VStack>
        <FirstLine of="h3">
          <Badge {...statusBadge(order, isOpen, activity)} />
        </FirstLine>
      </HStack>
      <Divider />
      <VStack gap="none">
        <KeyValueRow
          label={isChallenge ? 'Sent' : 'Placed'}
          value={`${orderType} · ${formatOdds(order.price, oddsFormat)}`}
        />
        <KeyValueRow
          label={isChallenge ? 'Stake' : 'Order size'}
          value={<MoneyText amount={order.initial_amt} />}
        />
        <KeyValueRow
          label={isChallenge ? 'Accepted' : 'Filled'}
          value={
            <MoneyText
              amount={order.called_amt}
              tone={(order.called_amt ?? 0) > 0 ? 'neutral' : 'secondary'}
            />
          }
        />
        {remainder && (
          <KeyValueRow
            label={remainder}
            value={<MoneyText amount={order.open_amt} tone="secondary" />}
          />
        )}
        {(isOpen || isPendingChallenge) && <ExpiryRow end={order.expire_datetime} />}
        {entry && isHeld(entry) && (
          <>
            <KeyValueRow
              label="Position now"
              value={`${formatContractCount(entry.contracts ?? 0)} @ ${formatOdds(entry.position_price, oddsFormat)}`}
            />
            <KeyValueRow label="To win" value={<MoneyText amount={entry.potential_winnings} />} />
          </>
        )}
      </VStack>
    </Card>
  )
}
