import type { ChallengeTarget, SlipSelection } from '@quorvex/exchange/slip'
import { useState } from 'react'

/**
 * Whom the order goes to: whom the player had set out to challenge when they picked the outcome, or has chosen
 * in the ticket since. Who was chosen there stays with the next outcome, unless it is picked for somebody.
 */
export function useOpponent(selection: SlipSelection) {
  const first = { selection, opponent: selection.opponent, isChosen: false }
  const [held, setHeld] = useState(first)
  if (selection !== held.selection) {
    // A sale has no opponent, and leaves none to the next outcome.
    const stays = held.isChosen && !selection.opponent && selection.action !== 'sell'
    setHeld(stays ? { ...held, selection } : first)
  }
  const choose = (opponent: ChallengeTarget | undefined) =>
    setHeld({ selection, opponent, isChosen: true })
  return [held.opponent, choose] as const
}
