import { bringIn, type OwnKey } from '@quorvex/frame/freshness'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'

type ChoiceOptions<Answer, Choice, Stored> = Parameters<typeof useWrite<Answer, Choice>>[0] & {
  queryKey: OwnKey
  /** Puts a choice into the record. The record may have it already. */
  choose: (record: Stored, choice: Choice) => Stored
}

/**
 * A choice that shows at once. Until it is answered, whoever shows the record lays `useUnanswered` over it: so
 * nothing that is read meanwhile brings back the choice before, and a refusal has nothing to undo.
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
