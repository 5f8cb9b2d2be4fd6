/*
 * Shows a footer with Save and Discard on the play page while there are picks to save. The hook
 * renders nothing itself: an effect passes the footer to the page through a setter, and its
 * cleanup takes it away.
 */
import { counted } from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import { useEffect, useEffectEvent } from 'react'
import { useSetPlayFooter } from '../../frame/PlayFooter'
import type { Picks } from './tree'

type SaveFooter = {
  entryId: string
  toSave: { id: string; name: string; draft: Picks } | undefined
  saving: boolean
  failure: Error | null
  save: () => void
  discard: () => void
}

/** Keeps the picks that are still to be saved in sight, whichever bracket the player looks at. */
export function useSaveFooter(own: SaveFooter) {
  const { entryId, toSave, saving, failure, save, discard } = own
  const setFooter = useSetPlayFooter()
  // Effect events call the functions of the latest render, so new callbacks don't set the footer
  // again.
  const savePicks = useEffectEvent(save)
  const discardPicks = useEffectEvent(discard)
  const count = toSave?.draft.size ?? 0
  // Starts with a space because it is appended to the count.
  const where = toSave && toSave.id !== entryId ? ` in ${toSave.name}` : ''
  const caption = failure ? errorMessage(failure) : counted(count, 'pick') + where
  useEffect(() => {
    // The cleanup of the previous run has already removed the footer.
    if (count === 0) return
    setFooter({
      label: 'Unsaved',
      caption,
      primary: {
        title: 'Save picks',
        loading: saving,
        onPress: () => savePicks(),
        testID: 'bracket-save',
      },
      secondary: { title: 'Discard', onPress: () => discardPicks() },
    })
    return () => setFooter(undefined)
  }, [count, caption, saving, setFooter])
}
