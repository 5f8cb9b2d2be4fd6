import type { OwnKey } from '@quorvex/frame/freshness'
import { endsWithTurn } from '@quorvex/frame/session'
import { useUnanswered } from '@quorvex/frame/writes'
import { hashKey } from '@tanstack/react-query'
import { useState } from 'react'
import { create } from 'zustand'

/** By place: what is being posted, or couldn't be. It outlives the sheet or the page in which it was written. */
const useUnposted = create<Record<string, string | undefined>>(() => ({}))
endsWithTurn(useUnposted)

/** What is written for one place, named as the write that posts it. */
export function useDraft(place: OwnKey) {
  const name = hashKey(place)
  const isPosting = useUnanswered(place).length > 0
  const kept = useUnposted(texts => texts[name])
  const unposted = isPosting ? undefined : kept
  const [typed, setTyped] = useState('')
  // It stands before what was written since.
  const text = [unposted, typed].filter(Boolean).join('\n')
  const write = (next: string) => {
    if (unposted) useUnposted.setState({ [name]: undefined })
    setTyped(next)
  }
  return {
    text,
    write,
    isPosting,
    /** Empties the field for what comes next. */
    take: () => {
      useUnposted.setState({ [name]: text })
      setTyped('')
      return { onTaken: () => useUnposted.setState({ [name]: undefined }) }
    },
  }
}
