import { getVerificationStatus, resolveBankLink, type Verification } from '@quorvex/api'
import { meQueryKey, useAccountQuery, walletKeys } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'

export const verificationKeys = {
  all: ['verification'] as const,
  status: ['verification', 'status'] as const,
}

/** Nothing while the service has no record: nobody has decided then. */
export function useVerificationStatus() {
  return useAccountQuery({
    queryKey: verificationKeys.status,
    queryFn: getVerificationStatus,
    staleTime: 15_000,
  })
}

type LinkOutcome = Exclude<Verification['state'], 'unverified' | undefined> | 'timeout'

const ASK_AGAIN_MS = 2_000
const LONGEST_WAIT_MS = 45_000

/** Has the service decide on the bank account that the player has linked. */
export function useResolveBankLink() {
  const queryClient = useQueryClient()
  const screen = useRef(new AbortController())
  useEffect(() => {
    const open = new AbortController()
    screen.current = open
    return () => open.abort()
  }, [])

  const { isPending: polling, ...resolution } = useWrite({
    mutationFn: () => awaitDecision(screen.current.signal),
    onSuccess: () => {
      void queryClient.invalidateQueries({ queryKey: meQueryKey })
      void queryClient.invalidateQueries({ queryKey: walletKeys.all })
      // Until the new status is there, the old one would show.
      return queryClient.invalidateQueries({ queryKey: verificationKeys.all })
    },
    meta: { errorTitle: 'Could not check the account you linked' },
  })
  return { ...resolution, polling }
}

/** Asks until the service has decided. Who has left the screen waits no longer. */
export async function awaitDecision(signal: AbortSignal): Promise<LinkOutcome> {
  const started = Date.now()
  while (!signal.aborted) {
    const state = (await resolveBankLink())?.state
    if (state && state !== 'unverified') return state
    if (Date.now() - started > LONGEST_WAIT_MS) break
    await new Promise(resolve => setTimeout(resolve, ASK_AGAIN_MS))
  }
  return 'timeout'
}
