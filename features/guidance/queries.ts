import {
  type GuidancePatch,
  type GuidanceResponse,
  getGuidance,
  graduateGuidance,
  patchGuidance,
  resetGuidance,
} from '@quorvex/api'
import { patchQuery } from '@quorvex/frame/freshness'
import { useAccountQuery, useMe } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { useWrite } from '@quorvex/frame/writes'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import type { EvidenceKey } from './evidence'
import { mergeGuidance } from './mergeGuidance'
import { markTipsTurnedOn } from './tipsTurnedOn'

const guidanceKeys = { me: ['guidance', 'me'] as const }

type CachedGuidance = Required<GuidanceResponse> & {
  /**
   * Whether the service's state hasn't loaded yet. Until then, this contains
   * only changes made on this device.
   */
  isGuess?: boolean
}

const guidanceQuery = {
  queryKey: guidanceKeys.me,
  queryFn: async () => toCachedGuidance(await getGuidance()),
  staleTime: 600_000,
  meta: { silent: true },
}

/** The service may omit `guidance` if it has stored nothing about the player. */
function toCachedGuidance({ guidance = {} }: GuidanceResponse): CachedGuidance {
  return { guidance }
}

/** Puts the response to turning all tips off or on into the cache. */
function cacheResponse(queryClient: QueryClient, answer: GuidanceResponse) {
  patchQuery(queryClient, guidanceKeys.me, () => toCachedGuidance(answer), { guidance: {} })
}

/** Prefetches the state, so that tips are part of the first render. */
export function prefetchGuidance(queryClient: QueryClient): Promise<void> {
  return queryClient.prefetchQuery(guidanceQuery)
}

/** What the service has stored about the player's tips, and about what the player has done. */
export function useGuidanceState() {
  // Destructure the query's result. Returning or spreading all of it would re-render the component on
  // every change of the query's status.
  const { data, isLoading } = useAccountQuery<CachedGuidance>(guidanceQuery)
  return { data, isLoaded: data !== undefined && !data.isGuess, isLoading }
}

/**
 * Evidence sent since the app started, with the player's id. Never sent
 * twice, even if the service refuses it.
 */
const sentEvidence = new Set<string>()

/** Saves changes in the background, with an optimistic update. */
export function useGuidanceWriter() {
  const { playerId } = useApi()
  const queryClient = useQueryClient()
  const { mutate } = useGuidanceWrite()
  const now = () => new Date().toISOString()
  return {
    markSeen: (id: string, version: number, seen: number) =>
      mutate({ items: { [id]: { seen, version } } }),
    markDismissed: (id: string, version: number, seen: number) =>
      mutate({ items: { [id]: { seen, version, dismissedAt: now() } } }),
    recordEvidence: (keys: EvidenceKey[]) => {
      const known = queryClient.getQueryData<CachedGuidance>(guidanceKeys.me)?.guidance.evidence
      const newKeys = keys.filter(key => !known?.[key] && !sentEvidence.has(`${playerId} ${key}`))
      if (newKeys.length === 0 || playerId === undefined) return
      for (const key of newKeys) sentEvidence.add(`${playerId} ${key}`)
      const time = now()
      mutate({ evidence: Object.fromEntries(newKeys.map(key => [key, time])) })
    },
  }
}

function useGuidanceWrite() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (patch: GuidancePatch) => patchGuidance(patch),
    itemOf: () => 'guidance',
    onMutate: async patch => {
      await queryClient.cancelQueries({ queryKey: guidanceKeys.me })
      const before = queryClient.getQueryData<CachedGuidance>(guidanceKeys.me)
      const isGuess = before === undefined || before.isGuess
      const guidance = mergeGuidance(before?.guidance ?? {}, patch)
      queryClient.setQueryData<CachedGuidance>(guidanceKeys.me, { guidance, isGuess })
      return { before, isGuess }
    },
    onError: (_error, _patch, context) => {
      if (context?.before) queryClient.setQueryData(guidanceKeys.me, context.before)
    },
    onSettled: (_answer, _error, _patch, context) => {
      if (context?.isGuess) void queryClient.invalidateQueries({ queryKey: guidanceKeys.me })
    },
    meta: { silent: true },
  })
}

/** Turns off all tips for a player who knows the app. */
export function useGraduate() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: graduateGuidance,
    onSuccess: answer => cacheResponse(queryClient, answer),
    meta: { silent: true },
  })
}

export function useResetGuidance() {
  const queryClient = useQueryClient()
  const { data: me } = useMe()
  return useWrite({
    mutationFn: resetGuidance,
    onSuccess: answer => {
      if (me) markTipsTurnedOn(String(me.player_id))
      cacheResponse(queryClient, answer)
    },
    meta: { success: 'Tips are back on', errorTitle: 'Could not turn tips back on' },
  })
}
