import type { OrderPlacementResult } from '@quorvex/api'
import { wasTold } from '@quorvex/exchange/books'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { isTurnOf, useApi } from '@quorvex/frame/session'
import { KeptBack, UnheardAnswer, type Write } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import type { OrderAnswer } from '../flow/OrderFlow'
import { PLACED } from '../flow/resultWords'
import type { SentOrder } from '../flow/sentOrder'
import {
  type Changes,
  changeTicket,
  isShown,
  onceGone,
  type Ticket,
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
    submit: (order: Order, entries: Changes, told: Omit<SentOrder, 'at'>) => {
      if (ticketOf(selection).sent) return
      const sent = { ...told, at: Date.now() }
      changeTicket(selection, ticket => ({ ...ticket, changes: entries, sent, answer: undefined }))
      const end = (answer: Omit<OrderAnswer, 'at'>) => {
        // The session has ended, and the tickets may belong to another player now.
        if (ticketOf(selection).sent !== sent) return
        const { error } = answer
        const isClosed = !isShown(selection)
        if (error instanceof KeptBack || (isClosed && error && !(error instanceof UnheardAnswer))) {
          return changeTicket(selection, ticket => ({ ...asItWas(ticket), isReturned: isClosed }))
        }
        changeTicket(selection, ticket => ({ ...ticket, answer: { ...answer, at: Date.now() } }))
        if (error) return
        onceGone(selection, () => {
          const isTold = ticketOf(selection).isSeen || wasTold(sent.hash, sent.at)
          if (!isTold && isTurnOf(playerId)) toast.success(PLACED[sent.mode].headline)
        })
      }
      // Not `mutate`, whose callbacks may be skipped once this component is unmounted. The ticket may be
      // mounted elsewhere by now.
      write.mutateAsync(order).then(
        ({ order_context }) => end({ orderId: order_context?.order_ids?.[0] }),
        error => end({ error }),
      )
    },
    onRetry: () => changeTicket(selection, asItWas),
    onSeen: () => changeTicket(selection, ticket => ({ ...ticket, isSeen: true })),
  }
}

function asItWas({ changes, target, attempt }: Ticket): Ticket {
  return { changes, target, attempt: attempt + 1 }
}
