import type { Change } from '@quorvex/frame/freshness'
import { useWrite } from '@quorvex/frame/writes'

/**
 * Saves a wizard step. If the player has left the step when the response arrives, the wizard doesn't move on,
 * and an error is shown in a toast.
 */
export function useStepWrite<Typed>(
  send: (typed: Typed) => Promise<void>,
  changes: Change = 'profile',
) {
  return useWrite({ mutationFn: send, itemOf: () => 'wizard', meta: { changes, silent: 'here' } })
}
