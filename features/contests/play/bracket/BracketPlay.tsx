import { useAskToLeave } from '@quorvex/frame'
import { EmptyState, SegmentedControl, VStack } from '@quorvex/ui'
import type { PlayProps } from '../playProps'
import { EntryCard } from './EntryCard'
import { LostPicks } from './LostPicks'
import { Rounds } from './Rounds'
import { Standings } from './Standings'
import { treeOf } from './tree'
import { useOwnBracket } from './useOwnBracket'
import { useSaveFooter } from './useSaveFooter'

/** Every game is picked before the first one starts. A picked side moves on into the next round. */
export function BracketPlay({ detail: contest, canPlay }: PlayProps<'bracket'>) {
  const { engagement, detail } = contest
  const { picks_open = false } = detail
  const tree = treeOf(detail)
  const own = useOwnBracket(detail, tree)
  useSaveFooter(own)
  useAskToLeave(own.toSave !== undefined && !own.saving, {
    title: 'Leave without saving your picks?',
    message: 'Only saved picks are part of your bracket.',
    confirmLabel: 'Leave',
    cancelLabel: 'Keep picking',
    destructive: true,
  })

  if (!detail.round_events?.length || !detail.bracket_rounds?.length) {
    return (
      <EmptyState
        icon="bracket"
        title="No bracket yet"
        description="This bracket hasn't been published."
      />
    )
  }
  return (
    <VStack gap="lg">
      {own.brackets.length > 1 && (
        <SegmentedControl
          options={own.brackets.map(({ id, name }) => ({ value: id, label: name }))}
          value={own.entryId}
          onChange={own.select}
        />
      )}
      <EntryCard
        engagement={engagement}
        detail={detail}
        canPlay={canPlay}
        entry={own.entry}
        games={tree.games}
        picks={own.picks}
        unsavedCount={own.unsaved.size}
        onEntered={entryId => {
          // Picks that are still to be saved stay in sight.
          if (own.unsaved.size === 0) own.select(entryId)
        }}
      />
      {own.lost.map(({ id, name, draft }) => (
        <LostPicks
          key={id}
          tree={tree}
          picks={draft}
          bracket={own.brackets.length > 1 ? name : undefined}
        />
      ))}
      <Rounds
        tree={tree}
        detail={detail}
        picks={own.picks}
        unsaved={own.unsaved}
        savedPicks={own.savedPicks}
        onPick={canPlay && picks_open && own.entry ? own.pick : undefined}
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
