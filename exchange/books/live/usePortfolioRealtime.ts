import type { OrderContextHash } from '@quorvex/api'
import { markTold, refresh } from '@quorvex/frame/freshness'
import { type BooksPush, usePush } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { type Href, router } from 'expo-router'
import { isNarrated, noteTold } from '../announcing'
import type { PortfolioBooks } from '../portfolioBooks'
import { PORTFOLIO_KEY } from '../usePortfolio'
import { bookOf, isEcho, writeEntry } from '../writeEntry'
import { announcementOf, describeChange, type EntryChange, orderIdFor } from './changes'

/** Keeps the books live and tells what happened in them: mounted once, beside the screens. */
export function usePortfolioRealtime() {
  const queryClient = useQueryClient()
  const { authenticated } = useApi()
  usePush('books', push => {
    const { order_context_hash: hash } = push
    if (!authenticated || !hash) return
    const news = applyRemoteEntry(queryClient, hash, push)
    if (news && !isNarrated(hash)) announce(hash, news)
    // The answer under way may be older than this push.
    if (queryClient.isFetching({ queryKey: PORTFOLIO_KEY }) > 0) {
      void refresh(queryClient, PORTFOLIO_KEY)
    }
  })
}

type News = { change: EntryChange; title: string; orderId?: string }

/** Brings a push into the books. What comes back is news to the player. */
export function applyRemoteEntry(
  queryClient: QueryClient,
  hash: OrderContextHash,
  { entry = null, market_type }: BooksPush,
): News | undefined {
  const books = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
  const previous = books?.[bookOf(entry, market_type)][hash]
  // Whoever has a challenge on the screen learns at once that it was answered or taken back.
  if (!books || [previous, entry].some(each => each?.h2h_challenges?.length)) {
    markTold(queryClient, 'challenge')
  }
  // What is gone may have settled: it counts in the records of both players then.
  if (!entry) markTold(queryClient, 'closing')
  // Nothing can be new to books that haven't been read: every position would look like a fill.
  if (!books) return undefined
  writeEntry(queryClient, hash, entry, market_type)

  const change = isEcho(hash) ? undefined : describeChange(previous, entry)
  return (
    change && {
      change,
      title: entry?.title ?? previous?.title ?? 'your order',
      orderId: orderIdFor(change, previous, entry),
    }
  )
}

function announce(hash: OrderContextHash, { change, title, orderId }: News) {
  const page: Href = orderId
    ? { pathname: '/portfolio/order/[id]', params: { id: orderId } }
    : { pathname: '/portfolio', params: { focus: hash } }
  const show = change.kind === 'gone' ? toast.info : toast.success
  if (change.kind !== 'gone') noteTold(hash)
  show(announcementOf(change, title), {
    action: { label: 'View', onPress: () => router.navigate(page) },
  })
}
