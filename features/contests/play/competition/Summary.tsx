/*
 * Summarizes the player's entry at the top of the contest: how many picks are made, what is left
 * to stake, the pot and what is still needed. While a parlay is being built, its legs take the
 * place of the entry count. The figures come from `pickState`, and the minimum from `pickBounds`.
 */
import type { CompetitionDetail, FeePreview, MarketType } from '@quorvex/api'
import { formatCount, money } from '@quorvex/exchange/engagements'
import { Card, Text } from '@quorvex/ui'
import type { PickState } from './picks'
import { pickBounds } from './rules/rules'

type SummaryProps = {
  detail: CompetitionDetail
  pickState: PickState
  marketType?: MarketType
  /** The amount that the next wager starts with. */
  stake?: number
}

/** The number of picks in the player's entry, the balance left to stake, and the pot. */
export function Summary({ detail, pickState, marketType, stake = 0 }: SummaryProps) {
  const { legs, entriesMade, isWager, balance, limit } = pickState
  const { min } = pickBounds(detail)
  // The count is shown against the limit or, when that is 0, against the minimum: 2 entries with
  // no limit and a minimum of 3 read "2 / 3". If both are 0, the bare count is shown and the
  // progress line is dropped.
  const bound = limit || min
  // Zero or negative once the minimum is reached, so users of it test for more than 0.
  const missing = min - entriesMade
  const { starting_balance = 0, fee_preview } = detail
  return (
    <Card gap="xs">
      <Text variant="caption" color="textSecondary">
        {legs ? 'Building a parlay' : 'Entries made'}
      </Text>
      <Text variant="numLg" testID="entries-made">
        {legs ? formatCount(legs.length, 'leg') : `${entriesMade}${bound > 0 ? ` / ${bound}` : ''}`}
      </Text>
      {isWager && (
        <Text color={stake > balance ? 'negative' : 'textSecondary'}>
          {`${money(balance, marketType)} of ${money(starting_balance, marketType)} left to stake`}
        </Text>
      )}
      {fee_preview && (fee_preview.pot ?? 0) > 0 && (
        <Text variant="caption" color="textSecondary">
          {formatPot(fee_preview, marketType)}
        </Text>
      )}
      {bound > 0 && (
        <Text variant="caption" color={missing > 0 ? 'warning' : 'textSecondary'}>
          {describeProgress(pickState, missing)}
        </Text>
      )}
    </Card>
  )
}

/** A blank line (non-breaking space), so that the games below don't move when the note disappears. */
const BLANK_LINE = '\u00a0'

/**
 * The order of the checks matters: an unfinished entry is reported before a full one. With a
 * minimum of 3 and a limit of 5, 2 entries ask for 1 more, 4 give the blank line and 5 say that
 * the entry is full.
 */
function describeProgress({ canPlay, limit, entriesMade }: PickState, missing: number): string {
  if (!canPlay) return BLANK_LINE
  if (missing > 0) return `${formatCount(missing, 'more pick')} needed to complete your entry`
  if (limit <= 0 || entriesMade < limit) return BLANK_LINE
  return `That's all ${limit} picks. Remove one to swap it for another.`
}

function formatPot(preview: FeePreview, marketType?: MarketType): string {
  const { pot = 0, fee = 0, fee_pct = 0, payout = 0, free } = preview
  const potText = `Pot ${money(pot, marketType)}`
  if (fee <= 0) return `${potText} · no fee ${free ? 'on this contest type' : 'at this pot size'}`
  // `fee_pct` is a fraction: 0.05 becomes 5%. Rounding to whole percents means that 0.025 shows as
  // 3%.
  const percent = Math.round(fee_pct * 100)
  return `${potText} · ${money(fee, marketType)} fee (${percent}%) · ${money(payout, marketType)} paid out`
}
