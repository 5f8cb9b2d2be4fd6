import type { OrderPlacementResult } from '@quorvex/api'
import { hadToastSince } from '@quorvex/exchange/books'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { isPlayerSessionOf, useApi } from '@quorvex/frame/session'
import { NotSentError, UnknownResultError, type Write } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import type { OrderAnswer } from '../flow/OrderFlow'
import { PLACED_TEXTS } from '../flow/resultTexts'
import type { SentOrder } from '../flow/sentOrder'
import {
  changeTicket,
  isTicketOpen,
  onceClosed,
  type Ticket,
  type TicketChanges,
  ticketOf,
  useTicket,
} from './tickets'

export type Submission = Pick<Ticket, 'sent' | 'answer'> & {
  onRetry: () => void
  /** Called when the player has seen the outcome of the order. */
  onSeen: () => void
}

/** Sends the order of a ticket, and keeps its state until the player has seen the outcome. */
export function useSubmission<Order>(
  selection: SlipSelection,
  write: Write<OrderPlacementResult, Order>,
) {
  const { sent, answer, attempt } = useTicket(selection)
  const { playerId } = useApi()
  return {
    sent,
    answer,
    attempt,
    /** Saves all entries with the order, to restore the ticket exactly if the order is refused. */
    submit: (order: Order, entries: TicketChanges, details: Omit<SentOrder, 'at'>) => {
      if (ticketOf(selection).sent) return
      const sent = { ...details, at: Date.now() }
      changeTicket(selection, ticket => ({ ...ticket, changes: entries, sent, answer: undefined }))
      const handleResponse = (answer: Omit<OrderAnswer, 'at'>) => {
        // The session has ended, and the tickets may belong to another player now.
        if (ticketOf(selection).sent !== sent) return
        const { error } = answer
        const isClosed = !isTicketOpen(selection)
        if (
          error instanceof NotSentError ||
          (isClosed && error && !(error instanceof UnknownResultError))
        ) {
          return changeTicket(selection, ticket => ({
            ...resetForRetry(ticket),
            wasRefused: isClosed,
          }))
        }
        changeTicket(selection, ticket => ({ ...ticket, answer: { ...answer, at: Date.now() } }))
        if (error) return
        onceClosed(selection, () => {
          const wasReported = ticketOf(selection).isSeen || hadToastSince(sent.hash, sent.at)
          if (!wasReported && isPlayerSessionOf(playerId))
            toast.success(PLACED_TEXTS[sent.mode].headline)
        })
      }
      // Not `mutate`, whose callbacks may be skipped once this component is unmounted. The ticket may be
      // mounted elsewhere by now.
      write.mutateAsync(order).then(
        ({ order_context }) => handleResponse({ orderId: order_context?.order_ids?.[0] }),
        error => handleResponse({ error }),
      )
    },
    onRetry: () => changeTicket(selection, resetForRetry),
    onSeen: () => changeTicket(selection, ticket => ({ ...ticket, isSeen: true })),
  }
}

function resetForRetry({ changes, target, attempt }: Ticket): Ticket {
  return { changes, target, attempt: attempt + 1 }
}
