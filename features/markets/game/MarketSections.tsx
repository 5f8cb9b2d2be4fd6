/*
 * Turns the sections of a contest into headed groups of market blocks. MarketSections walks the
 * sections and wraps each entry in a memoized Entry, which picks the block for the entry's kind
 * and gives it links built from the contest and the market's id. Taps go the other way, through
 * onSelect. The memo compares props by content, so new objects with equal values stop there and
 * don't reach the blocks.
 */
import type { BoardParticipant } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import { Grid, Text, VStack } from '@quorvex/ui'
import { replaceEqualDeep } from '@tanstack/react-query'
import { memo } from 'react'
import { MarketBlock } from '../blocks/MarketBlock'
import { OutrightBlock } from '../blocks/OutrightBlock'
import { PlayerMarketBlock } from './athletes/PlayerMarketBlock'
import { lineParams, type MarketPath, marketHref } from './marketHref'
import type { TeamChip } from './teamChips'
import type { MarketEntry, VisibleSection } from './visibleSections'

/**
 * Every Entry receives all of these, so a change in one of them re-renders all markets, while a
 * changed entry re-renders just its own.
 */
type EntryProps = {
  contest: Omit<MarketPath, 'market_id'>
  participants: BoardParticipant[]
  teams: TeamChip[]
  /** The contest accepts no new orders. */
  closed: boolean
  /**
   * Reaches the markets of kind "players", whose lists it expands in full.
   */
  isSearching: boolean
  /**
   * Compared by identity, unlike the data beside it: a parent that passes a new function on each
   * render defeats the memo.
   */
  onSelect: (cell: BoardCell, marketDescription: string) => void
}

type MarketSectionsProps = EntryProps & { sections: VisibleSection[] }

/** All markets of a contest, in sections. Markets on athletes are shown side by side. */
export function MarketSections({ sections, ...entryProps }: MarketSectionsProps) {
  return sections.map(({ key, title, entries }) => {
    const blocks = entries.map(entry => (
      <Entry key={entry.marketId} entry={entry} {...entryProps} />
    ))
    return (
      <VStack key={key}>
        <Text variant="h2" role="heading" aria-level={2}>
          {title}
        </Text>
        {key === 'player' ? (
          <Grid min={420} maxColumns={2} gap="md">
            {blocks}
          </Grid>
        ) : (
          blocks
        )}
      </VStack>
    )
  })
}

/** A push replaces the objects of all markets. Comparing their contents re-renders only the changed ones. */
const Entry = memo(
  EntryContent,
  (before, after) => replaceEqualDeep<typeof after>(before, after) === before,
)

/**
 * replaceEqualDeep returns its first argument when both are equal in depth, which is why the
 * memo's check against "before" means "nothing changed". This function runs when some nested value
 * differs.
 */
function EntryContent({
  entry,
  contest,
  participants,
  teams,
  closed,
  isSearching,
  onSelect,
}: EntryProps & { entry: MarketEntry }) {
  const { marketId, label } = entry
  // The base of every link below; each kind adds its own parameters to it.
  const path = { market_id: marketId, ...contest }
  switch (entry.kind) {
    case 'players':
      return (
        <PlayerMarketBlock
          label={label}
          athletes={entry.rows}
          onSelect={onSelect}
          teams={teams}
          forceExpanded={isSearching}
          marketHref={marketHref(path)}
          hrefFor={athleteId => marketHref(path, { athlete_id: athleteId })}
        />
      )
    // One link for each side, so that a participant's row can open the market with that side
    // selected.
    case 'outright':
      return (
        <OutrightBlock
          description={label}
          outcomes={entry.cells}
          participants={participants}
          onSelect={onSelect}
          closed={closed}
          hrefFor={sideId => marketHref(path, { side_id: sideId })}
        />
      )
    // One link for the whole market, with parameters that lineParams derives from its cells.
    case 'plain':
      return (
        <MarketBlock
          description={label}
          outcomes={entry.cells}
          participants={participants}
          onSelect={onSelect}
          closed={closed}
          href={marketHref(path, lineParams(entry.cells))}
        />
      )
  }
}
