import type { BracketDetail, BracketPick, RoundEvent } from '@quorvex/api'
import { useSaveBracketPicks } from '@quorvex/exchange/engagements'
import { useState } from 'react'
import { useOnceDone } from '../useOnceDone'
import { choose, type Picks, picksWith, type Tree } from './tree'

const NO_PICKS: Picks = new Map()
const NONE_SAVED: BracketPick[] = []

/** The bracket that the player is looking at, and the picks in it that are still to be saved. */
export function useOwnBracket({ my_entries = [], my_picks = {} }: BracketDetail, tree: Tree) {
  const [chosenId, setChosenId] = useState<string>()
  const [unsaved, setUnsaved] = useState(NO_PICKS)
  const saving = useSaveBracketPicks()
  const { mutate, reset, isPending: isSaving, error: failure } = saving
  // What was picked while they were on their way is still to be saved.
  useOnceDone(saving, ({ picks }) => {
    const sent = new Map(picks.map(pick => [pick.round_event_id, pick.pick_side_id]))
    setUnsaved(now => new Map([...now].filter(([id, side]) => sent.get(id) !== side)))
  })

  const entry = my_entries.find(({ entry_id }) => String(entry_id) === chosenId) ?? my_entries[0]
  const entryId = String(entry?.entry_id ?? '')
  const savedPicks = my_picks[entryId] ?? NONE_SAVED
  const saved: Picks = new Map(
    savedPicks.map(pick => [String(pick.round_event_id), String(pick.pick_side_id)]),
  )
  const discard = () => {
    setUnsaved(NO_PICKS)
    reset()
  }
  return {
    entry,
    entryId,
    savedPicks,
    picks: picksWith(tree, saved, unsaved),
    unsaved,
    isSaving,
    failure,
    discard,
    // Takes the picks as they are by then, so that one pick leaves this function the same for every game.
    pick: (game: RoundEvent, sideId: string) =>
      setUnsaved(before => {
        const picks = picksWith(tree, saved, before)
        return choose(tree, { picks, unsaved: before }, game, sideId)
      }),
    save: () => {
      if (!entry) return
      const picks = [...unsaved].map(([round_event_id, pick_side_id]) => ({
        round_event_id,
        pick_side_id,
      }))
      mutate({ entry_id: entryId, picks })
    },
    /** Without an id the first one is shown. */
    select: (id?: string) => {
      setChosenId(id)
      discard()
    },
  }
}
