import { errorMessage } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { NothingDone } from '../outcomes'
import { type OnceWrite, sendOnce } from './sendOnce'

type Write<Trail, Answer> = Omit<OnceWrite<Trail, Answer>, 'playerId' | 'onLate' | 'onLost'> & {
  /** For a screen that says how it stands, and can be left: without it, toasts do. */
  onLost?: () => void
}

/** For a lost answer, where no screen tells of the wait. */
export const tellOfSearch = () => toast.info('No answer yet. We’re checking if it went through.')

/** `sendOnce` for whoever is signed in. */
export function useSendOnce() {
  const queryClient = useQueryClient()
  const { playerId } = useApi()
  return <Trail, Answer>(write: Write<Trail, Answer>) => {
    if (write.onLost) return sendOnce({ ...write, playerId })
    const onLate = (failure?: unknown) => {
      if (failure instanceof NothingDone) toast.info(errorMessage(failure))
      if (failure) return
      toast.success(write.kind.done ?? 'It went through after all.')
      // The screens show how it stood before.
      void queryClient.invalidateQueries()
    }
    return sendOnce({ ...write, playerId, onLost: tellOfSearch, onLate })
  }
}
