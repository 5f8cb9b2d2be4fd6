import type { OwnKey } from '@quorvex/frame/freshness'
import { endsWithTurn } from '@quorvex/frame/session'
import { hashKey } from '@tanstack/react-query'
import { useState } from 'react'
import { create } from 'zustand'
import { useUnanswered } from '../choices'

/** What the player wanted to post and nobody has taken yet. It outlives the sheet or the page it stands in. */
const useUnposted = create<Record<string, string | undefined>>(() => ({}))
endsWithTurn(useUnposted)

/** What is written for one place, named as the write that posts it. Until "Post" it goes with its field. */
export function useDraft(place: OwnKey) {
  const name = hashKey(place)
  const unposted = useUnposted(texts => texts[name])
  const keep = (text: string | undefined) => useUnposted.setState({ [name]: text })
  const [typed, setTyped] = useState('')
  const text = unposted ?? typed
  return {
    text,
    write: unposted === undefined ? setTyped : keep,
    isPosting: useUnanswered(place).length > 0,
    keepUntilTaken: () => {
      keep(text)
      setTyped('')
      return { onTaken: () => keep(undefined) }
    },
  }
}
