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
  /** The player has seen what became of it. */
  onSeen: () => void
}

/** Sends a ticket's order, and keeps what there is to tell of it until the player has seen it. */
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
    /** Refused, it comes back with all its entries, whatever its outcome has become by then. */
    submit: (order: Order, entries: Changes, told: Omit<SentOrder, 'at'>) => {
      if (ticketOf(selection).sent) return
      const sent = { ...told, at: Date.now() }
      changeTicket(selection, ticket => ({ ...ticket, changes: entries, sent, answer: undefined }))
      const end = (answer: Omit<OrderAnswer, 'at'>) => {
        // Another player's tickets are here by now.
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
      // Not `mutate`: the answer is for the ticket, whatever frame shows it by then.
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
