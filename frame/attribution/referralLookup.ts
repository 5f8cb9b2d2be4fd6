import { getReferralByCode } from '@quorvex/api'
import { useDebounced } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query'
import { effectiveCode, useAttributionStore, useEffectiveReferralCode } from './store'

const MIN_CODE_LENGTH = 3
const TYPING_DEBOUNCE_MS = 350

/** Looks up what the referral code of this visit offers. Without one, the app's default code counts. */
export function useReferralInfo() {
  const code = useEffectiveReferralCode() ?? ''
  return useLookup(code, code !== '')
}

/** Checks a code while it is typed. */
export function useReferralLookup(text: string) {
  const typed = text.trim()
  const code = useDebounced(typed, TYPING_DEBOUNCE_MS)
  const isLongEnough = code.length >= MIN_CODE_LENGTH
  const { data, isFetching, isError } = useLookup(code, isLongEnough)
  return {
    data,
    isLoading: isFetching,
    isError,
    /** Whether `data` and `isError` belong to the text that is typed now. */
    settled: isLongEnough && code === typed && !isFetching,
    tooShort: typed !== '' && typed.length < MIN_CODE_LENGTH,
  }
}

function useLookup(code: string, isEnabled: boolean) {
  const { ready } = useApi()
  return useQuery({ ...lookupQuery(code), enabled: ready && isEnabled })
}

function lookupQuery(code: string) {
  return queryOptions({
    queryKey: ['referral', 'code', code || 'none'],
    queryFn: () => getReferralByCode(code),
    staleTime: 600_000,
    retry: false,
    meta: { silent: true },
  })
}

/**
 * Prefetches the offer for the welcome text. Its length depends on the offer, so a late
 * response would move everything below it.
 */
export async function prefetchOffer(queryClient: QueryClient): Promise<void> {
  await useAttributionStore.getState().hydrate()
  const code = effectiveCode(useAttributionStore.getState().code)
  if (code) await queryClient.prefetchQuery(lookupQuery(code))
}
