import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'

/** Runs what the walkthrough does for a step, and keeps the reason if it fails. */
export function useAttempt(fallback: string) {
  const { isPending, error, mutate } = useWrite({
    mutationFn: (action: () => Promise<void>) => action(),
    // Nothing remembers a PIN once the step is done.
    gcTime: 0,
    meta: { silent: 'here' },
  })
  return {
    isBusy: isPending,
    error: error ? errorMessage(error, fallback) : undefined,
    attempt: (action: () => Promise<void>) => mutate(action),
  }
}
