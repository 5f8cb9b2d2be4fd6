import {
  type CatalogItem,
  type ItemOrder,
  type PaymentAccount,
  type PaymentTransaction,
  type TransactionDetailLine,
  WalletApi,
  type WalletOrdersPage,
} from '@quorvex/api'
import { useRef, useState } from 'react'

const FULL_PAGE = 10

type History = {
  orders: ItemOrder[]
  items: CatalogItem[]
  transactions: PaymentTransaction[]
  accounts: PaymentAccount[]
  details: TransactionDetailLine[]
  hasMore: boolean
  nextPage: number
}

const NOTHING: History = {
  orders: [],
  items: [],
  transactions: [],
  accounts: [],
  details: [],
  hasMore: true,
  nextPage: 0,
}

/** A history of one's own for each screen that asks. Nothing loads before `refresh` is called. */
export function useTransactions() {
  const [history, setHistory] = useState(NOTHING)
  const [loading, setLoading] = useState(false)
  const [hasFailed, setHasFailed] = useState(false)
  const isLoading = useRef(false)

  const load = async (before: History) => {
    if (isLoading.current || !before.hasMore) return
    isLoading.current = true
    setLoading(true)
    try {
      setHistory(withPage(before, await WalletApi.getMyOrders(before.nextPage)))
      setHasFailed(false)
    } catch (error) {
      const message = error instanceof Error ? error.message : ''
      console.warn('[useTransactions] fetchOrders failed:', message)
      setHasFailed(true)
    }
    isLoading.current = false
    setLoading(false)
  }

  const { orders, items, transactions, accounts, details, hasMore } = history
  const getTransactionForOrder = ({ transaction_id }: ItemOrder) =>
    transaction_id === undefined
      ? undefined
      : transactions.find(held => held.transaction_id === transaction_id)
  return {
    orders,
    items,
    loading,
    hasMore,
    /** The last page asked for didn't come. */
    hasFailed,
    refresh: () => load(NOTHING),
    loadMore: () => void load(history),
    getTransactionForOrder,
    getAccountForOrder: (order: ItemOrder) => {
      const paidBy = getTransactionForOrder(order)?.account_id
      return accounts.find(({ account_id }) => account_id === paidBy)
    },
    getDetailsForTransaction: (transactionId: string) =>
      details.filter(({ transaction_id }) => transaction_id === transactionId),
    getRecentByAccountId: (accountId: string, count = 5) =>
      transactions
        .filter(({ account_id }) => account_id === accountId)
        .sort((a, b) => Date.parse(b.create_datetime) - Date.parse(a.create_datetime))
        .slice(0, count),
    getTransactionDetail: WalletApi.getTransactionById,
  }
}

function withPage(before: History, page: WalletOrdersPage): History {
  const orders = page.item_orders ?? []
  return {
    orders: [...before.orders, ...orders],
    items: merged('item_id', before.items, page.items),
    transactions: merged('transaction_id', before.transactions, page.transactions),
    accounts: merged('account_id', before.accounts, page.accounts),
    details: [...before.details, ...(page.transaction_details ?? [])],
    hasMore: orders.length >= FULL_PAGE,
    nextPage: before.nextPage + 1,
  }
}

/** The newer record takes the place of the one held. */
function merged<Key extends string, Row extends Record<Key, string>>(
  key: Key,
  held: Row[],
  arrived: Row[] = [],
): Row[] {
  return [...new Map([...held, ...arrived].map(row => [row[key], row])).values()]
}
