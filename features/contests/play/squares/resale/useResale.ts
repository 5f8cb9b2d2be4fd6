import type { SquaresOffer, SquaresOfferRequest } from '@quorvex/api'
import {
  useAcceptSquaresOffer,
  useCancelSquaresOffer,
  usePostSquaresOffer,
} from '@quorvex/exchange/engagements'
import { useWhatPays, whatPays } from '@quorvex/frame/player'
import type { Board } from '../board'

export type Resale = ReturnType<typeof useResale>

type After = { onSuccess?: () => void; onError?: (failure: Error) => void }

/**
 * Making, taking and cancelling offers: one at a time on the whole board, which outlasts the sheet
 * and what the sheet offers.
 */
export function useResale({ id: board_id, marketType }: Board) {
  const post = usePostSquaresOffer()
  const accept = useAcceptSquaresOffer()
  // The call names no balance: the service takes the first that can pay.
  const paidFrom = whatPays(marketType)
  const isOther = useWhatPays(marketType) !== paidFrom
  const cancel = useCancelSquaresOffer()
  // A refusal belongs to the offer that it answered, not to what the player does next.
  const forget = () => {
    post.reset()
    accept.reset()
    cancel.reset()
  }
  return {
    forget,
    /** Said before anything is bought with another balance than the player has chosen. */
    paymentNote: isOther ? 'Squares that other players sell are paid for in cash.' : undefined,
    isBusy: accept.isPending || cancel.isPending,
    errors: [accept.error, cancel.error].flatMap(error => error ?? []),
    isPosting: post.isPending,
    postError: post.error,
    post: (offer: Omit<SquaresOfferRequest, 'board_id'>, after: After) => {
      forget()
      post.mutate({ board_id, ...offer }, after)
    },
    /** Only who buys pays. */
    buy: ({ squares_offer_v2_id: offer_id, square_v2_id, amount }: SquaresOffer, after?: After) => {
      forget()
      accept.mutate({ board_id, offer_id, square_v2_id, amount, paidFrom }, after)
    },
    sell: ({ squares_offer_v2_id: offer_id, square_v2_id }: SquaresOffer, after?: After) => {
      forget()
      accept.mutate({ board_id, offer_id, square_v2_id, paidFrom }, after)
    },
    cancel: ({ squares_offer_v2_id }: SquaresOffer) => {
      forget()
      cancel.mutate(squares_offer_v2_id)
    },
  }
}
