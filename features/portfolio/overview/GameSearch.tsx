/*
 * Renders the heading, the search field and the message for an empty result above the list of
 * contests. The parent holds the search text and does the filtering, and passes only the number of
 * matches. The cancel button covers the entries of all groups, including those that the search
 * hides.
 */
import type { PortfolioGroup } from '@quorvex/exchange/holdings'
import { SearchField } from '@quorvex/frame'
import { EmptyState, SectionHeader, VStack } from '@quorvex/ui'
import { CancelAllButton } from './CancelAllButton'

type GameSearchProps = {
  groups: PortfolioGroup[]
  /** How many groups match the search. */
  matchCount: number
  search: string
  onSearch: (search: string) => void
}

/** The heading above the contests, with their number and a search field. */
export function GameSearch({ groups, matchCount, search, onSearch }: GameSearchProps) {
  // Spaces alone don't count as a search. With 12 groups of which 3 match, the heading ends in “3
  // of 12”, and without a search in “12”.
  const count = search.trim() ? `${matchCount} of ${groups.length}` : groups.length
  return (
    <VStack gap="sm">
      <SectionHeader
        title={`By contest · ${count}`}
        right={
          <CancelAllButton
            entries={groups.flatMap(({ entries }) => entries)}
            scope="across your portfolio"
          />
        }
      />
      <SearchField label="Search your positions" value={search} onChange={onSearch} />
      {matchCount === 0 && (
        <EmptyState
          icon="search"
          title={`Nothing matching “${search}”`}
          description="Try a team, a contest or an outcome you hold."
        />
      )}
    </VStack>
  )
}
