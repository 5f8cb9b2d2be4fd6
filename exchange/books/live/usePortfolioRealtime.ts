import type { OrderContextHash } from '@quorvex/api'
import { invalidateAfterPush } from '@quorvex/frame/freshness'
import { type PortfolioPush, usePush } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { closeOverlaysThen, toast } from '@quorvex/ui'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { type Href, router } from 'expo-router'
import { useState } from 'react'
import type { PortfolioBooks } from '../portfolioBooks'
import { isNarrated, recordToast } from '../toasts'
import { PORTFOLIO_KEY } from '../usePortfolio'
import { bookOf, type EntryUpdate, isEcho, writeEntries } from '../writeEntries'
import { describeChange, type EntryChange, orderIdFor, toastTextFor } from './changes'

/**
 * Pushes within this time are written as one batch. Cancelling all orders, for example, can change hundreds
 * of outcomes.
 */
const BATCH_MS = 20

/**
 * Applies pushes to the portfolio and shows toasts about fills, sales and ended orders. Mounted once for the
 * whole app.
 */
export function usePortfolioRealtime() {
  const queryClient = useQueryClient()
  const { authenticated } = useApi()
  const [applyPush] = useState(() => createPushHandler(queryClient))
  usePush('books', push => {
    const { order_context_hash: hash } = push
    if (!authenticated || !hash) return
    const notice = applyPush(hash, push)
    if (notice && !isNarrated(hash, notice.change.kind)) showToast(hash, notice)
  })
}

type ChangeNotice = { change: EntryChange; title: string; orderId?: string }

/**
 * Returns a handler for portfolio pushes. It writes them to the cached portfolio, in one batch with others
 * that arrive at the same time, and returns the change to show in a toast, if any.
 */
export function createPushHandler(queryClient: QueryClient) {
  const pendingWrites = new Map<string, EntryUpdate>()
  const staleTopics = new Set<'challenge' | 'closedEntry'>()

  const writeBatch = () => {
    for (const news of staleTopics) invalidateAfterPush(queryClient, news)
    writeEntries(queryClient, [...pendingWrites.values()])
    staleTopics.clear()
    pendingWrites.clear()
  }

  return (
    hash: OrderContextHash,
    { entry = null, market_type }: PortfolioPush,
  ): ChangeNotice | undefined => {
    const books = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
    const marketType = bookOf(entry, market_type)
    const key = `${marketType} ${hash}`
    const previous = pendingWrites.has(key)
      ? pendingWrites.get(key)?.entry
      : books?.[marketType][hash]
    if (pendingWrites.size === 0) setTimeout(writeBatch, BATCH_MS)
    pendingWrites.set(key, { hash, entry, marketType })

    // Refetch the lists of challenges: one may have been accepted, declined or withdrawn.
    if (!books || [previous, entry].some(each => each?.h2h_challenges?.length)) {
      staleTopics.add('challenge')
    }
    // The outcome may have settled. That changes other cached data, such as the player's results against
    // opponents.
    if (!entry) staleTopics.add('closedEntry')
    // Without a loaded portfolio to compare with, every position would look like a new fill.
    const change = books && !isEcho(hash) ? describeChange(previous, entry) : undefined
    return (
      change && {
        change,
        title: entry?.title ?? previous?.title ?? 'your order',
        orderId: orderIdFor(change, previous, entry),
      }
    )
  }
}

function showToast(hash: OrderContextHash, { change, title, orderId }: ChangeNotice) {
  const page: Href = orderId
    ? { pathname: '/portfolio/order/[id]', params: { id: orderId } }
    : { pathname: '/portfolio', params: { focus: hash } }
  const show = change.kind === 'gone' ? toast.info : toast.success
  if (change.kind !== 'gone') recordToast(hash)
  show(toastTextFor(change, title), {
    action: { label: 'View', onPress: () => closeOverlaysThen(() => router.navigate(page)) },
  })
}
