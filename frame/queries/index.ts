/** The cache of all server data: its defaults, refetches and error messages. */

export { errorMessage, isNotFound } from './errorMessage'
export { useAppFocusRefetch, useOnForeground, useOnReconnect, usePullToRefresh } from './foreground'
export {
  closeErrorToast,
  FEED_QUERY_OPTIONS,
  hasUnknownResult,
  isFromOtherSession,
  makeQueryClient,
  RECORD_QUERY_OPTIONS,
  REFERENCE_QUERY_OPTIONS,
  showWriteError,
} from './queryClient'
export { replaceRefusal } from './replaceRefusal'
export { useDebounced } from './useDebounced'
export { NotSentError, UnknownResultError } from './writeErrors'
