import type { OwnKey } from '@quorvex/frame/freshness'
import { endsWithTurn } from '@quorvex/frame/session'
import { useUnanswered } from '@quorvex/frame/writes'
import { hashKey } from '@tanstack/react-query'
import { create } from 'zustand'

type Draft = {
  typed?: string
  /** What is being posted, or couldn't be. */
  unposted?: string
}

/** By place. They outlive the sheet or the page in which they were written, and their player's session. */
const useDrafts = create<Record<string, Draft | undefined>>(() => ({}))
endsWithTurn(useDrafts)

/** What is written for one place, named as the write that posts it. */
export function useDraft(place: OwnKey) {
  const name = hashKey(place)
  const isPosting = useUnanswered(place).length > 0
  const { typed = '', unposted } = useDrafts(drafts => drafts[name]) ?? {}
  const change = (draft: Draft) => useDrafts.setState({ [name]: draft })
  // What couldn't be posted stands before what was written since.
  const text = isPosting ? typed : [unposted, typed].filter(Boolean).join('\n')
  return {
    text,
    write: (next: string) => change({ typed: next, unposted: isPosting ? unposted : undefined }),
    isPosting,
    /** Empties the field for what comes next. */
    take: () => {
      change({ unposted: text })
      return {
        onTaken: () => useDrafts.setState(drafts => ({ [name]: { typed: drafts[name]?.typed } })),
      }
    },
  }
}
