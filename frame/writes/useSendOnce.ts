import { useApi } from '@quorvex/frame/session'
import { type OnceWrite, sendOnce } from './sendOnce'

/** `sendOnce` for whoever is signed in. */
export function useSendOnce() {
  const { playerId } = useApi()
  return <Trail, Answer>(write: Omit<OnceWrite<Trail, Answer>, 'playerId'>) =>
    sendOnce({ ...write, playerId })
}
