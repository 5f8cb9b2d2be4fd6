import { useState } from 'react'

type Read = {
  isStale: boolean
  isFetching: boolean
  isError: boolean
  refetch: (options: { cancelRefetch: boolean }) => Promise<{ isError: boolean }>
}

type Check = { state: 'reading' | 'passed' | 'failed' }

/** Has a press wait until what it stands on has been read, where that may have changed since. */
export function useCheck(reads: Read[]) {
  const [check, setCheck] = useState<Check>()
  // One answer may have made another stale: that is being read once more.
  const isOutdated = check?.state === 'passed' && reads.some(read => read.isStale)
  if (isOutdated && reads.some(read => read.isError)) setCheck({ state: 'failed' })
  return {
    state: isOutdated ? 'reading' : check?.state,
    begin: async () => {
      const begun: Check = { state: 'reading' }
      setCheck(begun)
      // A read under way will do: while money keeps moving, there is always one.
      const answers = await Promise.all(
        reads
          .filter(read => read.isStale || read.isFetching)
          .map(read => read.refetch({ cancelRefetch: false })),
      )
      const state = answers.some(answer => answer.isError) ? 'failed' : 'passed'
      // Whatever the player has changed meanwhile has ended it.
      setCheck(latest => (latest === begun ? { state } : latest))
    },
    drop: () => setCheck(undefined),
  }
}
