import { useApi } from '@quorvex/frame/session'
import type { QueryKey } from '@tanstack/react-query'

/**
 * For what visitors may read too, but players see with their own marks in it: signing in reads it
 * anew, so nobody is shown a group they are in as a stranger's.
 */
export function useViewerKey<Key extends QueryKey>(key: Key): QueryKey {
  const { authenticated } = useApi()
  return authenticated ? key : ['signedOut', ...key]
}
