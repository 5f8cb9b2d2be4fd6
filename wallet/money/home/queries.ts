import { WalletApi, type WalletOrdersPage } from '@quorvex/api'
import { useAccountQuery, walletKeys } from '@quorvex/frame/player'
import { FEED_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useInfiniteQuery } from '@tanstack/react-query'
import { readNumber } from '../rules/amounts'

export const shellKeys = {
  orders: [...walletKeys.all, 'orders'],
  depositLimit: [...walletKeys.all, 'limits', 'deposit'],
  withdrawLimit: [...walletKeys.all, 'limits', 'withdraw'],
}

const LIMITS_FRESH_MS = 300_000

export function useDepositLimit() {
  return useAccountQuery({
    queryKey: shellKeys.depositLimit,
    queryFn: WalletApi.getMyDepositLimit,
    select: answer => answer.player_deposit_limit ?? answer.deposit_limit,
    staleTime: LIMITS_FRESH_MS,
  })
}

export function useWithdrawLimit() {
  return useAccountQuery({
    queryKey: shellKeys.withdrawLimit,
    queryFn: WalletApi.getMyWithdrawLimit,
    select: answer => answer.player_withdraw_limit ?? answer.withdraw_limit,
    staleTime: LIMITS_FRESH_MS,
  })
}

const FULL_PAGE = 10

export function useWalletActivity() {
  const { authenticated } = useApi()
  return useInfiniteQuery({
    queryKey: shellKeys.orders,
    queryFn: ({ pageParam }) => WalletApi.getMyOrders(pageParam),
    initialPageParam: 0,
    getNextPageParam: (last, pages) =>
      (last.item_orders?.length ?? 0) >= FULL_PAGE ? pages.length : undefined,
    enabled: authenticated,
    staleTime: 30_000,
    ...FEED_QUERY_OPTIONS,
  })
}

export type WalletActivityRow = {
  item_order_id: string
  description: string
  total_amount: number
  status: string
  create_datetime: string
}

/** One row an order, also when the list moved between two pages and shows it on both. */
export function flattenActivity(pages: WalletOrdersPage[] = []): WalletActivityRow[] {
  const rows = new Map<string, WalletActivityRow>()
  for (const order of pages.flatMap(page => page.item_orders ?? [])) {
    const id = String(order.item_order_id)
    if (rows.has(id)) continue
    rows.set(id, {
      item_order_id: id,
      description: order.description || 'Wallet transaction',
      total_amount: readNumber(order.total_amount),
      status: String(order.status ?? ''),
      create_datetime: order.create_datetime,
    })
  }
  return [...rows.values()]
}
