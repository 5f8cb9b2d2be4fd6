import { useState } from 'react'

type Read = {
  isStale: boolean
  refetch: (options: { cancelRefetch: boolean }) => Promise<{ isError: boolean }>
}

type Check = { state: 'reading' | 'passed' | 'failed' }

/** Has a press wait until what it stands on has been read, where that may have changed since. */
export function useCheck(reads: Read[]) {
  const [check, setCheck] = useState<Check>()
  return {
    state: check?.state,
    begin: async () => {
      const begun: Check = { state: 'reading' }
      setCheck(begun)
      // A read under way will do: while money keeps moving, there is always one.
      const answers = await Promise.all(
        reads.filter(read => read.isStale).map(read => read.refetch({ cancelRefetch: false })),
      )
      const state = answers.some(answer => answer.isError) ? 'failed' : 'passed'
      // Whatever the player has changed meanwhile has ended it.
      setCheck(latest => (latest === begun ? { state } : latest))
    },
    drop: () => setCheck(undefined),
  }
}
