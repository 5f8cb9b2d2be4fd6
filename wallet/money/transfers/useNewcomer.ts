import { useState } from 'react'

/** What the player leaves a transfer to add is what they come back to use. */
export function useNewcomer(ids: string[]) {
  /** What there was when they left. */
  const [earlier, setEarlier] = useState<string[]>()
  return {
    id: earlier && ids.find(id => !earlier.includes(id)),
    await: () => setEarlier(ids),
    /** Another one was picked since. */
    forget: () => setEarlier(undefined),
  }
}
