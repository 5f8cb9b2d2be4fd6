import type { Change } from '@quorvex/frame/freshness'
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { toast } from '@quorvex/wallet/kit'

type SubmitOptions<Result, Request> = {
  write: (request: Request) => Promise<Result>
  changes: Change
  /** Returns the id of the payment method that the request changes. Not needed for a new one. */
  itemOf?: (request: Request) => unknown
  success?: string
  /** Shown if the error has no message. It is also the title of the toast if the player has left the form. */
  fallback: string
}

/** Texts that the current and the legacy wallet word differently. */
export type SubmitTexts = Partial<Pick<SubmitOptions<unknown, unknown>, 'success' | 'fallback'>>

/** Sends a form. An error is returned to the form, which keeps what the player has typed. */
export function useSubmit<Result, Request>({
  write,
  changes,
  itemOf,
  success,
  fallback,
}: SubmitOptions<Result, Request>) {
  const { isPending, error, chosen, mutate } = useWrite({
    mutationFn: write,
    itemOf,
    onSuccess: () => {
      if (success) toast.success(success)
    },
    // Don't keep the form's data, such as a card number, in the mutation cache after the form has closed.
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
