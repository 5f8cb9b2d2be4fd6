/*
 * Turns the contest's data into a tree of games, derives the player's own bracket from it, and
 * shares that one state among the parts of the page. A pick made in Rounds goes to own.pick and
 * comes back as new picks and a new unsaved set, which EntryCard and UnsavedBar count.
 */
import { useIsEntryPending } from '@quorvex/exchange/engagements'
import { EmptyState, VStack } from '@quorvex/ui'
import type { PlayProps } from '../playProps'
import { EntryCard } from './EntryCard'
import { Rounds } from './Rounds'
import { Standings } from './Standings'
import { buildTree } from './tree'
import { UnsavedBar } from './UnsavedBar'
import { useOwnBracket } from './useOwnBracket'

/**
 * Players pick the winner of every game before the first game starts. Their picks advance to the next round.
 */
export function BracketPlay({ detail: contest, canPlay }: PlayProps<'bracket'>) {
  const { engagement, detail } = contest
  const tree = buildTree(detail)
  // This needs the tree, so buildTree runs first, even for a bracket without rounds or games. The
  // hooks stay above the early return because React requires the same hooks in the same order on
  // every render.
  const own = useOwnBracket(engagement.engagement_key, detail, tree)
  // Joining also creates the player's first bracket, which isn't in the
  // contest's data until the next refetch.
  const isStarting = useIsEntryPending(engagement.engagement_key) && !own.entry

  if (!detail.round_events?.length || !detail.bracket_rounds?.length) {
    return (
      <EmptyState
        icon="bracket"
        title="No bracket yet"
        description="This bracket hasn't been published."
      />
    )
  }
  // While the first bracket is being created there is no entry to save picks to, so UnsavedBar is
  // told that a save is in progress.
  return (
    <VStack gap="lg">
      <EntryCard
        engagement={engagement}
        detail={detail}
        canPlay={canPlay}
        entry={own.entry}
        isStarting={isStarting}
        games={tree.games}
        picks={own.picks}
        unsavedCount={own.unsaved.size}
        onSelect={own.select}
      />
      <Rounds
        tree={tree}
        detail={detail}
        picks={own.picks}
        unsaved={own.unsaved}
        savedPicks={own.savedPicks}
        onPick={canPlay && detail.picks_open ? own.pick : undefined}
      />
      <UnsavedBar
        count={own.unsaved.size}
        isOpen={canPlay && detail.picks_open === true}
        isSaving={own.isSaving || isStarting}
        failure={own.failure}
        onSave={own.save}
        onDiscard={own.discard}
      />
      <Standings
        rows={detail.standings ?? []}
        names={tree.names}
        ownEntryId={own.entryId}
        marketType={engagement.market_type}
      />
    </VStack>
  )
}
