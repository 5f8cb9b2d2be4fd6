import { type OwnKey, type RecordKey, signedOutKey } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'

/**
 * For what visitors may read too, but players see with their own marks in it: signing in reads it
 * anew, so nobody is shown a group they are in as a stranger's.
 */
export function useViewerKey(key: OwnKey): RecordKey {
  const { authenticated } = useApi()
  return authenticated ? key : signedOutKey(key)
}
