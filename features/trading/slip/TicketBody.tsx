import { afterInteractions } from '@quorvex/frame'
import { Skeleton, VStack } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import type { OrderTicket } from '../ticket/OrderTicket'
import type { OrderTicketProps } from '../ticket/props'

type Ticket = typeof OrderTicket

let ticket: Ticket | undefined

/** The first page has come and gone by then. */
const PREFETCH_WAIT_MS = 2_000

/**
 * The ticket is no part of the first page, which shows its prices the sooner for it. It comes, however long that takes,
 * unless a newer app has replaced it: then the player is offered that one.
 */
async function fetchTicket(tell: (ticket: Ticket) => void) {
  ticket ??= (await import('../ticket/OrderTicket')).OrderTicket
  tell(ticket)
}

/** Has the ticket at hand before the first tap on a price. Tells when it is there. */
export function usePrefetchedTicket(): boolean {
  const [isHere, setIsHere] = useState(false)
  useEffect(() => {
    const waiting = setTimeout(() => {
      afterInteractions(() => void fetchTicket(() => setIsHere(true)))
    }, PREFETCH_WAIT_MS)
    return () => clearTimeout(waiting)
  }, [])
  return isHere
}

/**
 * The order ticket, once it is here. Not `React.lazy`, which would show the grey boxes for a moment
 * even when the ticket was fetched ahead.
 */
export function TicketBody(props: OrderTicketProps) {
  const [Ticket, setTicket] = useState(() => ticket)
  useEffect(() => {
    if (!Ticket) void fetchTicket(fetched => setTicket(() => fetched))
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
