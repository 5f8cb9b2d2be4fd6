/*
 * Shows the board with its cards in the virtualised list.
 */
import { AllCards } from './AllCards'
import { Board } from './Board'

export function MarketsScreen() {
  return <Board Cards={AllCards} />
}
