import { useEffect, useState } from 'react'
import { UnheardAnswer } from '../outcomes'

type End = { answer?: unknown; failure?: unknown }

const onEnd = new Set<(id: string, end: End) => void>()

export function tellEnd(id: string, end: End) {
  for (const listener of onEnd) listener(id, end)
}

/**
 * How a write ended after all, for a screen that still says that nobody knows. It takes the place of the
 * write's own answer and failure.
 */
export function useLateEnd<Answer>({
  data,
  error,
}: {
  data: Answer | undefined
  error: Error | null
}): { data: Answer | undefined; error: Error | null } {
  const openId = error instanceof UnheardAnswer ? error.writeId : undefined
  const [late, setLate] = useState<End & { id: string }>()
  useEffect(() => {
    if (openId === undefined) return
    const listener = (id: string, end: End) => {
      if (id === openId) setLate({ id, ...end })
    }
    onEnd.add(listener)
    return () => void onEnd.delete(listener)
  }, [openId])
  if (openId === undefined || late?.id !== openId) return { data, error }
  return { data: late.answer as Answer | undefined, error: (late.failure as Error) ?? null }
}
