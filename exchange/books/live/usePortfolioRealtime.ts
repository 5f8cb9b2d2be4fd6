import type { OrderContextHash, PortfolioEntry } from '@quorvex/api'
import { markTold, refresh } from '@quorvex/frame/freshness'
import { type BooksPush, usePush } from '@quorvex/frame/realtime'
import { isOthersTurn, useApi } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { type Href, router } from 'expo-router'
import { useEffect } from 'react'
import { isNarrated } from '../announcing'
import type { PortfolioBooks } from '../portfolioBooks'
import { PORTFOLIO_KEY } from '../usePortfolio'
import { bookOf, writePush } from '../writeEntry'
import { tellInParts } from './bitByBit'
import {
  announcementOf,
  describeChange,
  type EntryChange,
  orderIdFor,
  touchedOrder,
} from './changes'
import { followReads } from './followReads'

/** Keeps the books live and tells what happened in them: mounted once, beside the screens. */
export function usePortfolioRealtime() {
  const queryClient = useQueryClient()
  const { authenticated, playerId } = useApi()
  useEffect(
    () =>
      followReads(queryClient, (previous, next) => {
        const news = newsOf(previous, next)
        // Orders also end by the player's own hand, of which the answer may have been lost.
        if (news && news.change.kind !== 'gone') announce(next.order_context_hash, news, playerId)
      }),
    [queryClient, playerId],
  )
  usePush('books', push => {
    const { order_context_hash: hash } = push
    if (!authenticated || !hash) return
    const news = applyRemoteEntry(queryClient, hash, push)
    if (news) announce(hash, news, playerId)
    // The answer under way may be older than this push.
    if (queryClient.isFetching({ queryKey: PORTFOLIO_KEY }) > 0) {
      void refresh(queryClient, PORTFOLIO_KEY)
    }
  })
}

type News = {
  change: EntryChange
  title: string
  orderId?: string
  touched: ReturnType<typeof touchedOrder>
}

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
  writePush(queryClient, hash, entry, market_type)

  return newsOf(previous, entry)
}

function newsOf(previous: PortfolioEntry | undefined, entry: PortfolioEntry | null) {
  const change = describeChange(previous, entry)
  if (!change) return undefined
  const orderId = orderIdFor(change, previous, entry)
  const title = entry?.title ?? previous?.title ?? 'your order'
  return { change, title, orderId, touched: touchedOrder(previous, entry) }
}

function announce(
  hash: OrderContextHash,
  { change, title, orderId, touched }: News,
  playerId: string | undefined,
) {
  if (isNarrated(hash, touched?.orderId)) return
  const page: Href = orderId
    ? { pathname: '/portfolio/order/[id]', params: { id: orderId } }
    : { pathname: '/portfolio', params: { focus: hash } }
  // An order whose answer was lost counted as failed until now.
  toast.dismiss(hash)
  const tell = (due: EntryChange) => {
    if (isOthersTurn(playerId)) return
    const show = due.kind === 'gone' ? toast.info : toast.success
    show(announcementOf(due, title), {
      canWait: true,
      action: { label: 'View', onPress: () => router.navigate(page) },
    })
  }
  if (touched) tellInParts(change, touched, tell)
  else tell(change)
}
