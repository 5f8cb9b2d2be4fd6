import type { BracketDetail, BracketPick, RoundEvent } from '@quorvex/api'
import { useSaveBracketPicks } from '@quorvex/exchange/engagements'
import { useState } from 'react'
import { choose, type Picks, picksWith, type Tree } from './tree'

const NO_PICKS: Picks = new Map()
const NONE_SAVED: BracketPick[] = []

/** The bracket that the player is looking at, with the picks that are still to be saved. */
export function useOwnBracket(detail: BracketDetail, tree: Tree) {
  const { my_entries = [], my_picks = {}, picks_open = false } = detail
  const [chosenId, setChosenId] = useState<string>()
  const [draft, setDraft] = useState<Draft>({ entryId: '', picks: NO_PICKS })
  const { mutate, reset, isPending: saving, error: failure } = useSaveBracketPicks()

  const entry = my_entries.find(({ entry_id }) => String(entry_id) === chosenId) ?? my_entries[0]
  const entryId = String(entry?.entry_id ?? '')
  const savedPicks = my_picks[entryId] ?? NONE_SAVED
  const saved = new Map(
    savedPicks.map(pick => [String(pick.round_event_id), String(pick.pick_side_id)]),
  )
  // Once picks lock, what was not saved is no part of the bracket.
  const unsaved = picks_open ? picksIn(draft, entryId) : NO_PICKS

  const hasFailed = failure !== null
  const discard = () => {
    setDraft({ entryId, picks: NO_PICKS })
    if (hasFailed) reset()
  }
  // Takes the draft as it is by then, so that one pick leaves this function the same for every game.
  const pick = (game: RoundEvent, sideId: string) => {
    setDraft(now => {
      const before = picksIn(now, entryId)
      const picks = picksWith(tree, saved, before)
      return { entryId, picks: choose(tree, { picks, unsaved: before }, game, sideId) }
    })
    if (hasFailed) reset()
  }
  const save = () => {
    const sent = [...unsaved]
    const picks = sent.map(([round_event_id, pick_side_id]) => ({ round_event_id, pick_side_id }))
    mutate(
      { entry_id: entryId, picks },
      { onSuccess: () => setDraft(now => (now.entryId === entryId ? without(now, sent) : now)) },
    )
  }
  const select = (id: string) => {
    discard()
    setChosenId(id)
  }
  const picks = picksWith(tree, saved, unsaved)
  return {
    entry,
    entryId,
    savedPicks,
    picks,
    unsaved,
    saving,
    failure,
    pick,
    save,
    discard,
    select,
  }
}

/** Picks belong to the bracket that they were made in. */
type Draft = { entryId: string; picks: Picks }

function picksIn({ entryId, picks }: Draft, wantedId: string): Picks {
  return entryId === wantedId ? picks : NO_PICKS
}

/** What was picked while the save was on its way is still to be saved. */
function without({ entryId, picks }: Draft, sent: [string, string][]): Draft {
  const saved = new Map(sent)
  const left = [...picks].filter(([gameId, sideId]) => saved.get(gameId) !== sideId)
  return { entryId, picks: new Map(left) }
}
