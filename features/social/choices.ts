import { bringIn, type OwnKey } from '@quorvex/frame/freshness'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'

type ChoiceOptions<Answer, Choice, Stored> = Parameters<typeof useWrite<Answer, Choice>>[0] & {
  queryKey: OwnKey
  /** Applies a choice to the cached record, which may contain it already. */
  choose: (record: Stored, choice: Choice) => Stored
}

/**
 * Saves a choice with an optimistic update. The cache changes only when the service accepts it. Until then,
 * components that show the record apply the pending choices from `useUnanswered` to it. So a refetch can't
 * bring back the previous choice, and a refused one needs no rollback.
 */
export function useChoice<Answer, Choice, Stored>({
  queryKey,
  choose,
  ...write
}: ChoiceOptions<Answer, Choice, Stored>) {
  const queryClient = useQueryClient()
  return useWrite<Answer, Choice>({
    ...write,
    mutationKey: useWriteKey(queryKey),
    onSuccess: (_answer, choice) =>
      bringIn<Stored>(queryClient, queryKey, record => choose(record, choice)),
  })
}
