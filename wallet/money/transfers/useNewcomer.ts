import { useChoiceFor } from './useChoiceFor'

/** What the player leaves a transfer to add is what they come back to use, with the same account. */
export function useNewcomer(ids: string[], accountId?: string) {
  /** What there was when they left. */
  const [earlier, setEarlier] = useChoiceFor<string[]>(accountId)
  return {
    id: earlier && ids.find(id => !earlier.includes(id)),
    await: () => setEarlier(ids),
    /** Another one was picked since. */
    forget: () => setEarlier(),
  }
}
