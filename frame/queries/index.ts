/** The cache of all server data: its defaults, refetches and error messages. */

export { errorMessage, isNotFound } from './errorMessage'
export { useAppFocusRefetch, useOnForeground, useOnReconnect, usePullToRefresh } from './foreground'
export {
  FEED_QUERY_OPTIONS,
  isOthers,
  isUnheard,
  makeQueryClient,
  RECORD_QUERY_OPTIONS,
  REFERENCE_QUERY_OPTIONS,
  tellFailure,
  untellFailure,
} from './queryClient'
export { refusedAs } from './refusals'
export { useDebounced } from './useDebounced'
export { KeptBack, UnheardAnswer } from './writeEnds'
