import type { SquaresOffer } from '@quorvex/api'
import { useAcceptSquaresOffer, useCancelSquaresOffer } from '@quorvex/exchange/engagements'
import { whatPays } from '@quorvex/frame/player'
import type { Board } from '../board'

export type Resale = ReturnType<typeof useResale>

type After = { onSuccess?: () => void }

/** Taking and cancelling offers: one at a time on the whole board. */
export function useResale({ id: board_id, marketType }: Board) {
  const accept = useAcceptSquaresOffer()
  // The call names no balance: the service takes the first that can pay.
  const paidFrom = whatPays(marketType)
  const cancel = useCancelSquaresOffer()
  // A refusal belongs to the offer that it answered, not to what the player does next.
  const forget = () => {
    accept.reset()
    cancel.reset()
  }
  return {
    forget,
    isBusy: accept.isPending || cancel.isPending,
    errors: [accept.error, cancel.error].flatMap(error => error ?? []),
    /** Only who buys pays. */
    buy: ({ squares_offer_v2_id: offer_id, amount }: SquaresOffer, after?: After) => {
      forget()
      accept.mutate({ board_id, offer_id, amount, paidFrom }, after)
    },
    sell: ({ squares_offer_v2_id: offer_id }: SquaresOffer, after?: After) => {
      forget()
      accept.mutate({ board_id, offer_id, paidFrom }, after)
    },
    cancel: ({ squares_offer_v2_id }: SquaresOffer) => {
      forget()
      cancel.mutate(squares_offer_v2_id)
    },
  }
}
