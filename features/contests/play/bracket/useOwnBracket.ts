import type { BracketDetail } from '@quorvex/api'
import { useSaveBracketPicks } from '@quorvex/exchange/engagements'
import { useState } from 'react'
import { choose, type Picks, type Tree } from './tree'

const NO_PICKS: Picks = new Map()

/** The bracket that the player is looking at, with the picks that are still to be saved. */
export function useOwnBracket({ my_entries = [], my_picks = {}, picks_open }: BracketDetail) {
  const [chosenId, setChosenId] = useState<string>()
  const [draft, setDraft] = useState({ entryId: '', picks: NO_PICKS })
  const save = useSaveBracketPicks()

  const entry = my_entries.find(({ entry_id }) => String(entry_id) === chosenId) ?? my_entries[0]
  const entryId = String(entry?.entry_id ?? '')
  const savedPicks = my_picks[entryId] ?? []
  // Once picks lock, what was not saved is no part of the bracket.
  const unsaved = picks_open && draft.entryId === entryId ? draft.picks : NO_PICKS

  const discard = () => {
    setDraft({ entryId, picks: NO_PICKS })
    if (save.isError) save.reset()
  }
  return {
    entry,
    entryId,
    savedPicks,
    unsaved,
    saving: save.isPending,
    failure: save.error,
    discard,
    select: (id: string) => {
      discard()
      setChosenId(id)
    },
    pick: (tree: Tree, picks: Picks, game: Parameters<typeof choose>[2], sideId: string) => {
      setDraft({ entryId, picks: choose(tree, { picks, unsaved }, game, sideId) })
      if (save.isError) save.reset()
    },
    save: () => {
      const sent = [...unsaved]
      const picks = sent.map(([round_event_id, pick_side_id]) => ({ round_event_id, pick_side_id }))
      save.mutate(
        { entry_id: entryId, picks },
        { onSuccess: () => setDraft(now => (now.entryId === entryId ? without(now, sent) : now)) },
      )
    },
  }
}

type Draft = { entryId: string; picks: Picks }

/** What was picked while the save was on its way is still to be saved. */
function without({ entryId, picks }: Draft, sent: [string, string][]): Draft {
  const saved = new Map(sent)
  const left = [...picks].filter(([gameId, sideId]) => saved.get(gameId) !== sideId)
  return { entryId, picks: new Map(left) }
}
