/*
 * Shows the loaded orders as cards, with controls for refreshing, retrying and loading more. The
 * hook useTransactions holds the data and its loading state, and this component derives from them
 * which control is visible. A press on a card gathers the order's payment, account and details and
 * passes them on as one selection.
 */
import type {
  ItemOrder,
  PaymentAccount,
  PaymentTransaction,
  TransactionDetailLine,
} from '@quorvex/api'
import { getAccountDisplayLabel, useTransactions } from '@quorvex/wallet/core'
import { Button, Text, useTheme, View } from '@quorvex/wallet/kit'
import { ActivityIndicator } from 'react-native'
import { LoadingError } from '../LoadingError'
import { TransactionCard } from './TransactionCard'

/** An order with the records that belong to it. */
export type OrderSelection = {
  /**
   * The order is certain to be there, while the payment and the account may not be found.
   */
  order: ItemOrder
  transaction?: PaymentTransaction
  account?: PaymentAccount
  details: TransactionDetailLine[]
}

type TransactionListProps = { onOrderPress?: (selection: OrderSelection) => void }

/** All orders of the player's wallet, newest first. */
export function TransactionList({ onOrderPress }: TransactionListProps) {
  const { theme } = useTheme()
  const history = useTransactions()
  const { orders, loading, hasMore, hasFailed } = history

  // The related records are looked up at the time of the press. An order without a transaction id
  // gets an empty list of details.
  const select = (order: ItemOrder) =>
    onOrderPress?.({
      order,
      transaction: history.getTransactionForOrder(order),
      account: history.getAccountForOrder(order),
      details: order.transaction_id ? history.getDetailsForTransaction(order.transaction_id) : [],
    })
  // While loading, the spinner replaces the error, the empty text and the Load More button, but
  // loaded cards stay. After a failure Load More is hidden and the retry takes its place: it
  // continues with loadMore if orders are present, and otherwise starts over with refresh.
  return (
    <View gap="sm">
      <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
        <Text variant="label" color="secondary">
          Transaction History
        </Text>
        <Button variant="ghost" size="sm" disabled={loading} onPress={() => void history.refresh()}>
          Refresh
        </Button>
      </View>
      {orders.map(order => {
        // Without an account the label stays undefined, and the card shows just the date.
        const account = history.getAccountForOrder(order)
        return (
          <TransactionCard
            key={order.item_order_id}
            order={order}
            accountLabel={account && getAccountDisplayLabel(account)}
            onPress={select}
          />
        )
      })}
      {hasFailed && !loading ? (
        <LoadingError
          text="Unable to load your transactions"
          onRetry={orders.length > 0 ? history.loadMore : history.refresh}
        />
      ) : (
        orders.length === 0 &&
        !loading && (
          <Text color="secondary" center style={{ padding: 24 }}>
            No transactions yet.
          </Text>
        )
      )}
      {loading && <ActivityIndicator size="small" color={theme.colors.primary.default} />}
      {hasMore && !hasFailed && !loading && orders.length > 0 && (
        <Button
          variant="ghost"
          size="sm"
          onPress={history.loadMore}
          style={{ alignSelf: 'center' }}
        >
          Load More
        </Button>
      )}
    </View>
  )
}
