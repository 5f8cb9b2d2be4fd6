import { duration } from '@quorvex/ui'
import { type SlipSelection, useSlip } from './useSlip'

/** The closing sheet keeps its content until it is out of view. */
const REMOVAL_WAIT_MS = duration.fast + 60

/** Closes the slip, and empties it after the closing animation. */
export function dismissSlip() {
  const { selections, close, remove } = useSlip.getState()
  const [selection] = selections
  close()
  if (!selection) return
  setTimeout(() => {
    // If the slip has been opened again meanwhile, it keeps its selection.
    if (!useSlip.getState().open) remove(selection.order_context_hash)
  }, REMOVAL_WAIT_MS)
}

export function selectionTitle({ action, title }: SlipSelection): string {
  return action === 'sell' ? `Sell · ${title}` : title
}

export function selectionSubtitle({ contestTitle, marketDescription }: SlipSelection): string {
  return [contestTitle, marketDescription].filter(Boolean).join(' · ')
}
