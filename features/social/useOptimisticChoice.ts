import { type PlayerRecordKey, patchQuery } from '@quorvex/frame/freshness'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'

type ChoiceOptions<Answer, Choice, Stored> = Parameters<typeof useWrite<Answer, Choice>>[0] & {
  queryKey: PlayerRecordKey
  /** Applies a choice to the cached record, which may contain it already. */
  applyChoice: (record: Stored, choice: Choice) => Stored
}

/**
 * Saves a choice with an optimistic update. The cache changes only when the service accepts it. Until then,
 * components that show the record apply the pending choices from `usePendingWrites` to it. So a refetch can't
 * bring back the previous choice, and a refused one needs no rollback.
 */
export function useOptimisticChoice<Answer, Choice, Stored>({
  queryKey,
  applyChoice,
  ...write
}: ChoiceOptions<Answer, Choice, Stored>) {
  const queryClient = useQueryClient()
  return useWrite<Answer, Choice>({
    ...write,
    mutationKey: useWriteKey(queryKey),
    onSuccess: (_answer, choice) =>
      patchQuery<Stored>(queryClient, queryKey, record => applyChoice(record, choice)),
  })
}
