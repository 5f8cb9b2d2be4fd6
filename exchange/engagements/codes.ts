import { checkEngagementCodeAvailable } from '@quorvex/api'
import { errorMessage, useDebounced } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useQuery } from '@tanstack/react-query'

/** The result of checking a contest's invite code while the organiser types it. */
export type CodeCheck =
  { kind: 'idle' | 'checking' | 'available' } | { kind: 'taken' | 'invalid'; reason: string }

const TYPING_DEBOUNCE_MS = 450

/** Matches the service's reasons for codes that are never allowed, as opposed to codes that are taken. */
const INVALID_CODE_REASON = /must be|can only contain|enter a code/i

export function useCodeCheck(typed: string): CodeCheck {
  const { ready } = useApi()
  const code = typed.trim()
  const debouncedCode = useDebounced(code, TYPING_DEBOUNCE_MS)
  const check = useQuery({
    queryKey: ['engagementCode', debouncedCode],
    queryFn: () => checkEngagementCodeAvailable(debouncedCode),
    enabled: ready && debouncedCode !== '',
    retry: false,
    // After the contest has been created with the code, a refetch would report it as taken.
    refetchOnWindowFocus: false,
    meta: { silent: true },
  })
  if (code === '') return { kind: 'idle' }
  if (code !== debouncedCode || check.isPending) return { kind: 'checking' }
  if (check.data?.available) return { kind: 'available' }
  if (!check.data) {
    return {
      kind: 'invalid',
      reason: errorMessage(check.error, '') || 'Could not check that code.',
    }
  }
  const { reason = 'That code is unavailable.' } = check.data
  return { kind: INVALID_CODE_REASON.test(reason) ? 'invalid' : 'taken', reason }
}
