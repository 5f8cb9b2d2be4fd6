import { checkEngagementCodeAvailable } from '@quorvex/api'
import { errorMessage, useDebounced } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useQuery } from '@tanstack/react-query'

/** The result of checking a contest's invite code while the organiser types it. */
export type CodeCheck =
  { kind: 'idle' | 'checking' | 'available' } | { kind: 'taken' | 'invalid'; reason: string }

const TYPING_REST_MS = 450

/** Matches the service's reasons for codes that are never allowed, as opposed to codes that are taken. */
const MALFORMED = /must be|can only contain|enter a code/i

export function useCodeCheck(typed: string): CodeCheck {
  const { ready } = useApi()
  const code = typed.trim()
  const rested = useDebounced(code, TYPING_REST_MS)
  const check = useQuery({
    queryKey: ['engagementCode', rested],
    queryFn: () => checkEngagementCodeAvailable(rested),
    enabled: ready && rested !== '',
    retry: false,
    // After the contest has been created with the code, a refetch would report it as taken.
    refetchOnWindowFocus: false,
    meta: { silent: true },
  })
  if (code === '') return { kind: 'idle' }
  if (code !== rested || check.isPending) return { kind: 'checking' }
  if (check.data?.available) return { kind: 'available' }
  if (!check.data) {
    return {
      kind: 'invalid',
      reason: errorMessage(check.error, '') || 'Could not check that code.',
    }
  }
  const { reason = 'That code is unavailable.' } = check.data
  return { kind: MALFORMED.test(reason) ? 'invalid' : 'taken', reason }
}
