import type { CompetitionDetail, CompetitionPayoutTier } from '@quorvex/api'
import { ordinal } from '../../../ordinal'

export const PAYOUT_MODES: Record<string, string | undefined> = {
  battle_royale: 'Winner takes all. A tie splits first place.',
  double_up: 'Finish in the top half and double your money.',
  podium: 'The top three are paid, most to first.',
  top_ten: 'The top ten are paid, tapering down the board.',
  outpace: 'Everyone who beats the pacer shares the pot.',
  custom: 'A custom structure — the breakdown is below.',
}

/** Returns the minimum and maximum number of picks in an entry. 0 means no limit. */
export function pickBounds(detail: CompetitionDetail): { min: number; max: number } {
  const { required_picks, required_picks_min, required_picks_max } = detail
  return {
    min: required_picks_min ?? required_picks ?? 0,
    max: required_picks_max ?? required_picks ?? 0,
  }
}

/** Whether players stake wagers from a balance that the contest gives them. Otherwise it is a pick'em. */
export function isWager({ scoring_mode, starting_balance }: CompetitionDetail): boolean {
  return scoring_mode === 'net' && (starting_balance ?? 0) > 0
}

export function tierSentence({
  tier = 1,
  tier_type,
  tier_amt = 0,
  payout = 0,
}: CompetitionPayoutTier) {
  const share = `${payout}% of the pot`
  if (tier_type === 'place') return `${ordinal(tier)} place — ${share}`
  if (tier_type === 'pct') return `Top ${tier_amt}% of the field share ${share}`
  return tier_amt > 1 ? `Top ${tier_amt} share ${share}` : `First place — ${share}`
}
