import { SearchField } from '@quorvex/frame'
import { useDebounced } from '@quorvex/frame/queries'
import { useEffect, useEffectEvent, useState } from 'react'

const DEBOUNCE_MS = 250

type BoardSearchProps = { query: string; onSearch: (query: string) => void }

/** Searches when the player pauses typing, not after every key. */
export function BoardSearch({ query, onSearch }: BoardSearchProps) {
  const [text, setText] = useState(query)
  const debouncedText = useDebounced(text, DEBOUNCE_MS)
  const search = useEffectEvent(() => {
    if (debouncedText !== query) onSearch(debouncedText)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs only when the debounced text changes
  useEffect(() => search(), [debouncedText])

  return <SearchField testID="board-search" label="Search teams" value={text} onChange={setText} />
}
