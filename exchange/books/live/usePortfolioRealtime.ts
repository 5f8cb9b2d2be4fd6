import type { OrderContextHash } from '@quorvex/api'
import { markTold } from '@quorvex/frame/freshness'
import { type BooksPush, usePush } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { toast, uncoverPage } from '@quorvex/ui'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { type Href, router } from 'expo-router'
import { useState } from 'react'
import { isNarrated, noteTold } from '../announcing'
import type { PortfolioBooks } from '../portfolioBooks'
import { PORTFOLIO_KEY } from '../usePortfolio'
import { bookOf, type EntryWrite, isEcho, writeEntries } from '../writeEntries'
import { announcementOf, describeChange, type EntryChange, orderIdFor } from './changes'

/**
 * Pushes within this time are written as one batch. Cancelling all orders, for example, can change hundreds
 * of outcomes.
 */
const TOGETHER_MS = 20

/**
 * Applies pushes to the portfolio and shows toasts about fills, sales and ended orders. Mounted once for the
 * whole app.
 */
export function usePortfolioRealtime() {
  const queryClient = useQueryClient()
  const { authenticated } = useApi()
  const [takeIn] = useState(() => bringInPushes(queryClient))
  usePush('books', push => {
    const { order_context_hash: hash } = push
    if (!authenticated || !hash) return
    const news = takeIn(hash, push)
    if (news && !isNarrated(hash, news.change.kind)) announce(hash, news)
  })
}

type News = { change: EntryChange; title: string; orderId?: string }

/**
 * Returns a function that writes a push to the portfolio, in one batch with others that arrive at the same
 * time. That function returns what the player should be told, if anything.
 */
export function bringInPushes(queryClient: QueryClient) {
  const waiting = new Map<string, EntryWrite>()
  const told = new Set<'challenge' | 'closing'>()

  const write = () => {
    for (const news of told) markTold(queryClient, news)
    writeEntries(queryClient, [...waiting.values()])
    told.clear()
    waiting.clear()
  }

  return (hash: OrderContextHash, { entry = null, market_type }: BooksPush): News | undefined => {
    const books = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
    const unit = bookOf(entry, market_type)
    const place = `${unit} ${hash}`
    const previous = waiting.has(place) ? waiting.get(place)?.entry : books?.[unit][hash]
    if (waiting.size === 0) setTimeout(write, TOGETHER_MS)
    waiting.set(place, { hash, entry, unit })

    // Refetch the lists of challenges: one may have been accepted, declined or withdrawn.
    if (!books || [previous, entry].some(each => each?.h2h_challenges?.length)) {
      told.add('challenge')
    }
    // The outcome may have settled. That changes other cached data, such as the player's results against
    // opponents.
    if (!entry) told.add('closing')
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

function announce(hash: OrderContextHash, { change, title, orderId }: News) {
  const page: Href = orderId
    ? { pathname: '/portfolio/order/[id]', params: { id: orderId } }
    : { pathname: '/portfolio', params: { focus: hash } }
  const show = change.kind === 'gone' ? toast.info : toast.success
  if (change.kind !== 'gone') noteTold(hash)
  show(announcementOf(change, title), {
    action: { label: 'View', onPress: () => uncoverPage(() => router.navigate(page)) },
  })
}
