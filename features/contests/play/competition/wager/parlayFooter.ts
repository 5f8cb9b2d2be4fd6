/*
 * Builds the footer's texts and buttons from the legs and the combined odds, without state or
 * hooks, so the caller must build it anew when either changes.
 */
import type { OrderContextHash } from '@quorvex/api'
import { formatCount } from '@quorvex/exchange/engagements'
import { formatAmerican } from '@quorvex/exchange/odds'
import type { PlayFooter } from '../../../frame/PlayFooter'

type BuiltParlay = {
  legs: OrderContextHash[]
  combined?: number
  onReview: () => void
  onCancel: () => void
}

/** Returns a footer that shows the parlay while the player chooses its legs. */
export function parlayFooter({ legs, combined, onReview, onCancel }: BuiltParlay): PlayFooter {
  // Review depends on the number of legs alone. With a price missing it can still be pressed, and
  // the caption tells what is wrong.
  return {
    label: formatCount(legs.length, 'leg'),
    caption: captionOf(legs.length, combined),
    primary: {
      title: 'Review',
      disabled: legs.length < 2,
      onPress: onReview,
      testID: 'parlay-review',
    },
    secondary: { title: 'Cancel', onPress: onCancel },
  }
}

/**
 * The count is tested first, so a single leg, which has no combined odds, isn't reported as
 * lacking a price.
 */
function captionOf(count: number, combined: number | undefined): string {
  if (count < 2) return 'Add at least two to parlay'
  return combined === undefined
    ? 'One of these has no price'
    : `Combined ${formatAmerican(combined)}`
}
