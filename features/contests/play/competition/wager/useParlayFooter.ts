/*
 * Publishes a footer for the parlay through an effect and withdraws it when the legs go away or
 * the component unmounts. Only the leg count and the combined odds cause it to be published again.
 */
import type { OrderContextHash } from '@quorvex/api'
import { counted } from '@quorvex/exchange/engagements'
import { formatAmerican } from '@quorvex/exchange/odds'
import { useEffect, useEffectEvent } from 'react'
import { useSetPlayFooter } from '../../../frame/PlayFooter'

type ParlayFooter = {
  /**
   * Undefined means that no parlay is being built, so no footer is set; an empty array still shows
   * one.
   */
  legs?: OrderContextHash[]
  combined?: number
  onReview: () => void
  onCancel: () => void
}

/** Keeps the parlay that is being built in sight, under the games it is chosen from. */
export function useParlayFooter({ legs, combined, onReview, onCancel }: ParlayFooter) {
  const setFooter = useSetPlayFooter()
  // Effect events call the handlers of the latest render, so new callbacks needn't be dependencies
  // that republish the footer.
  const review = useEffectEvent(onReview)
  const cancel = useEffectEvent(onCancel)
  const count = legs?.length
  useEffect(() => {
    if (count === undefined) return
    setFooter({
      label: counted(count, 'leg'),
      caption: captionOf(count, combined),
      primary: {
        title: 'Review',
        disabled: count < 2,
        onPress: () => review(),
        testID: 'parlay-review',
      },
      secondary: { title: 'Cancel', onPress: () => cancel() },
    })
    // Runs before each new footer as well as on unmount, so the early return above never leaves an
    // old one behind.
    return () => setFooter(undefined)
  }, [count, combined, setFooter])
}

function captionOf(count: number, combined: number | undefined): string {
  if (count < 2) return 'Add at least two to parlay'
  return combined === undefined
    ? 'One of these has no price'
    : `Combined ${formatAmerican(combined)}`
}
