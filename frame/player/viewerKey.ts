import { type PlayerRecordKey, type RecordKey, signedOutKey } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'

/**
 * Returns the query key of a public record that contains more for signed-in players, such as their role in a
 * group. Visitors get another key, so signing in fetches the record again. Otherwise the player's own group
 * would look as if they weren't a member.
 */
export function useViewerKey(key: PlayerRecordKey): RecordKey {
  const { authenticated } = useApi()
  return authenticated ? key : signedOutKey(key)
}
