import type { PlayerRecordKey } from '@quorvex/frame/freshness'
import { resetWithPlayerSession } from '@quorvex/frame/session'
import { usePendingWrites } from '@quorvex/frame/writes'
import { hashKey } from '@tanstack/react-query'
import { create } from 'zustand'

type Draft = {
  typed?: string
  /** The text that is being posted, or that couldn't be posted. */
  unposted?: string
}

/**
 * The drafts, by mutation key. They outlive their sheet, their page and an
 * expired session, but not a sign-out.
 */
const useDrafts = create<Record<string, Draft | undefined>>(() => ({}))
resetWithPlayerSession(useDrafts)

/** Returns the draft of one text field. `writeKey` is the mutation key of the requests that post its text. */
export function useDraft(writeKey: PlayerRecordKey) {
  const name = hashKey(writeKey)
  const isPosting = usePendingWrites(writeKey).length > 0
  const { typed = '', unposted } = useDrafts(drafts => drafts[name]) ?? {}
  const change = (draft: Draft) => useDrafts.setState({ [name]: draft })
  // Put text that couldn't be posted before what the player has typed since.
  const text = isPosting ? typed : [unposted, typed].filter(Boolean).join('\n')
  return {
    text,
    setText: (next: string) => change({ typed: next, unposted: isPosting ? unposted : undefined }),
    isPosting,
    /** Clears the field when its text is sent. The player can already type the next one. */
    clearForSending: () => {
      change({ unposted: text })
      return {
        onSuccessAnywhere: () =>
          useDrafts.setState(drafts => ({ [name]: { typed: drafts[name]?.typed } })),
      }
    },
  }
}
