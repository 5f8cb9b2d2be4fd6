import { duration } from '@quorvex/ui'
import { type SlipSelection, useSlip } from './useSlip'

/** A closing sheet keeps its content until it is out of sight. */
const REMOVAL_WAIT_MS = duration.fast + 60

/** Hides the slip, and empties it once it can't be seen. */
export function dismissSlip() {
  const { selections, close, remove } = useSlip.getState()
  const [selection] = selections
  close()
  if (!selection) return
  setTimeout(() => {
    // Opened again in the meantime, it still wants its selection.
    if (!useSlip.getState().open) remove(selection.order_context_hash)
  }, REMOVAL_WAIT_MS)
}

export function titleOf({ action, title }: SlipSelection): string {
  return action === 'sell' ? `Sell · ${title}` : title
}

export function subtitleOf({ contestTitle, marketDescription }: SlipSelection): string {
  return [contestTitle, marketDescription].filter(Boolean).join(' · ')
}
