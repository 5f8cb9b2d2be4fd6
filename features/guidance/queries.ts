import {
  type GuidanceAnswer,
  type GuidancePatch,
  getGuidance,
  graduateGuidance,
  patchGuidance,
  resetGuidance,
} from '@quorvex/api'
import { bringIn } from '@quorvex/frame/freshness'
import { useAccountQuery, useMe } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { useWrite } from '@quorvex/frame/writes'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import type { EvidenceKey } from './evidence'
import { mergeGuidance } from './mergeGuidance'
import { keepTips } from './tipsKept'

const guidanceKeys = { me: ['guidance', 'me'] as const }

type Remembered = Required<GuidanceAnswer> & {
  /** Only what this device has just written: the service has not said yet what it knows. */
  isGuess?: boolean
}

const guidanceQuery = {
  queryKey: guidanceKeys.me,
  queryFn: async () => remembered(await getGuidance()),
  staleTime: 600_000,
  meta: { silent: true },
}

/** A service that remembers nothing may say nothing. */
function remembered({ guidance = {} }: GuidanceAnswer): Remembered {
  return { guidance }
}

/** What the service answers to a change of all tips. */
function remember(queryClient: QueryClient, answer: GuidanceAnswer) {
  bringIn(queryClient, guidanceKeys.me, () => remembered(answer), { guidance: {} })
}

/** So that a tip stands there from the start. */
export function readGuidanceAhead(queryClient: QueryClient): Promise<void> {
  return queryClient.prefetchQuery(guidanceQuery)
}

/** What the service remembers of the player's tips, and of what the player has done. */
export function useGuidanceState() {
  // Each by its name: whoever takes all of a query's result is drawn anew for every step of a call.
  const { data, isLoading } = useAccountQuery<Remembered>(guidanceQuery)
  return { data, isKnown: data !== undefined && !data.isGuess, isLoading }
}

/** By player: each fact is sent once in a run of the app, also when the service refuses it. */
const told = new Set<string>()

/** Each change shows at once; the service hears of it in the background. */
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
      const known = queryClient.getQueryData<Remembered>(guidanceKeys.me)?.guidance.evidence
      const news = keys.filter(key => !known?.[key] && !told.has(`${playerId} ${key}`))
      if (news.length === 0 || playerId === undefined) return
      for (const key of news) told.add(`${playerId} ${key}`)
      const time = now()
      mutate({ evidence: Object.fromEntries(news.map(key => [key, time])) })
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
      const before = queryClient.getQueryData<Remembered>(guidanceKeys.me)
      const isGuess = before === undefined || before.isGuess
      const guidance = mergeGuidance(before?.guidance ?? {}, patch)
      queryClient.setQueryData<Remembered>(guidanceKeys.me, { guidance, isGuess })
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

/** Ends all tips for a player who knows the way around. */
export function useGraduate() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: graduateGuidance,
    onSuccess: answer => remember(queryClient, answer),
    meta: { silent: true },
  })
}

export function useResetGuidance() {
  const queryClient = useQueryClient()
  const { data: me } = useMe()
  return useWrite({
    mutationFn: resetGuidance,
    onSuccess: answer => {
      if (me) keepTips(String(me.player_id))
      remember(queryClient, answer)
    },
    meta: { success: 'Tips are back on', errorTitle: 'Could not turn tips back on' },
  })
}
