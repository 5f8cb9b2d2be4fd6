import { afterInteractions } from '@quorvex/frame'
import { Skeleton, VStack } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import type { OrderTicket } from '../ticket/OrderTicket'
import type { OrderTicketProps } from '../ticket/props'

type Ticket = typeof OrderTicket

let loadedTicket: Ticket | undefined

/** Long enough for the first page to load. */
const PREFETCH_WAIT_MS = 2_000

/**
 * Loads the ticket's code, which isn't in the first page's bundle, so that prices show sooner. In browsers,
 * loading is retried until it succeeds. Only if a newer build has replaced the file, a toast offers to
 * restart the app instead.
 */
async function loadTicket(onLoaded: (ticket: Ticket) => void) {
  loadedTicket ??= (await import('../ticket/OrderTicket')).OrderTicket
  onLoaded(loadedTicket)
}

/** Loads the ticket's code before the first tap on a price. Returns true once it is loaded. */
export function usePrefetchedTicket(): boolean {
  const [isLoaded, setIsLoaded] = useState(false)
  useEffect(() => {
    const waiting = setTimeout(() => {
      afterInteractions(() => void loadTicket(() => setIsLoaded(true)))
    }, PREFETCH_WAIT_MS)
    return () => clearTimeout(waiting)
  }, [])
  return isLoaded
}

/**
 * The order ticket, with a skeleton until its code is loaded. `React.lazy` would briefly show the skeleton
 * even if the code had been prefetched.
 */
export function TicketBody(props: OrderTicketProps) {
  const [Ticket, setTicket] = useState(() => loadedTicket)
  useEffect(() => {
    if (!Ticket) void loadTicket(fetched => setTicket(() => fetched))
  }, [Ticket])
  return Ticket ? <Ticket {...props} /> : <TicketSkeleton />
}

function TicketSkeleton() {
  return (
    <VStack padding="lg">
      <Skeleton.Box width="40%" height={14} />
      <Skeleton.Box width="75%" height={28} />
      <Skeleton.Box height={40} radius={10} />
      <Skeleton.Box height={64} radius={10} />
      <Skeleton.Box height={96} radius={10} />
    </VStack>
  )
}
