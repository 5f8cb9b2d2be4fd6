import type { OrderContextHash } from '@quorvex/api'
import { useOrderbook } from '@quorvex/exchange/board'
import { rungsOf } from './rungs'

/** Returns the live offers on an outcome, which are undefined until they are loaded. */
export function useRungs(hash: OrderContextHash | undefined) {
  const { data, isLoadingError, refetch } = useOrderbook(hash)
  return { rungs: data && rungsOf(data.levels), hasFailed: isLoadingError, refetch }
}
