/*
 * Flattens the pages of `useWalletActivity` into lists without duplicates and links their records
 * by ID. An order leads to its transaction, and the transaction to the account that paid. The
 * lookups search only the pages fetched so far, so a missing result can mean that its page isn't
 * loaded yet. `loadMore` extends the lists, and `refresh` fetches the loaded pages again.
 */
import { type ItemOrder, WalletApi } from '@quorvex/api'
import { useWalletActivity } from './queries'

/** The player's wallet orders, with the transactions, accounts and items that they refer to. */
export function useTransactions() {
  const { data, isFetching, isError, hasNextPage, refetch, fetchNextPage } = useWalletActivity()
  const pages = data?.pages ?? []
  const transactions = uniqueByKey(
    'transaction_id',
    pages.flatMap(page => page.transactions ?? []),
  )
  const accounts = uniqueByKey(
    'account_id',
    pages.flatMap(page => page.accounts ?? []),
  )

  // Returns undefined both for an order without a transaction and for one whose transaction isn't
  // in the loaded pages.
  const getTransactionForOrder = ({ transaction_id }: ItemOrder) =>
    transaction_id === undefined
      ? undefined
      : transactions.find(transaction => transaction.transaction_id === transaction_id)
  return {
    transactions,
    orders: uniqueByKey(
      'item_order_id',
      pages.flatMap(page => page.item_orders ?? []),
    ),
    items: uniqueByKey(
      'item_id',
      pages.flatMap(page => page.items ?? []),
    ),
    loading: isFetching,
    hasMore: data === undefined || hasNextPage,
    /** Whether the last fetch failed. */
    hasFailed: isError,
    // With `cancelRefetch: false`, a refresh during a running fetch waits for that fetch instead
    // of starting over. `void` drops the query result, so callers only learn that it has ended.
    refresh: async () => void (await refetch({ cancelRefetch: false })),
    // A list can call this repeatedly while it scrolls. The check ignores calls during any fetch,
    // including a refresh, and after the last page.
    loadMore: () => {
      if (hasNextPage && !isFetching) void fetchNextPage({ cancelRefetch: false })
    },
    getTransactionForOrder,
    // If no transaction is found, `paidBy` is undefined and no account matches.
    getAccountForOrder: (order: ItemOrder) => {
      const paidBy = getTransactionForOrder(order)?.account_id
      return accounts.find(({ account_id }) => account_id === paidBy)
    },
    getDetailsForTransaction: (transactionId: string) =>
      pages
        .flatMap(page => page.transaction_details ?? [])
        .filter(({ transaction_id }) => transaction_id === transactionId),
    // `filter` makes a new array, so sorting here doesn't reorder the shared `transactions`.
    getRecentByAccountId: (accountId: string, count = 5) =>
      transactions
        .filter(({ account_id }) => account_id === accountId)
        .sort((a, b) => Date.parse(b.create_datetime) - Date.parse(a.create_datetime))
        .slice(0, count),
    getTransactionDetail: WalletApi.getTransactionById,
  }
}

/** Removes duplicates: pages overlap when an order is added between two fetches. The later version stays. */
function uniqueByKey<Key extends string, Row extends Record<Key, string>>(
  key: Key,
  rows: Row[],
): Row[] {
  // A Map keeps a key's first position but its last value: rows with the IDs a, b, a give the
  // second a, then b.
  return [...new Map(rows.map(row => [row[key], row])).values()]
}
