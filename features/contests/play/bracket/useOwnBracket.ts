import type { BracketDetail, BracketPick, Id, RoundEvent } from '@quorvex/api'
import { useSaveBracketPicks } from '@quorvex/exchange/engagements'
import { useEffect, useEffectEvent, useState } from 'react'
import { useKept, without } from '../../useKept'
import { choose, type Picks, picksWith, type Tree } from './tree'

const NO_PICKS: Picks = new Map()
const NONE_SAVED: BracketPick[] = []

/** Picks that are still to be saved, by the bracket that they were made in. */
type Drafts = Record<string, Picks>

const NO_DRAFTS: Drafts = {}

/** One of the player's brackets, with the picks that are still to be saved or came too late. */
type OwnBracket = { id: string; name: string; draft: Picks }

/** The bracket that the player is looking at, and what is still to be saved in any of theirs. */
export function useOwnBracket(detail: BracketDetail, tree: Tree) {
  const { my_entries = [], my_picks = {}, picks_open = false } = detail
  const [chosenId, setChosenId] = useState<string>()
  const [drafts, changeDrafts] = useKept('bracket picks', NO_DRAFTS)
  const changeDraft = (id: string, change: (draft: Picks) => Picks) =>
    changeDrafts(now => ({ ...now, [id]: change(now[id] ?? NO_PICKS) }))
  const {
    mutate,
    reset,
    isPending: saving,
    error: failure,
  } = useSaveBracketPicks(({ entry_id, picks }, refusal) => {
    if (!refusal) changeDraft(String(entry_id), draft => stillToSave(draft, picks))
  })

  const entry = my_entries.find(({ entry_id }) => String(entry_id) === chosenId) ?? my_entries[0]
  const entryId = String(entry?.entry_id ?? '')
  const savedPicks = my_picks[entryId] ?? NONE_SAVED
  const saved = picksOf(savedPicks)
  // Also when the answer to saving them was lost, saved picks are no draft any more.
  const draftOf = (id: string) => stillToSave(drafts[id] ?? NO_PICKS, my_picks[id] ?? NONE_SAVED)
  const draft = draftOf(entryId)
  // For good: another device may change them later.
  const isSavedMeanwhile = draft.size < (drafts[entryId]?.size ?? 0)
  const forgetSaved = useEffectEvent(() =>
    changeDraft(entryId, now => stillToSave(now, savedPicks)),
  )
  useEffect(() => {
    if (isSavedMeanwhile) forgetSaved()
  }, [isSavedMeanwhile])
  const brackets = my_entries.map(({ entry_id, entry_detail }, index): OwnBracket => {
    const id = String(entry_id)
    return { id, name: entry_detail?.entry_name || `Bracket ${index + 1}`, draft: draftOf(id) }
  })
  const drafted = brackets.filter(bracket => bracket.draft.size > 0)
  // Once picks lock, what was not saved is no part of the bracket.
  const unsaved = picks_open ? draft : NO_PICKS
  // The one that is shown comes first.
  const toSave = picks_open ? (drafted.find(({ id }) => id === entryId) ?? drafted[0]) : undefined

  const hasFailed = failure !== null
  const discard = () => {
    if (toSave) changeDraft(toSave.id, () => NO_PICKS)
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
    if (!toSave) return
    const picks = [...toSave.draft].map(([round_event_id, pick_side_id]) => ({
      round_event_id,
      pick_side_id,
    }))
    mutate({ entry_id: toSave.id, picks })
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
    brackets,
    /** Those that picks locked on before they were saved. */
    lost: picks_open ? [] : drafted,
    /** What "Save" and "Discard" are about. */
    toSave,
    saving,
    failure,
    pick,
    save,
    discard,
    select,
  }
}

type SavedPick = { round_event_id: Id; pick_side_id: Id }

function picksOf(picks: SavedPick[]): Picks {
  return new Map(picks.map(pick => [String(pick.round_event_id), String(pick.pick_side_id)]))
}

function stillToSave(draft: Picks, savedPicks: SavedPick[]): Picks {
  return without(draft, picksOf(savedPicks))
}
