import { checkEngagementCodeAvailable } from '@quorvex/api'
import { errorMessage, useDebounced } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useQuery } from '@tanstack/react-query'

/** Whether an organiser may give a contest the code that they are typing. */
export type CodeCheck =
  { kind: 'idle' | 'checking' | 'available' } | { kind: 'taken' | 'invalid'; reason: string }

const TYPING_REST_MS = 450

/** How the service begins to tell that nobody could have such a code. */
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
    // Once the organiser's own contest has it, the code is taken.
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
