import type { BracketDetail, BracketPick, RoundEvent } from '@quorvex/api'
import { useSaveBracketPicks } from '@quorvex/exchange/engagements'
import { useState } from 'react'
import { addPick, isSameId, mergePicks, type Picks, type Tree } from './tree'

const NO_PICKS: Picks = new Map()
const NO_SAVED_PICKS: BracketPick[] = []

/** Key for picks made before the id of the player's first bracket is known. */
const UNKNOWN_ENTRY = ''

/** The player's bracket on the screen, with its saved and unsaved picks. */
export function useOwnBracket(
  key: string,
  { my_entries = [], my_picks = {} }: BracketDetail,
  tree: Tree,
) {
  const [chosenId, setChosenId] = useState<string>()
  /** Unsaved picks, keyed by the bracket's id. */
  const [drafts, setDrafts] = useState<Record<string, Picks>>({})
  const saving = useSaveBracketPicks(key)

  const entry = my_entries.find(({ entry_id }) => String(entry_id) === chosenId) ?? my_entries[0]
  const entryId = String(entry?.entry_id ?? UNKNOWN_ENTRY)
  const earlyPicks = drafts[UNKNOWN_ENTRY]
  if (entry && earlyPicks)
    setDrafts(({ [UNKNOWN_ENTRY]: _moved, ...all }) => ({ ...all, [entryId]: earlyPicks }))
  // After leaving and reopening the page, the player still sees the picks that are being saved.
  const sent = isSameId(saving.chosen?.entry_id, entryId) ? saving.chosen?.picks : undefined
  const sentPicks = sent ? picksOf(sent) : NO_PICKS
  const unsaved = drafts[entryId] ?? sentPicks
  // Updates the latest picks instead of those from this render. So the function doesn't change with every
  // pick, and memoised rows don't re-render.
  const updatePicks = (next: (before: Picks) => Picks) =>
    setDrafts(all => ({ ...all, [entryId]: next(all[entryId] ?? sentPicks) }))
  const savedPicks = my_picks[entryId] ?? NO_SAVED_PICKS
  const saved = picksOf(savedPicks)
  const discard = () => {
    updatePicks(() => NO_PICKS)
    if (saving.isError) saving.reset()
  }
  return {
    entry,
    entryId,
    savedPicks,
    picks: mergePicks(tree, saved, unsaved),
    unsaved,
    isSaving: sent !== undefined,
    failure: isSameId(saving.variables?.entry_id, entryId) ? saving.error : null,
    discard,
    pick: (game: RoundEvent, sideId: string) =>
      updatePicks(before => {
        const picks = mergePicks(tree, saved, before)
        return addPick(tree, { picks, unsaved: before }, game, sideId)
      }),
    save: () => {
      if (!entry) return
      const picks = [...unsaved].map(([round_event_id, pick_side_id]) => ({
        round_event_id,
        pick_side_id,
      }))
      // Picks made while the request was in flight stay unsaved.
      const withoutSent = (now: Picks) =>
        new Map([...now].filter(([id, side]) => unsaved.get(id) !== side))
      saving.mutate(
        { entry_id: entryId, picks },
        { onSuccessAnywhere: () => updatePicks(withoutSent) },
      )
    },
    select: (id: string) => {
      discard()
      setChosenId(id)
    },
  }
}

function picksOf(picks: BracketPick[]): Picks {
  return new Map(picks.map(pick => [String(pick.round_event_id), String(pick.pick_side_id)]))
}
