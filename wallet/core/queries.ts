/*
 * Defines the queries that read the player's wallet settings, limits, orders and addresses. Each
 * hook ties a query key to an API call and to the time for which the data counts as fresh. Where a
 * response can have several shapes, `select` settles on one, so callers needn't know them. Orders
 * are the exception: they arrive in pages, and callers get those pages as they are.
 */
import {
  type DepositLimit,
  getMyAddresses,
  type PlayerAddress,
  WalletApi,
  type WithdrawLimit,
} from '@quorvex/api'
import { useAccountQuery, walletKeys } from '@quorvex/frame/player'
import { FEED_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useInfiniteQuery } from '@tanstack/react-query'

export const addressKeys = {
  mine: ['addresses', 'mine'] as const,
}

export function useWalletSettingsQuery() {
  return useAccountQuery({
    queryKey: walletKeys.settings,
    queryFn: WalletApi.getWalletSettings,
    select: response => response.wallet_settings,
    staleTime: 60_000,
  })
}

const LIMITS_OPTIONS = { staleTime: 300_000 }

export function useDepositLimit() {
  return useAccountQuery({
    queryKey: [...walletKeys.limits, 'deposit'],
    queryFn: WalletApi.getMyDepositLimit,
    // `player_deposit_limit` wins over `deposit_limit`. If both are missing, the response itself
    // is taken as the limit.
    select: (response): DepositLimit =>
      response.player_deposit_limit ?? response.deposit_limit ?? response,
    ...LIMITS_OPTIONS,
  })
}

export function useWithdrawLimit() {
  return useAccountQuery({
    queryKey: [...walletKeys.limits, 'withdraw'],
    queryFn: WalletApi.getMyWithdrawLimit,
    select: (response): WithdrawLimit =>
      response.player_withdraw_limit ?? response.withdraw_limit ?? response,
    ...LIMITS_OPTIONS,
  })
}

/**
 * This isn't passed to `getMyOrders`, so it must match the number of orders that the service puts
 * on a page. If it were larger, paging would stop after the first page.
 */
const PAGE_SIZE = 10

/** Fetches the orders of the player's wallet page by page, newest first. */
export function useWalletActivity() {
  const { authenticated } = useApi()
  return useInfiniteQuery({
    queryKey: walletKeys.orders,
    queryFn: ({ pageParam }) => WalletApi.getMyOrders(pageParam),
    initialPageParam: 0,
    // The parameter is a page index, not an offset: after two full pages it is 2. A page with
    // fewer than 10 orders ends the list, so exactly 20 orders take a third, empty fetch.
    getNextPageParam: (last, pages) =>
      (last.item_orders?.length ?? 0) >= PAGE_SIZE ? pages.length : undefined,
    enabled: authenticated,
    staleTime: 30_000,
    ...FEED_QUERY_OPTIONS,
  })
}

type AddressesResponse = Awaited<ReturnType<typeof getMyAddresses>>

/**
 * An empty `player_addresses` still wins, because `??` skips only null and undefined.
 */
function addressesIn({ player_addresses, addresses }: AddressesResponse): PlayerAddress[] {
  return player_addresses ?? addresses ?? []
}

export function useMyAddresses() {
  return useAccountQuery({
    queryKey: addressKeys.mine,
    queryFn: getMyAddresses,
    select: addressesIn,
    staleTime: 300_000,
  })
}
