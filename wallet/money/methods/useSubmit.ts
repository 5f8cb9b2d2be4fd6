import type { Change } from '@quorvex/frame/freshness'
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { toast } from '@quorvex/wallet/kit'

type Submission<Answer, Request> = {
  write: (request: Request) => Promise<Answer>
  changes: Change
  /** The payment method that it is about, if there is one already. */
  itemOf?: (request: Request) => unknown
  success?: string
  /** For a refusal without words, and before its words once the player has left the form. */
  fallback: string
}

/** Each generation of the wallet says in words of its own how it went. */
export type SubmitWords = Partial<Pick<Submission<unknown, unknown>, 'success' | 'fallback'>>

/** Sends what a form holds. A refusal stays with the form, which keeps what was typed. */
export function useSubmit<Answer, Request>({
  write,
  changes,
  itemOf,
  success,
  fallback,
}: Submission<Answer, Request>) {
  const { isPending, error, chosen, mutate } = useWrite({
    mutationFn: write,
    itemOf,
    onSuccess: () => {
      if (success) toast.success(success)
    },
    // Nothing remembers what a form held, such as a card, once it has gone.
    gcTime: 0,
    meta: { changes, silent: 'here', errorTitle: fallback },
  })
  return {
    loading: isPending,
    error: error ? errorMessage(error, fallback) : undefined,
    chosen,
    submit: mutate,
  }
}
