/*
 * Searches for players by username as the viewer types. The field shows the raw text at once,
 * while the query gets the debounced text. Below the field come a skeleton, an error with a retry,
 * a note that nobody was found, or the matches.
 */
import { SearchField } from '@quorvex/frame'
import { useDebounced } from '@quorvex/frame/queries'
import { EmptyState, Skeleton, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { usePlayerDirectorySearch } from '../groups/queries'
import { MatchRow } from './MatchRow'

const DEBOUNCE_MS = 250

/**
 * The "Nobody by that name" note needs an answer with an empty list. Before any answer, data is
 * undefined and the note stays away.
 */
export function UsernameSearch({ onLeave }: { onLeave: () => void }) {
  const [text, setText] = useState('')
  const search = usePlayerDirectorySearch(useDebounced(text, DEBOUNCE_MS), true)
  return (
    <VStack>
      <SearchField label="Search by username" value={text} onChange={setText} />
      {search.isLoading && <Skeleton.List count={3} height={56} />}
      {search.isLoadingError && <EmptyState title="Couldn't search" onRetry={search.refetch} />}
      {search.data?.length === 0 && (
        <EmptyState
          tone="notFound"
          title="Nobody by that name"
          description="Check the spelling, or ask them for their username."
        />
      )}
      {search.data?.map(({ player_id, username }) => (
        // Leave out the real name, because these players are strangers and not the viewer's own contacts.
        <MatchRow key={player_id} player={{ player_id, username }} onLeave={onLeave} />
      ))}
    </VStack>
  )
}
