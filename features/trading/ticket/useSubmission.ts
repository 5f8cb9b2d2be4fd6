import type { OrderPlacementResult } from '@quorvex/api'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { KeptBack, UnheardAnswer, type Write } from '@quorvex/frame/writes'
import type { OrderAnswer, SentOrder } from '../flow/OrderFlow'
import { changeTicket, isInSlip, sentFrom, type Ticket, useTicket } from './tickets'

/** Sends a ticket's order, and keeps what there is to tell of it until the player has seen it. */
export function useSubmission<Order>(
  selection: SlipSelection,
  write: Write<OrderPlacementResult, Order>,
) {
  const { sent, answer, attempt } = useTicket(selection)
  return {
    sent,
    answer,
    attempt,
    submit: (order: Order, told: Omit<SentOrder, 'at'>) => {
      if (sentFrom(selection)) return
      const sent = { ...told, at: Date.now() }
      changeTicket(selection, ticket => ({ ...ticket, sent, answer: undefined }))
      const end = (change: (ticket: Ticket) => Ticket) =>
        changeTicket(selection, ticket => (ticket.sent === sent ? change(ticket) : ticket))
      const tell = (answer: Omit<OrderAnswer, 'at'>) =>
        end(ticket => ({ ...ticket, answer: { ...answer, at: Date.now() } }))
      // Not `mutate`: the answer is for the ticket, whatever frame shows it by then.
      write.mutateAsync(order).then(
        ({ order_context }) => tell({ orderId: order_context?.order_ids?.[0] }),
        error => {
          const isReturned = !isInSlip(selection) && !(error instanceof UnheardAnswer)
          if (error instanceof KeptBack || isReturned) {
            end(ticket => ({ ...asItWas(ticket), isReturned }))
          } else tell({ error })
        },
      )
    },
    onRetry: () => changeTicket(selection, asItWas),
  }
}

function asItWas({ changes, attempt }: Ticket): Ticket {
  return { changes, attempt: attempt + 1 }
}
