import { afterInteractions } from '@quorvex/frame'
import { Button, Skeleton, Text, VStack } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import type { OrderTicket } from '../ticket/OrderTicket'
import type { OrderTicketProps } from '../ticket/props'

type Ticket = typeof OrderTicket

let ticket: Ticket | undefined

/** The first page has come and gone by then. */
const PREFETCH_WAIT_MS = 2_000

/** The ticket is no part of the first page, which shows its prices the sooner for it. */
async function fetchTicket(): Promise<Ticket> {
  ticket ??= (await import('../ticket/OrderTicket')).OrderTicket
  return ticket
}

/** Has the ticket at hand before the first tap on a price. Tells when it is there. */
export function usePrefetchedTicket(): boolean {
  const [isHere, setIsHere] = useState(false)
  useEffect(() => {
    const waiting = setTimeout(() => {
      afterInteractions(() => {
        // Should it fail, the first tap asks again.
        fetchTicket().then(
          () => setIsHere(true),
          () => undefined,
        )
      })
    }, PREFETCH_WAIT_MS)
    return () => clearTimeout(waiting)
  }, [])
  return isHere
}

/**
 * The order ticket, once it is here. Not `React.lazy`, which would show the grey boxes for a moment
 * even when the ticket was fetched ahead, and never ask again after a failure.
 */
export function TicketBody(props: OrderTicketProps) {
  const [Ticket, setTicket] = useState(() => ticket)
  const [hasFailed, setHasFailed] = useState(false)
  useEffect(() => {
    if (Ticket || hasFailed) return
    fetchTicket().then(
      fetched => setTicket(() => fetched),
      () => setHasFailed(true),
    )
  }, [Ticket, hasFailed])

  if (Ticket) return <Ticket {...props} />
  if (hasFailed) return <TicketUnavailable onRetry={() => setHasFailed(false)} />
  return <TicketSkeleton />
}

function TicketUnavailable({ onRetry }: { onRetry: () => void }) {
  return (
    <VStack padding="xl">
      <Text align="center">The order ticket didn’t load.</Text>
      <Button title="Try again" onPress={onRetry} />
    </VStack>
  )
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
