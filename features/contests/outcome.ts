import type { EngagementRecord } from '@quorvex/api'
import { defaultJoinOptions, money } from '@quorvex/exchange/engagements'
import { kindOf } from './play/kinds'

type Outcome = { text: string; isWon: boolean }

/** What a contest has come to for the player: what was won, or that the money is back. */
export function outcomeOf(engagement: EngagementRecord): Outcome | undefined {
  const { status, market_type, my_entry: entry } = engagement
  if (status === 'cancelled') {
    const words = 'This contest was called off.'
    return {
      text: hasPaid(engagement) ? `${words} ${returnedIn(engagement)}` : words,
      isWon: false,
    }
  }
  const winnings = Number(entry?.winnings) || 0
  const returned = Number(entry?.entry_detail?.returned_amount) || 0
  const back = [
    entry?.entry_detail?.game_called_off && 'The game was called off.',
    returned > 0 && `${money(returned, market_type)} that nobody won came back to you.`,
  ]
    .filter(Boolean)
    .join(' ')
  if (winnings <= 0) return back ? { text: back, isWon: false } : undefined
  const won = money(winnings, market_type)
  if (kindOf(engagement.engagement_type)?.returnsStakes && Number(entry?.score) < 0) {
    return { text: `${won} of what you staked came back`, isWon: false }
  }
  if (back) return { text: `You won ${won}. ${back}`, isWon: true }
  // Some pots pay in parts, while the contest goes on.
  return {
    text: status === 'settled' ? `You won ${won}` : `You have won ${won} so far`,
    isWon: true,
  }
}

/** Squares may have been resold: what players paid each other for them stays where it is. */
function returnedIn({ engagement_type }: EngagementRecord): string {
  return engagement_type === 'squares'
    ? 'What each square cost at the auction is back with its owner.'
    : 'What you paid is back.'
}

function hasPaid(engagement: EngagementRecord): boolean {
  if (engagement.my_entry?.status !== 'active') return false
  // Where nobody joins, the first purchase or stake made the entry.
  if (kindOf(engagement.engagement_type)?.needsNoEntry) return true
  const { escrow_amount = 0 } = defaultJoinOptions(engagement)
  return (Number(engagement.entry_cost) || 0) + escrow_amount > 0
}

/** Whether the contest belongs to the past. */
export function isOver({ status }: EngagementRecord): boolean {
  return status === 'settled' || status === 'cancelled'
}
