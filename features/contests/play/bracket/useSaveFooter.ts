import { counted } from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import { useEffect, useEffectEvent } from 'react'
import { useSetPlayFooter } from '../../frame/PlayFooter'

type SaveFooter = {
  unsaved: ReadonlyMap<string, string>
  saving: boolean
  failure: Error | null
  save: () => void
  discard: () => void
}

/** Keeps the picks that are still to be saved in sight, wherever in the bracket the player is. */
export function useSaveFooter({ unsaved, saving, failure, save, discard }: SaveFooter) {
  const setFooter = useSetPlayFooter()
  const savePicks = useEffectEvent(save)
  const discardPicks = useEffectEvent(discard)
  const count = unsaved.size
  const caption = failure ? errorMessage(failure) : counted(count, 'pick')
  useEffect(() => {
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
