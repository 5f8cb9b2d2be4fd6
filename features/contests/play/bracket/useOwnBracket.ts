import type { BracketDetail, BracketPick, RoundEvent } from '@quorvex/api'
import { type BracketPicks, useSaveBracketPicks } from '@quorvex/exchange/engagements'
import { useState } from 'react'
import { create } from 'zustand'
import { choose, type Picks, picksWith, type Tree } from './tree'

const NO_PICKS: Picks = new Map()
const NONE_SAVED: BracketPick[] = []

/**
 * The picks that are still to be saved, by the bracket that they were made in. They wait for whoever signs
 * in again, or comes back to the contest.
 */
const useDrafts = create<Record<string, Picks>>(() => ({}))

function changeDraft(entryId: string, change: (draft: Picks) => Picks) {
  useDrafts.setState(drafts => ({ [entryId]: change(drafts[entryId] ?? NO_PICKS) }))
}

/** The bracket that the player is looking at, with the picks that are still to be saved. */
export function useOwnBracket(detail: BracketDetail, tree: Tree) {
  const { my_entries = [], my_picks = {}, picks_open = false } = detail
  const [chosenId, setChosenId] = useState<string>()
  const drafts = useDrafts()
  const { mutate, reset, isPending: saving, error: failure } = useSaveBracketPicks(forgetSaved)

  const entry = my_entries.find(({ entry_id }) => String(entry_id) === chosenId) ?? my_entries[0]
  const entryId = String(entry?.entry_id ?? '')
  const savedPicks = my_picks[entryId] ?? NONE_SAVED
  const saved = new Map(
    savedPicks.map(pick => [String(pick.round_event_id), String(pick.pick_side_id)]),
  )
  const draft = drafts[entryId] ?? NO_PICKS
  // Once picks lock, what was not saved is no part of the bracket.
  const [unsaved, lost] = picks_open ? [draft, NO_PICKS] : [NO_PICKS, draft]

  const hasFailed = failure !== null
  const discard = () => {
    changeDraft(entryId, () => NO_PICKS)
    if (hasFailed) reset()
  }
  // Takes the draft as it is by then, so that one pick leaves this function the same for every game.
  const pick = (game: RoundEvent, sideId: string) => {
    changeDraft(entryId, before => {
      const picks = picksWith(tree, saved, before)
      return choose(tree, { picks, unsaved: before }, game, sideId)
    })
    if (hasFailed) reset()
  }
  const save = () => {
    const picks = [...unsaved].map(([round_event_id, pick_side_id]) => ({
      round_event_id,
      pick_side_id,
    }))
    mutate({ entry_id: entryId, picks })
  }
  const select = (id: string) => {
    if (hasFailed) reset()
    setChosenId(id)
  }
  const picks = picksWith(tree, saved, unsaved)
  return {
    entry,
    entryId,
    savedPicks,
    picks,
    unsaved,
    /** What picks locked on before it was saved. */
    lost,
    /** In any of the player's brackets. */
    hasUnsaved: picks_open && my_entries.some(({ entry_id }) => drafts[String(entry_id)]?.size),
    saving,
    failure,
    pick,
    save,
    discard,
    select,
  }
}

/** What was picked while the save was on its way is still to be saved. */
function forgetSaved({ entry_id, picks }: BracketPicks, failure: Error | null) {
  if (failure) return
  const saved = new Map(picks.map(pick => [String(pick.round_event_id), String(pick.pick_side_id)]))
  changeDraft(
    String(entry_id),
    draft => new Map([...draft].filter(([gameId, sideId]) => saved.get(gameId) !== sideId)),
  )
}
